// Apart from the list of languages, so that the first screen doesn't load the catalogs' library.
import i18next from 'i18next';
import { DEFAULT_UI_LANG, isUiLang, type UiLang } from './uiLanguages';

/** The language the interface catalogs show now; English before they have started. */
export function getCurrentUiLang(): UiLang {
  const code = i18next.language?.split('-')[0]?.toLowerCase();
  return isUiLang(code) ? code : DEFAULT_UI_LANG;
}

export const isKoreanUi = (): boolean => getCurrentUiLang() === 'ko';
export const pickUiText = (korean: string, english: string): string => (isKoreanUi() ? korean : english);
export const getUiLocaleKoEn = (): 'ko' | 'en' => (isKoreanUi() ? 'ko' : 'en');
