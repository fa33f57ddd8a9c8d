import { type AppLocale, getUiLocaleKoEn } from '../../platform';
import { ensureDeferredSqliteMaintenanceReady, isUserImportResource, sqliteGetResourceByCode } from '../../storage';
import { isBibleTranslationLoaded } from '../bundles/builtInBibles';
import { coreBible, isCoreBibleCode, isWithheldBible, type TestamentScope } from '../bundles/coreBibles';
import { hasReadableBibleModuleContent } from '../bundles/resourceBundles';
import { BUILT_IN_BIBLE_CODES, isNewTestamentBook, isOldTestamentBook } from '../references';
import { BUILT_IN_RESOURCE_LIST } from '../registry/builtInResourceList';
import { listRegistryBibles } from '../registry/moduleRegistry';
import { getInstantBibleRegistrySnapshot, installedBibles, refreshBibleRegistryIndex } from './installedBibles';
import { readableBiblesOf } from './installedBiblesRecord';
import {
  compareLabels,
  isRtlLanguage,
  languageDisplayName,
  primarySubtag,
  type SpeechLanguageSlot,
  speechLanguageSlot,
} from './languageNames';
import { formatBibleLanguageRegionGroup, languageGroupKey } from './languageRegions';

/** The groups in which Bibles are offered, with the paths of their names. */
export const BIBLE_CATALOG_GROUP_I18N = {
  원어: 'passage_translation.group_original',
  한글성경: 'passage_translation.group_korean',
  영문성경: 'passage_translation.group_english',
  기타: 'passage_translation.group_other',
} as const;
export type BibleCatalogGroup = keyof typeof BIBLE_CATALOG_GROUP_I18N;

/** A Bible as lists offer it, whether or not it is on this device. */
export interface BibleTranslationCatalogEntry {
  code: string;
  title: string;
  languageLabel: string;
  languageCode: string;
  ttsLang: SpeechLanguageSlot;
  rtl: boolean;
  testamentScope: TestamentScope;
  source: 'core' | 'resource';
  group: BibleCatalogGroup;
  /** False for the user's own, and for those that the app knows only by name. */
  installable: boolean;
  installed: boolean;
  license?: string;
}

interface NamedBible {
  code: string;
  title: string;
  language: string;
  testamentScope?: TestamentScope;
  installable?: boolean;
  license?: string;
}

export const catalogEntryOf = (
  { code, title, language, testamentScope = 'all', installable = false, license }: NamedBible,
  locale: AppLocale = getUiLocaleKoEn(),
): BibleTranslationCatalogEntry => ({
  code,
  title,
  languageLabel: languageDisplayName(language, locale),
  languageCode: language,
  ttsLang: speechLanguageSlot(language),
  rtl: isRtlLanguage(language),
  testamentScope,
  source: isCoreBibleCode(code) ? 'core' : 'resource',
  group: passagePickerGroup(language, testamentScope),
  installable,
  installed: false,
  license,
});

/** Modern Greek ("el") is no original language, and neither is a whole Bible in Hebrew. */
const ORIGINAL_LANGUAGES = ['he', 'heb', 'hbo', 'gr', 'grc', 'gre', 'ell'];

export function passagePickerGroup(language: string, scope: TestamentScope): BibleCatalogGroup {
  const code = primarySubtag(language);
  if (scope !== 'all' && ORIGINAL_LANGUAGES.includes(code)) return '원어';
  if (code === 'ko' || code === 'kor') return '한글성경';
  return code === 'en' || code === 'eng' ? '영문성경' : '기타';
}

function scopeByName(name: string): TestamentScope {
  if (/hebrew/i.test(name) && /\bot\b/i.test(name)) return 'ot';
  return /greek/i.test(name) && /\bnt\b/i.test(name) ? 'nt' : 'all';
}

