import { inBackground } from '../../platform';
import { getInstantBundledCatalog, isCoreBibleCode } from '../bundles/coreBibles';
import { getInstantBibleRegistrySnapshot, refreshBibleRegistryIndex } from './bibleRegistryIndexService';
import { installedBiblesOf } from './bibleRegistrySnapshot';
import type { LocalBibleCatalogEntry } from './localBibleEngine';

/** The built-in Bibles as they are offered now, then the others; only a user's Bible can take a built-in's place. */
export function ensureBundledCatalogEntries(entries: readonly LocalBibleCatalogEntry[]): LocalBibleCatalogEntry[] {
  const others = entries
    .filter(({ source, code }) => source === 'user-module' || !isCoreBibleCode(code))
    .map((entry) => ({ ...entry, available: entry.available !== false }));
  return [...new Map([...getInstantBundledCatalog(), ...others].map((entry) => [entry.code, entry])).values()];
}

/** Every Bible that the databases hold now; rejects when they can't be asked. */
export const loadLocalBibleCatalog = async (): Promise<LocalBibleCatalogEntry[]> =>
  ensureBundledCatalogEntries(installedBiblesOf(await refreshBibleRegistryIndex()));

/**
 * Every Bible that can be read on this device. With `skipBundledProbe` it is what was known last, given at once; when
 * the databases tell otherwise, "halvenmoor-bible-catalog-updated" is announced, and asking again gives the new list.
 */
export async function fetchLocalBibleCatalog({ skipBundledProbe = false } = {}): Promise<LocalBibleCatalogEntry[]> {
  if (skipBundledProbe) {
    inBackground('localBibleCatalog', () => refreshBibleRegistryIndex());
    return ensureBundledCatalogEntries(installedBiblesOf(getInstantBibleRegistrySnapshot()));
  }
  return loadLocalBibleCatalog().catch((error) => {
    console.warn('[localBibleCatalog] the databases could not be asked', error);
    return getInstantBundledCatalog();
  });
}
