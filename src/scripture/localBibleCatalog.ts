import { inBackground } from '../platform';
import { peekBibleRegistryIndex, refreshBibleRegistryIndex } from './bibleRegistryIndexService';
import { getInstantBundledCatalog } from './coreBibles';
import { dispatchHalvenmoorBibleCatalogUpdated, type LocalBibleCatalogEntry } from './localBibleEngine';

/**
 * Every Bible that can be read on this device, as far as is known without a database. When those tell otherwise,
 * "halvenmoor-bible-catalog-updated" is announced, and asking again gives the new list.
 */
export async function fetchLocalBibleCatalog(): Promise<LocalBibleCatalogEntry[]> {
  const known = peekBibleRegistryIndex();
  inBackground('bible catalog', async () => {
    const found = await refreshBibleRegistryIndex();
    if (JSON.stringify(found) !== JSON.stringify(known)) dispatchHalvenmoorBibleCatalogUpdated();
  });
  return [...getInstantBundledCatalog(), ...known];
}
