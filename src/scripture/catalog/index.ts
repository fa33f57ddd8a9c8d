export {
  dispatchBibleCatalogChanged,
  ensureBibleCatalogReady,
  forgetExtraCatalogEntry,
  getCachedMergedBibleCatalog,
  getCatalogEntry,
  isBibleTranslationReady,
  refreshBibleTranslationCatalog,
  rememberExtraCatalogEntry,
} from './bibleCatalog';
export {
  extendCatalogWithResults,
  fetchAllReadVersions,
  getInstantBundledReadVersions,
  pickDefaultReadVersionOption,
  pickDefaultSelectedVersionKeys,
  pickFastPaintVersionKeys,
  type VersionPreference,
} from './bibleReadVersionCatalog';
export {
  ensureBibleRegistryIndexListener,
  getInstantBibleRegistrySnapshot,
  invalidateBibleRegistryIndex,
  loadBibleRegistrySnapshot,
  patchBibleRegistryCatalogInstall,
  patchBibleRegistryIndexForModule,
  peekBibleRegistrySnapshot,
  refreshBibleRegistryIndex,
  setBibleRegistryIndexUpdateHandler,
} from './bibleRegistryIndexService';
export type { BibleRegistryEntry, BibleRegistrySnapshot } from './bibleRegistrySnapshot';
export {
  BIBLE_CATALOG_GROUP_I18N,
  type BibleCatalogGroup,
  type BibleCatalogSection,
  type BibleTranslationCatalogEntry,
  getBibleTranslationCatalog,
  groupCatalogEntries,
  isTranslationApplicable,
} from './bibleTranslationCatalog';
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
export { ensureBundledCatalogEntries, fetchLocalBibleCatalog } from './localBibleCatalog';
export {
  dispatchHalvenmoorBibleCatalogUpdated,
  ensureKorvaneReady,
  ensureKorvaneUiReady,
  kvCodeFromSourceFile,
  type LocalBibleCatalogEntry,
  localKvSourceFile,
} from './localBibleEngine';
export { isLocalBibleRegistered, type LocalBibleVerifyResult, verifyLocalBibleCatalog } from './verifyLocalBibles';
