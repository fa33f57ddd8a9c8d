import { getInstantBundledCatalog } from './coreBibles';
import type { LocalBibleCatalogEntry } from './localBibleEngine';

/** Every Bible that can be read on this device. */
export async function fetchLocalBibleCatalog(): Promise<LocalBibleCatalogEntry[]> {
  return getInstantBundledCatalog();
}
