import { type AppLocale, announce, inBackground } from '../../platform';
import {
  ensureDeferredSqliteMaintenanceReady,
  isUntitledUserImportResource,
  isUserImportResource,
  sqliteGetResourceByCode,
} from '../../storage';
import { isBibleTranslationLoaded } from '../bundles/builtInBibles';
import { getInstantBundledCatalog, isCoreBibleCode } from '../bundles/coreBibles';
import { hasReadableBibleModuleContent } from '../bundles/resourceBundles';
import { invalidateRegisteredReferenceCache } from '../resources/deviceModules';
import {
  getInstantBibleRegistrySnapshot,
  persistBibleRegistrySnapshot,
  refreshBibleRegistryIndex,
} from './bibleRegistryIndexService';
import { installedBiblesOf, isRegistryBible, toLocalEntry } from './bibleRegistrySnapshot';
import {
  type BibleTranslationCatalogEntry,
  catalogEntryOf,
  getBibleTranslationCatalog,
} from './bibleTranslationCatalog';

/** Every Bible that the app knows and every one of the user's own, with those marked that are on this device. */
export function getCachedMergedBibleCatalog(locale?: AppLocale): BibleTranslationCatalogEntry[] {
  const catalog = new Map(getBibleTranslationCatalog(locale).map((entry) => [entry.code, entry]));
  const snapshot = getInstantBibleRegistrySnapshot();
  for (const bible of [...getInstantBundledCatalog(), ...installedBiblesOf(snapshot)]) {
    const known = catalog.get(bible.code) ?? catalogEntryOf(bible, locale);
    // An import keeps the name that its user gave it, also under a code that the app knows.
    const isImport = snapshot.registryActive.some(({ code }) => code === bible.code);
    catalog.set(bible.code, { ...known, ...(isImport && { title: bible.title, installable: false }), installed: true });
  }
  return [...catalog.values()];
}

/** Resolves when it is known which Bibles are on this device: at once, but for the very first start and after a change. @public */
export async function ensureBibleCatalogReady(): Promise<void> {
  await refreshBibleRegistryIndex({ incremental: false });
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
  return catalogEntryOf({
    code,
    title: row.title.trim() || code,
    language: row.language_code?.trim() || 'ko',
    installable: !isUserImportResource(row) && row.install_mode !== 'blocked',
    license: row.license_name ?? undefined,
  });
}

function relist(code: string, entry?: BibleTranslationCatalogEntry): void {
  const snapshot = getInstantBibleRegistrySnapshot();
  const catalog = snapshot.catalog.filter((other) => other.code !== code);
  const installedCatalogCodes = snapshot.installedCatalogCodes.filter((other) => other !== code);
  if (entry?.installable && isRegistryBible(code)) installedCatalogCodes.push(code);
  else if (entry) catalog.push(toLocalEntry(code, entry.title, entry.languageCode));
  else if (!installedBiblesOf(snapshot).some((bible) => bible.code === code)) return;
  const stored = persistBibleRegistrySnapshot({
    ...snapshot,
    catalog,
    installedCatalogCodes: installedCatalogCodes.sort(),
  });
  inBackground('bibleCatalog', () => stored);
}

/** Lists a new Bible at once, before the databases are asked. */
export function rememberExtraCatalogEntry(entry: BibleTranslationCatalogEntry): void {
  if (!isCoreBibleCode(entry.code) && !isUntitledUserImportResource(entry)) relist(entry.code, entry);
}

/** Takes a deleted Bible out of the lists at once. */
export const forgetExtraCatalogEntry = (code: string): void => relist(code.trim());

/** Whether a Bible can be read now, without a connection. */
export async function isBibleTranslationReady(code: string): Promise<boolean> {
  const name = code.trim();
  if (!isCoreBibleCode(name.toLowerCase())) return hasReadableBibleModuleContent(name);
  return name.toLowerCase() !== 'sblgnt' || isBibleTranslationLoaded('sblgnt').catch(() => false);
}

/** Tells every list that a Bible was added, changed or removed; without a code, that any may have been. */
export function dispatchBibleCatalogChanged(code?: string): void {
  // Whoever hears of it asks again.
  invalidateRegisteredReferenceCache(code);
  // Begun at once, so that `ensureBibleCatalogReady` waits for it.
  const refreshed = refreshBibleRegistryIndex();
  inBackground('bibleCatalog', () => refreshed);
  announce('kv-bible-catalog-changed');
}