/** Every Bible that the app knows by itself; nothing is read for it. */
export function getBibleTranslationCatalog(locale?: AppLocale): BibleTranslationCatalogEntry[] {
  const named: NamedBible[] = [
    ...BUILT_IN_BIBLE_CODES.map((code) => ({ code, ...coreBible(code), installable: true })),
    ...listRegistryBibles().map(({ name, native_name, ...module }) => ({
      ...module,
      title: native_name ? `${name} (${native_name})` : name,
      testamentScope: scopeByName(name),
    })),
    ...BUILT_IN_RESOURCE_LIST.filter(({ category }) => category === 'bible'),
  ];
  const catalog = new Map<string, BibleTranslationCatalogEntry>();
  // Whoever names a Bible first knows most of it.
  for (const bible of named)
    if (!catalog.has(bible.code) && !isWithheldBible(bible.code))
      catalog.set(bible.code, catalogEntryOf(bible, locale));
  return [...catalog.values()];
}

/** Whether a Bible can have a book at all. */
export const isTranslationApplicable = (
  { testamentScope }: Pick<BibleTranslationCatalogEntry, 'testamentScope'>,
  book: string,
): boolean =>
  testamentScope === 'all' || (testamentScope === 'ot' ? isOldTestamentBook(book) : isNewTestamentBook(book));

export interface BibleCatalogSection {
  /** A group of `BIBLE_CATALOG_GROUP_I18N`, or the name of another language with its countries. */
  group: string;
  items: BibleTranslationCatalogEntry[];
}

/** The original languages, Korean and English first, then every other language under its own name. @public */
export function groupCatalogEntries(
  entries: readonly BibleTranslationCatalogEntry[],
  locale: AppLocale = 'ko',
): BibleCatalogSection[] {
  const named = new Map<string, BibleCatalogSection>(
    (['원어', '한글성경', '영문성경'] as const).map((group) => [group, { group, items: [] }]),
  );
  const others = new Map<string, BibleCatalogSection>();
  for (const entry of [...entries].sort((a, b) => compareLabels(a.title, b.title, 'en'))) {
    const { languageCode } = entry;
    const key = languageGroupKey(languageCode);
    const section = named.get(entry.group) ??
      others.get(key) ?? { group: formatBibleLanguageRegionGroup(languageCode, locale), items: [] };
    section.items.push(entry);
    if (!named.has(entry.group)) others.set(key, section);
  }
  return [
    ...[...named.values()].filter(({ items }) => items.length),
    ...[...others.values()].sort((a, b) => compareLabels(a.group, b.group, locale)),
  ];
}

/** Every Bible that the app knows and every one of the user's own, with those marked that are on this device. */
export function getCachedMergedBibleCatalog(locale?: AppLocale): BibleTranslationCatalogEntry[] {
  const catalog = new Map(getBibleTranslationCatalog(locale).map((entry) => [entry.code, entry]));
  const snapshot = getInstantBibleRegistrySnapshot();
  for (const bible of readableBiblesOf(snapshot)) {
    const known = catalog.get(bible.code) ?? catalogEntryOf(bible, locale);
    // An import keeps the name that its user gave it, also under a code that the app knows.
    const isImport = snapshot.registryActive.some(({ code }) => code === bible.code);
    catalog.set(bible.code, { ...known, ...(isImport && { title: bible.title, installable: false }), installed: true });
  }
  return [...catalog.values()];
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

/** Whether a Bible can be read now, without a connection. */
export async function isBibleTranslationReady(code: string): Promise<boolean> {
  const name = code.trim();
  if (!isCoreBibleCode(name.toLowerCase())) return hasReadableBibleModuleContent(name);
  return name.toLowerCase() !== 'sblgnt' || isBibleTranslationLoaded('sblgnt').catch(() => false);
}

/** Resolves when it is known which Bibles are on this device: at once, but for the very first start and after a change. @public */
export async function ensureBibleCatalogReady(): Promise<void> {
  await refreshBibleRegistryIndex({ incremental: false });
}

/** The whole catalog, asked anew once older data has moved in. @public */
export async function refreshBibleTranslationCatalog(locale?: AppLocale): Promise<BibleTranslationCatalogEntry[]> {
  await ensureDeferredSqliteMaintenanceReady();
  await installedBibles.ready();
  return getCachedMergedBibleCatalog(locale);
}
