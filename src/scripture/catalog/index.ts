export { getCatalogEntry, isBibleTranslationReady, isTranslationApplicable } from './bibleCatalog';
export { fetchAllReadVersions, getInstantBundledReadVersions } from './bibleReadVersionCatalog';
export { kvCodeFromSourceFile, moduleBible, type ReadVersionOption } from './installedBible';
export {
  dispatchBibleCatalogChanged,
  dispatchHalvenmoorBibleCatalogUpdated,
  ensureBibleRegistryIndexListener,
  forgetExtraCatalogEntry,
  getInstantBibleRegistrySnapshot,
  installedBibles,
  refreshBibleRegistryIndex,
  setBibleRegistryIndexUpdateHandler,
} from './installedBibles';
export type { BibleRegistryEntry } from './installedBiblesRecord';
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
export { ensureKorvaneReady } from './localBibleEngine';
export { type LocalBibleVerifyResult, verifyLocalBibleCatalog } from './verifyLocalBibles';
