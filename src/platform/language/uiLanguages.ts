export const UI_LANG_CODES = ['en', 'ko', 'es', 'pt', 'zh', 'ja', 'ar', 'fr', 'de'] as const;
export type UiLang = (typeof UI_LANG_CODES)[number];
export const DEFAULT_UI_LANG = 'en' satisfies UiLang;

export interface UiLanguageDef {
  code: UiLang;
  /** The language's own name. */
  nativeLabel: string;
  /** Lower-case beginnings of the language tags that mean this language. */
  bcp47Prefixes: readonly string[];
  rtl: boolean;
}

const ENGLISH: UiLanguageDef = { code: 'en', nativeLabel: 'English', bcp47Prefixes: ['en'], rtl: false };

/** The languages of the interface catalogs, in the order of `UI_LANG_CODES`. */
export const UI_LANGUAGES: readonly UiLanguageDef[] = [
  ENGLISH,
  { code: 'ko', nativeLabel: '한국어', bcp47Prefixes: ['ko'], rtl: false },
  { code: 'es', nativeLabel: 'Español', bcp47Prefixes: ['es'], rtl: false },
  { code: 'pt', nativeLabel: 'Português', bcp47Prefixes: ['pt'], rtl: false },
  { code: 'zh', nativeLabel: '简体中文', bcp47Prefixes: ['zh'], rtl: false },
  { code: 'ja', nativeLabel: '日本語', bcp47Prefixes: ['ja'], rtl: false },
  { code: 'ar', nativeLabel: 'العربية', bcp47Prefixes: ['ar'], rtl: true },
  { code: 'fr', nativeLabel: 'Français', bcp47Prefixes: ['fr'], rtl: false },
  { code: 'de', nativeLabel: 'Deutsch', bcp47Prefixes: ['de'], rtl: false },
];

export const isUiLang = (value: unknown): value is UiLang => UI_LANG_CODES.some((code) => code === value);

/** Unknown codes get the English record, so a page always has a direction. */
export const getUiLanguageDef = (code: unknown): UiLanguageDef =>
  UI_LANGUAGES.find((language) => language.code === code) ?? ENGLISH;

export function matchUiLanguageTag(tag: string): UiLang | null {
  const wanted = tag.trim().toLowerCase();
  const matches = (prefix: string) => wanted === prefix || wanted.startsWith(`${prefix}-`);
  return UI_LANGUAGES.find((language) => language.bcp47Prefixes.some(matches))?.code ?? null;
}

/** @public */
export const resolveUiLanguageTag = (tag: string): UiLang => matchUiLanguageTag(tag) ?? DEFAULT_UI_LANG;

/** A name in the languages that it has been translated into. */
export type UiLanguageLabels = Readonly<Record<'ko' | 'en', string> & Partial<Record<UiLang, string>>>;

export function pickUiLanguageLabel(language: string, labels: UiLanguageLabels): string {
  const code = language.split('-')[0]?.toLowerCase();
  return (isUiLang(code) && labels[code]) || labels.en;
}
