export {
  type AppLocale,
  adoptLocaleOfPage,
  getAppLocale,
  isEnglishAppLocale,
  pickLocaleText,
} from './appLocale';
export {
  applyBaptismTerm,
  type BaptismView,
  baptismSearchVariants,
  getBaptismView,
  setBaptismView,
} from './baptismTerm';
export { ensureI18nReady, preloadFurtherCatalogs, setUiLanguageMode } from './catalogI18n';
export { getUiLocaleKoEn, pickUiText } from './currentUiLang';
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
export { chooseParticles } from './particles';
export { localizePhrase } from './phrases';
export { endsSentence, splitSentences } from './sentences';
export { sermonStageLabel } from './sermonStage';
export {
  collapseSpaces,
  fillTextPlaceholders,
  formatCount,
  otherNumber,
  textChoices,
  textDirection,
  truncateWithEllipsis,
} from './texts';
export { isFurtherLanguage } from './uiLanguageMode';
export {
  pickUiLanguageLabel,
  UI_LANGUAGES,
  type UiLang,
} from './uiLanguages';
export { type CatalogTranslate, useCatalogTranslation } from './useCatalogTranslation';
export {
  getCommonTexts,
  I18nContext,
  imageSaveFailedText,
  pickTexts,
  useI18n,
  useTexts,
} from './useI18n';
export { type Words, wordsNow } from './words';
