import i18next, { createInstance, type i18n } from 'i18next';
import { useContext, useMemo, useSyncExternalStore } from 'react';
import { type CatalogKey, catalogTexts } from '../../i18n/catalogs';
import { getAppLocale } from './appLocale';
import { type FurtherLanguage, isFurtherLanguage } from './uiLanguageMode';
import { getUiLanguageDef, type UiLang } from './uiLanguages';
import { I18nContext } from './useI18n';

export type { CatalogKey };

/** Gives the text of a path such as `research.history_title`; `values` fill its "{{name}}" places. */
export type CatalogTranslate = (key: CatalogKey, values?: Readonly<Record<string, string | number>>) => string;

let builtIn: i18n | undefined;

/** Korean and English load with the screen, so its first picture has its texts. */
function koreanAndEnglish(): i18n {
  if (builtIn) return builtIn;
  builtIn = createInstance();
  void builtIn.init({
    initAsync: false,
    fallbackLng: 'en',
    resources: { ko: { translation: catalogTexts('ko') }, en: { translation: catalogTexts('en') } },
    interpolation: { escapeValue: false },
  });
  return builtIn;
}

function subscribe(listener: () => void): () => void {
  i18next.on('languageChanged', listener);
  return () => i18next.off('languageChanged', listener);
}

function furtherLanguage(): FurtherLanguage | null {
  const code = i18next.language;
  return isFurtherLanguage(code) ? code : null;
}

/**
 * The texts that exist in more languages than Korean and English, and the language they are in. The frame around them
 * stays Korean or English: `own` goes to the outermost element that holds them.
 */
export function useCatalogTranslation() {
  const locale = useContext(I18nContext)?.locale ?? getAppLocale();
  const chosen = useSyncExternalStore(subscribe, furtherLanguage);
  const further = locale === 'en' ? chosen : null;
  return useMemo(() => {
    const language: UiLang = further ?? locale;
    const translate = (further ? i18next : koreanAndEnglish()).getFixedT(language);
    const t: CatalogTranslate = (key, values) => translate(key, { ...values });
    const own = {
      lang: language,
      dir: getUiLanguageDef(language).rtl ? 'rtl' : 'ltr',
      'data-own-language': '',
    } as const;
    return { language, t, own };
  }, [further, locale]);
}
