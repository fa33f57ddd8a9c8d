import { type AppLocale, announce } from '../platform';
import { ensureDeferredSqliteMaintenanceReady, sqliteGetResourceByCode } from '../storage';
import {
  getInstantBibleRegistrySnapshot,
  persistBibleRegistrySnapshot,
  refreshBibleRegistryIndex,
  toLocalEntry,
} from './bibleRegistryIndexService';
import {
  type BibleTranslationCatalogEntry,
  catalogEntryOf,
  getBibleTranslationCatalog,
} from './bibleTranslationCatalog';
import { isBibleTranslationLoaded } from './builtInBibles';
import { isCoreBibleCode } from './coreBibles';
import { invalidateRegisteredReferenceCache } from './deviceModules';
import { hasReadableBibleModuleContent } from './resourceBundles';

/** Every Bible that the app knows and every one of the user's own, with those marked that are on this device. */
export function getCachedMergedBibleCatalog(locale?: AppLocale): BibleTranslationCatalogEntry[] {
  const catalog = new Map(getBibleTranslationCatalog(locale).map((entry) => [entry.code, entry]));
  for (const bible of getInstantBibleRegistrySnapshot().catalog)
    catalog.set(bible.code, { ...(catalog.get(bible.code) ?? catalogEntryOf(bible, locale)), installed: true });
  return [...catalog.values()];
}

/** Resolves when it is known which Bibles are on this device: at once, but for the very first start. */
export async function ensureBibleCatalogReady(): Promise<void> {
  if (!getInstantBibleRegistrySnapshot().updatedAt) await refreshBibleRegistryIndex();
}

/** The whole catalog, asked anew once older data has moved in. */
export async function refreshBibleTranslationCatalog(locale?: AppLocale): Promise<BibleTranslationCatalogEntry[]> {
  await ensureDeferredSqliteMaintenanceReady();
  await refreshBibleRegistryIndex();
  return getCachedMergedBibleCatalog(locale);
}

export const getCatalogEntry = (code: string): BibleTranslationCatalogEntry | null =>
  getCachedMergedBibleCatalog().find((entry) => entry.code === code) ?? null;

/** The same also for a Bible that was registered a moment ago. */
export async function resolveCatalogEntry(code: string): Promise<BibleTranslationCatalogEntry | null> {
  const known = getCatalogEntry(code);
  if (known || isCoreBibleCode(code)) return known;
  const row = await sqliteGetResourceByCode(code).catch((error) => {
    console.warn(`[bible] the registration of ${code} can't be read`, error);
    return null;
  });
  if (row?.category !== 'bible') return null;
  return catalogEntryOf({ code, title: row.title.trim() || code, language: row.language_code?.trim() || 'ko' });
}

const otherBibles = (code: string) =>
  getInstantBibleRegistrySnapshot().catalog.filter((entry) => entry.code !== code.trim());

/** Lists a new Bible at once, before the databases are asked. */
export function rememberExtraCatalogEntry({ code, title, languageCode }: BibleTranslationCatalogEntry): void {
  const catalog = [...otherBibles(code), toLocalEntry(code, title, languageCode)];
  persistBibleRegistrySnapshot({ ...getInstantBibleRegistrySnapshot(), catalog });
}

/** Takes a deleted Bible out of the lists at once. */
export const forgetExtraCatalogEntry = (code: string): void =>
  persistBibleRegistrySnapshot({ ...getInstantBibleRegistrySnapshot(), catalog: otherBibles(code) });

/** Whether a Bible can be read now, without a connection. */
export async function isBibleTranslationReady(code: string): Promise<boolean> {
  const name = code.trim();
  if (!isCoreBibleCode(name.toLowerCase())) return hasReadableBibleModuleContent(name);
  return name.toLowerCase() !== 'sblgnt' || isBibleTranslationLoaded('sblgnt');
}

/** Tells every list that a Bible was added, changed or removed; without a code, that any may have been. */
export function dispatchBibleCatalogChanged(code?: string): void {
  // Whoever hears of it asks again.
  invalidateRegisteredReferenceCache(code);
  announce('kv-bible-catalog-changed');
}
