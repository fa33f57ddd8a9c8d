import i18next, { type ResourceLanguage } from 'i18next';
import { initReactI18next } from 'react-i18next';
import type { Catalog } from '../../i18n/catalogs';
import { runOnce } from '../async';
import { scheduleDeferredStartup } from '../runtime/deferredStartup';
import { browserLanguageTags, pickUiLanguageFromTags, resolveSystemUiLanguage } from './osUiLanguages';
import {
  applyUiDocumentLang,
  isFurtherLanguage,
  readUiLanguageMode,
  type UiLanguageMode,
  writeUiLanguageMode,
} from './uiLanguageMode';
import { isUiLang, UI_LANG_CODES, type UiLang } from './uiLanguages';

type Texts = ResourceLanguage[string];

/** The files of a language are its namespaces. */
const whole = async (files: Promise<Catalog>): Promise<Texts> => ({ ...(await files) });

const UI_CATALOG_LOADERS: Record<UiLang, () => Promise<Texts>> = {
  ko: async () => (await import('../../i18n/catalogs/koEn')).koreanCatalog(),
  en: async () => (await import('../../i18n/catalogs/koEn')).englishCatalog(),
  es: () => whole(import('../../i18n/catalogs/es')),
  pt: () => whole(import('../../i18n/catalogs/pt')),
  zh: () => whole(import('../../i18n/catalogs/zh')),
  ja: () => whole(import('../../i18n/catalogs/ja')),
  ar: () => whole(import('../../i18n/catalogs/ar')),
  fr: () => whole(import('../../i18n/catalogs/fr')),
  de: () => whole(import('../../i18n/catalogs/de')),
};

/** Starts the catalogs; a screen that looks texts up by path waits for it once. */
export const ensureI18nReady = runOnce(async () => {
  const mode = readUiLanguageMode();
  const first = mode === 'system' ? pickUiLanguageFromTags(browserLanguageTags()) : mode;
  const resources: Record<string, { translation: Texts }> = {};
  await Promise.all(
    [...new Set<UiLang>([first, 'en', 'ko'])].map(async (code) => {
      try {
        resources[code] = { translation: await UI_CATALOG_LOADERS[code]() };
      } catch (error) {
        // English serves in its place, and more than texts waits for this start.
        if (!isFurtherLanguage(code)) throw error;
        console.warn(`[i18n] The texts in "${code}" could not be loaded`, error);
      }
    }),
  );
  i18next.on('languageChanged', (language) => {
    const code = language.split('-')[0]?.toLowerCase();
    if (isUiLang(code)) applyUiDocumentLang(code);
  });
  await i18next.use(initReactI18next).init({
    lng: resources[first] ? first : 'en',
    fallbackLng: 'en',
    resources,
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

/** A language that can't be loaded leaves everything as it was. */
export async function setUiLanguageMode(mode: UiLanguageMode): Promise<void> {
  const before = readUiLanguageMode();
  writeUiLanguageMode(mode);
  try {
    await showLanguageOf(mode);
  } catch (error) {
    if (readUiLanguageMode() === mode) writeUiLanguageMode(before);
    throw error;
  }
}

/** For a list of the languages that opens: whichever is picked then shows at once. One that fails is tried again when picked. */
export async function preloadFurtherCatalogs(): Promise<void> {
  for (const code of UI_LANG_CODES.filter(isFurtherLanguage)) await ensureUiLocaleLoaded(code).catch(() => {});
}
