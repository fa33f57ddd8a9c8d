export {
  type AppLocale,
  adoptLocaleOfPage,
  getAppLocale,
  isEnglishAppLocale,
  normalizeAppLocale,
  pickLocaleText,
  readStoredAppLocale,
} from './appLocale';
export {
  applyBaptismTerm,
  type BaptismView,
  baptismSearchVariants,
  getBaptismView,
  setBaptismView,
} from './baptismTerm';
export { ensureI18nReady, preloadFurtherCatalogs, setUiLanguageMode } from './catalogI18n';
export { getCurrentUiLang, getUiLocaleKoEn, isKoreanUi, pickUiText } from './currentUiLang';
export {
  formatDateParts,
  formatDateTime,
  formatLocalizedDate,
  formatLocalizedDay,
  formatTimeOfDay,
  parseDateOnly,
  parseDateValue,
  todayInFileName,
} from './dates';
export { localizePhrase } from './phrases';
export { sermonStageLabel } from './sermonStage';
export { collapseSpaces, fillTextPlaceholders, truncateWithEllipsis } from './texts';
export { catalogLanguageFor, isFurtherLanguage } from './uiLanguageMode';
export {
  DEFAULT_UI_LANG,
  getUiLanguageDef,
  isUiLang,
  matchUiLanguageTag,
  pickUiLanguageLabel,
  resolveUiLanguageTag,
  UI_LANG_CODES,
  UI_LANGUAGES,
  type UiLang,
  type UiLanguageDef,
  type UiLanguageLabels,
} from './uiLanguages';
export { type CatalogKey, type CatalogTranslate, useCatalogTranslation } from './useCatalogTranslation';
export {
  getCommonTexts,
  I18nContext,
  type I18nContextValue,
  imageSaveFailedText,
  pickTexts,
  useI18n,
  useTexts,
} from './useI18n';
