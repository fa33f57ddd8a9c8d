export {
  type AppLocale,
  getAppLocale,
  isEnglishAppLocale,
  normalizeAppLocale,
  pickLocaleText,
  readStoredAppLocale,
} from './appLocale';
export {
  type Cancelable,
  inBackground,
  isAbortError,
  runOnce,
  taskQueue,
  wait,
  withTimeout,
  withWindowLock,
  yieldToPage,
} from './async';
export { CodedError, errorMessage, hasErrorCode } from './codedError';
export { type AppEvents, announce, type NotifyDetail, notify, onAppEvent } from './events';
export { type Moment, type MomentTask, moments, runMoment } from './moments';
export { recordDb } from './recordDb';
export { cleanHtml, escapeHtml, type SafeHtml } from './safeHtml';
export { type Slot, type SlotList, slot, slotList } from './slot';
export { jsonReader, type StoredValue, storedValue } from './storedValue';
export { fillTextPlaceholders } from './texts';
export {
  DEFAULT_UI_LANG,
  getCurrentUiLang,
  getUiLanguageDef,
  getUiLocaleKoEn,
  isKoreanUi,
  isUiLang,
  matchUiLanguageTag,
  pickUiText,
  resolveUiLanguageTag,
  UI_LANG_CODES,
  UI_LANGUAGES,
  type UiLang,
  type UiLanguageDef,
} from './uiLanguages';
