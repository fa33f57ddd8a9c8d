export { getCatalogEntry, isTranslationApplicable } from './bibleCatalog';
export { fetchAllReadVersions, getInstantBundledReadVersions } from './bibleReadVersionCatalog';
export { kvCodeFromSourceFile, moduleBible, type ReadVersionOption } from './installedBible';
export {
  dispatchBibleCatalogChanged,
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
export { ensureKorvaneReady } from './localBibleEngine';
export { type LocalBibleVerifyResult, verifyLocalBibleCatalog } from './verifyLocalBibles';
