import i18next, { createInstance, type i18n } from 'i18next';
import { useContext, useMemo, useSyncExternalStore } from 'react';
import { catalogTexts } from '../../i18n/catalogs';
import { getAppLocale } from './appLocale';
import { isUiLang, type UiLang } from './uiLanguages';
import { I18nContext } from './useI18n';

/** Gives the text of a path such as `research.history_title`; `values` fill its "{{name}}" places. */
export type CatalogTranslate = (key: string, values?: Readonly<Record<string, string | number>>) => string;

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

function furtherLanguage(): UiLang | null {
  const code = i18next.language;
  return isUiLang(code) && code !== 'ko' && code !== 'en' ? code : null;
}

/** The texts that exist in more languages than Korean and English, and the language they are in. */
export function useCatalogTranslation(): { t: CatalogTranslate; language: UiLang } {
  const locale = useContext(I18nContext)?.locale ?? getAppLocale();
  const further = useSyncExternalStore(subscribe, furtherLanguage);
  return useMemo(() => {
    const language = further ?? locale;
    const translate = (further ? i18next : koreanAndEnglish()).getFixedT(language);
    return { language, t: (key, values) => translate(key, { ...values }) };
  }, [further, locale]);
}
