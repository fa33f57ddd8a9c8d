import { storedValue } from '../settings/storedValue';
import type { AppLocale } from './appLocale';
import { getUiLanguageDef, isUiLang, type UiLang } from './uiLanguages';

/** Follow the system, or one language. */
export type UiLanguageMode = 'system' | UiLang;

const readMode = (text: string): UiLanguageMode | undefined => {
  const mode = text.trim();
  return mode === 'system' || isUiLang(mode) ? mode : undefined;
};
const storedMode = storedValue<UiLanguageMode>({
  key: 'olvex_ui_language_mode',
  legacyKeys: ['olvex_ui_language'],
  read: readMode,
  fallback: 'system',
});
/** Serves while the settings store refuses the choice. */
let unstoredMode: UiLanguageMode | null = null;

export const readUiLanguageMode = (): UiLanguageMode => unstoredMode ?? storedMode.get();

export function writeUiLanguageMode(mode: UiLanguageMode): void {
  if (mode === readUiLanguageMode()) return;
  unstoredMode = storedMode.set(mode) ? null : mode;
}

/** A language that only some screens speak; the app itself is English meanwhile. */
export type FurtherLanguage = Exclude<UiLang, AppLocale>;
export const isFurtherLanguage = (code: unknown): code is FurtherLanguage =>
  isUiLang(code) && code !== 'ko' && code !== 'en';

/** What the catalogs show beside the app's own language: that same one, unless the user has picked a further one. */
export function catalogLanguageFor(locale: AppLocale): UiLang {
  const mode = readUiLanguageMode();
  return locale === 'en' && isFurtherLanguage(mode) ? mode : locale;
}

/** The page as a whole names the chosen language; its body speaks the app's own, from left to right. */
export function applyUiDocumentLang(code: UiLang): void {
  document.documentElement.lang = code;
  document.documentElement.dir = getUiLanguageDef(code).rtl ? 'rtl' : 'ltr';
}
