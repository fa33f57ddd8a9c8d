import i18next, { type ResourceLanguage } from 'i18next';
import { initReactI18next } from 'react-i18next';
import { runOnce } from '../async';
import { scheduleDeferredStartup } from '../runtime/deferredStartup';
import { storedValue } from '../settings/storedValue';
import { browserLanguageTags, pickUiLanguageFromTags, resolveSystemUiLanguage } from './osUiLanguages';
import { getUiLanguageDef, isUiLang, type UiLang } from './uiLanguages';

type Catalog = ResourceLanguage[string];

const UI_CATALOG_LOADERS: Record<UiLang, () => Promise<Catalog>> = {
  ko: async () => (await import('../../i18n/catalogs/koEn')).koreanCatalog(),
  en: async () => (await import('../../i18n/catalogs/koEn')).englishCatalog(),
  es: async () => (await import('../../i18n/catalogs/es')).default,
  pt: async () => (await import('../../i18n/catalogs/pt')).default,
  zh: async () => (await import('../../i18n/catalogs/zh')).default,
  ja: async () => (await import('../../i18n/catalogs/ja')).default,
  ar: async () => (await import('../../i18n/catalogs/ar')).default,
  fr: async () => (await import('../../i18n/catalogs/fr')).default,
  de: async () => (await import('../../i18n/catalogs/de')).default,
};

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

export function applyUiDocumentLang(code: UiLang): void {
  document.documentElement.lang = code;
  document.documentElement.dir = getUiLanguageDef(code).rtl ? 'rtl' : 'ltr';
}

/** Starts the catalogs; a screen that looks texts up by path waits for it once. */
export const ensureI18nReady = runOnce(async () => {
  const mode = readUiLanguageMode();
  const first = mode === 'system' ? pickUiLanguageFromTags(browserLanguageTags()) : mode;
  const codes = [...new Set<UiLang>([first, 'en', 'ko'])];
  const catalogs = await Promise.all(codes.map((code) => UI_CATALOG_LOADERS[code]()));
  i18next.on('languageChanged', (language) => {
    const code = language.split('-')[0]?.toLowerCase();
    if (isUiLang(code)) applyUiDocumentLang(code);
  });
  await i18next.use(initReactI18next).init({
    lng: first,
    fallbackLng: 'en',
    resources: Object.fromEntries(codes.map((code, index) => [code, { translation: catalogs[index] as Catalog }])),
    interpolation: { escapeValue: false },
    react: { useSuspense: false },
  });
  // The browser's languages serve at first; asking the system takes a moment.
  if (mode === 'system') scheduleDeferredStartup(() => showLanguageOf('system'), 1200);
});

export async function ensureUiLocaleLoaded(code: UiLang): Promise<void> {
  await ensureI18nReady();
  if (i18next.hasResourceBundle(code, 'translation')) return;
  i18next.addResourceBundle(code, 'translation', await UI_CATALOG_LOADERS[code](), true, true);
}

async function showLanguageOf(mode: UiLanguageMode): Promise<void> {
  const code = mode === 'system' ? await resolveSystemUiLanguage() : mode;
  await ensureUiLocaleLoaded(code);
  // The last choice wins, whichever catalog arrives last.
  if (readUiLanguageMode() === mode && i18next.language !== code) await i18next.changeLanguage(code);
}

export async function setUiLanguageMode(mode: UiLanguageMode): Promise<void> {
  unstoredMode = storedMode.set(mode) ? null : mode;
  await showLanguageOf(mode);
}
