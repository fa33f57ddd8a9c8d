import { getInstantBibleRegistrySnapshot, refreshBibleRegistryIndex } from './bibleRegistryIndexService';
import type { LocalBibleCatalogEntry } from './localBibleEngine';

/**
 * Every Bible that can be read on this device. With `skipBundledProbe` it is what was known last, given at once; when
 * the databases tell otherwise, "halvenmoor-bible-catalog-updated" is announced, and asking again gives the new list.
 */
export async function fetchLocalBibleCatalog({
  skipBundledProbe = false,
} = {}): Promise<readonly LocalBibleCatalogEntry[]> {
  const refreshed = refreshBibleRegistryIndex().catch((error) => {
    console.warn('[localBibleCatalog] the databases could not be asked', error);
    return getInstantBibleRegistrySnapshot();
  });
  return (skipBundledProbe ? getInstantBibleRegistrySnapshot() : await refreshed).catalog;
}
