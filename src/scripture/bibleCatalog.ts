import { announce } from '../platform';
import { invalidateModuleDbCachesForCode, sqliteGetResourceByCode } from '../storage';
import { isBibleTranslationLoaded } from './builtInBibles';
import { forgetResourceBundleCache } from './bundleMemory';
import { coreBible, isCoreBibleCode, isWithheldBible } from './coreBibles';
import { getRegistryModule } from './moduleRegistry';
import { hasReadableBibleModuleContent } from './resourceBundles';

/** What the app knows of a Bible without reading it. */
export interface BibleTranslationCatalogEntry {
  code: string;
  title: string;
  languageCode: string;
}

/** A built-in Bible or one of the module registry; the user's own have only their row in the database. */
export function getCatalogEntry(code: string): BibleTranslationCatalogEntry | null {
  if (isWithheldBible(code)) return null;
  if (isCoreBibleCode(code)) {
    const { title, language } = coreBible(code);
    return { code, title, languageCode: language };
  }
  const module = getRegistryModule(code);
  return module?.category === 'bible' ? { code, title: module.name, languageCode: module.language } : null;
}

/** The same for every Bible. A module of which only the text is known is called by its code. */
export async function resolveCatalogEntry(code: string): Promise<BibleTranslationCatalogEntry> {
  const known = getCatalogEntry(code);
  const row = isCoreBibleCode(code) ? null : await sqliteGetResourceByCode(code);
  return {
    code,
    title: row?.title.trim() || known?.title || code,
    languageCode: row?.language_code?.trim() || known?.languageCode || 'ko',
  };
}

/** Whether a Bible can be read now, without a connection. */
export async function isBibleTranslationReady(code: string): Promise<boolean> {
  const name = code.trim();
  if (!isCoreBibleCode(name.toLowerCase())) return hasReadableBibleModuleContent(name);
  return name.toLowerCase() !== 'sblgnt' || isBibleTranslationLoaded('sblgnt');
}

/** Whoever hears of a change asks again, so this comes before the event. */
export function forgetModule(code?: string): void {
  forgetResourceBundleCache(code);
  invalidateModuleDbCachesForCode(code);
}

/** Tells every list that a Bible was added, changed or removed; without a code, that any may have been. */
export function dispatchBibleCatalogChanged(code?: string): void {
  forgetModule(code);
  announce('kv-bible-catalog-changed');
}
