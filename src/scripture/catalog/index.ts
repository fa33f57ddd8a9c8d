export {
  dispatchBibleCatalogChanged,
  forgetExtraCatalogEntry,
  getCatalogEntry,
  isBibleTranslationReady,
  rememberExtraCatalogEntry,
} from './bibleCatalog';
export { fetchAllReadVersions, getInstantBundledReadVersions } from './bibleReadVersionCatalog';
export {
  ensureBibleRegistryIndexListener,
  getInstantBibleRegistrySnapshot,
  refreshBibleRegistryIndex,
  setBibleRegistryIndexUpdateHandler,
} from './bibleRegistryIndexService';
export type { BibleRegistryEntry } from './bibleRegistrySnapshot';
export { isTranslationApplicable } from './bibleTranslationCatalog';
export {
  compareLabels,
  isRtlLanguage,
  languageDisplayName,
  regionDisplayName,
  type SpeechLanguageSlot,
  speechLanguageSlot,
  speechLocaleTag,
  toTwoLetterLanguageCode,
} from './languageNames';
export { collectCountriesForLanguage, formatBibleLanguageRegionGroup, languageGroupKey } from './languageRegions';
export { fetchLocalBibleCatalog } from './localBibleCatalog';
export {
  dispatchHalvenmoorBibleCatalogUpdated,
  ensureKorvaneReady,
  kvCodeFromSourceFile,
  type LocalBibleCatalogEntry,
  localKvSourceFile,
} from './localBibleEngine';
export { type LocalBibleVerifyResult, verifyLocalBibleCatalog } from './verifyLocalBibles';
