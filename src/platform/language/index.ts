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
export { ensureI18nReady } from './catalogI18n';
export {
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
export {
  DEFAULT_UI_LANG,
  getCurrentUiLang,
  getUiLanguageDef,
  getUiLocaleKoEn,
  isKoreanUi,
  isUiLang,
  matchUiLanguageTag,
  pickUiLanguageLabel,
  pickUiText,
  resolveUiLanguageTag,
  UI_LANG_CODES,
  UI_LANGUAGES,
  type UiLang,
  type UiLanguageDef,
  type UiLanguageLabels,
} from './uiLanguages';
export { type CatalogTranslate, useCatalogTranslation } from './useCatalogTranslation';
export {
  getCommonTexts,
  I18nContext,
  type I18nContextValue,
  imageSaveFailedText,
  pickTexts,
  useI18n,
  useTexts,
} from './useI18n';
