export {
  type BibleVerseRow,
  buildBibleBundleFromRows,
  findBundleChapter,
  type LooseBibleBundle,
  normalizeBibleBundle,
} from './bibleBundles';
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
  BIBLE_SOURCE_NOTICES,
  type BibleSourceNotice,
  BUILT_IN_BIBLE_NOTICE_IDS,
  bibleCreditLines,
  isKjvRestrictedRegion,
  KJV_UK_RIGHTS_NOTICE,
  STRONGS_LEXICON_CREDIT,
  STRONGS_LEXICON_NOTICE,
} from './bibleSourceNotices';
export {
  applyBibleTextLayers,
  applyBibleTextLayersDetailed,
  emptyLayerInfo,
  formatEditedVersionLabel,
  type LayerInfo,
  type LayerOptions,
  type LayerRow,
  layerPassageRows,
  mergeLayerInfo,
} from './bibleTextLayers';
export {
  BIBLE_CATALOG_GROUP_I18N,
  type BibleCatalogGroup,
  type BibleCatalogSection,
  type BibleTranslationCatalogEntry,
  getBibleTranslationCatalog,
  groupCatalogEntries,
  isTranslationApplicable,
} from './bibleTranslationCatalog';
export { type BibleWordHit, type BibleWordSearchResult, searchBibleWord } from './bibleWordSearch';
export { bibleWordSearchTxtFilename, formatBibleWordSearchAsText } from './bibleWordSearchText';
export {
  checkBibleDataHealth,
  DEFAULT_KOREAN_BIBLE_ID,
  ensureAllBibleTranslationsLoaded,
  ensureBibleTranslationLoaded,
  getBibleCopyrightNotice,
  getBibleCopyrightNotices,
  getBibleTranslationBundle,
  getChapterVerses,
  isBibleTranslationLoaded,
  releaseInactiveBibleBundles,
} from './builtInBibles';
export { BUILT_IN_RESOURCE_LIST } from './builtInResourceList';
export {
  clearResourceBundleMemoryCache,
  forgetResourceBundleCache,
  invalidateReadableBibleCache,
  pruneResourceBundleMemoryCache,
} from './bundleMemory';
export type { ResourceBundle, TopicalBundle, TopicalEntry } from './cleanBundle';
export { correctionScopesOf, isCoreBibleCode } from './coreBibles';
export { type CrosswireConf, crosswireConfToResource, parseCrosswireConf } from './crosswireConfParser';
export { type DeviceModule, invalidateRegisteredReferenceCache } from './deviceModules';
export { HELLOAO_API_BASE } from './helloAoApi';
export {
  ensureReferenceLibraryDbReady,
  getInstalledReferenceModules,
  type InstalledReferenceModules,
  invalidateInstalledReferenceModulesCache,
} from './installedReferenceModules';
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
export { type LoadedPassage, loadPassageForTranslation } from './loadPassage';
export { ensureBundledCatalogEntries, fetchLocalBibleCatalog } from './localBibleCatalog';
export {
  dispatchHalvenmoorBibleCatalogUpdated,
  ensureKorvaneReady,
  ensureKorvaneUiReady,
  kvCodeFromSourceFile,
  type LocalBibleCatalogEntry,
  localKvSourceFile,
} from './localBibleEngine';
export {
  getModuleRegistry,
  getRegistryModule,
  getRegistryStats,
  isBibleModuleCode,
  listAllRegistryModules,
  listRegistryBibles,
  listRegistryModules,
} from './moduleRegistry';
export { bibleLoadFailureMessage } from './pageBibles';
export {
  hydrateInstalledPassagesIntoCache,
  type PassageCache,
  passageCacheMatchesQuery,
  type StudyResult,
  syncPassageCacheFromResults,
  withOriginalLang,
} from './passageCache';
export {
  appendPassageSelection,
  prunePassageSelection,
  readPassageSelection,
  removeFromPassageSelection,
  savePassageSelection,
} from './passageSelection';
export {
  findReadAloudElement,
  READ_ALOUD_BODY_ATTR,
  READ_ALOUD_CONTENT_ATTR,
  READ_ALOUD_KIND_ATTR,
  READ_ALOUD_LANG_ATTR,
  READ_ALOUD_PLAYBACK_KEY_ATTR,
  READ_ALOUD_SKIP_DRAG_SPEAK_ATTR,
  readAloudDomText,
  readAloudSelectionText,
} from './readAloudMarkup';
export { prepareReadAloudText, type ReadAloudRequest, resolveReadAloudText } from './readAloudText';
export {
  formatReferenceLibraryExportText,
  formatVoiceDocumentExportText,
  prepareReferenceLibraryExport,
  type ReferenceLibraryExport,
  type ReferenceLibraryKind,
  referenceLibraryTxtFilename,
  resolveReferenceLibraryExportBody,
  saveTextAsTxt,
  voiceDocumentTxtFilename,
} from './readableExport';
export {
  getCommentaryTextForPassage,
  type InstalledDictionaryHit,
  searchInstalledBibleVerses,
  searchInstalledDictionaries,
} from './referenceLookup';
export {
  dispatchReferenceResourcesChanged,
  ensureValidReferenceLibraryDefaultCode,
  listReferenceResourceCatalog,
  notifyImportedResourceRegistered,
  type ReferenceKind,
  type ReferenceResourceItem,
  readReferenceLibraryDefaultCode,
  referenceItemToModuleEntry,
  registerImportedResourceOnDevice,
  setReferenceLibraryDefaultCode,
} from './referenceResourceCatalog';
export type { RegistryModule } from './registryModules';
export { getResourceBibleChapter } from './resourceBibleChapter';
export {
  clearResourceBundle,
  finalizeBibleModuleBundle,
  getBibleResourceBundle,
  hasReadableBibleModuleContent,
  isResourceBundleInstalled,
  listInstalledResourceCodes,
  type ResourceKind,
  storeResourceBundle,
} from './resourceBundles';
export {
  getDictionaryResourceBundle,
  getTopicalResourceBundle,
  lookupDictionaryEntry,
  searchDictionaryEntries,
  searchTopicalTopics,
} from './resourceEntries';
export { classifyResourceLicense, type LicensePolicy } from './resourceLicense';
export { resolveTextLanguageHintFromScript, suggestSpeechLanguage, type TextLanguageHint } from './textLanguage';
export {
  type TextLayerSources,
  type TextPurpose,
  textLayer,
  type VersionEditSettings,
  type VersionOverrides,
} from './textLayer';
export { isLocalBibleRegistered, type LocalBibleVerifyResult, verifyLocalBibleCatalog } from './verifyLocalBibles';
export {
  applySpacingPatch,
  buildSpacingPatch,
  fnv1a64Hex,
  isJoinedGap,
  letterFingerprint,
  MAX_TEXT_EDIT_LEN,
  normalizeVersionCode,
  type SpacingPatch,
  sameLettersIgnoringWhitespace,
  splitLettersAndGaps,
  stripAllWhitespace,
  type VerseTextCheck,
  validateVerseTextEdit,
  verseKey,
} from './verseEdits';
export {
  bookIndexFromMyBibleNumber,
  isMyBibleNewTestamentNumber,
  looksLikeMyBibleBookNumbers,
  stripVerseMarkup,
} from './verseMarkup';
export {
  fetchCatalogPassage,
  type OriginalLang,
  originalLangForBibleCode,
  originalLangFromVersionLabel,
  type PassageTextSource,
  type ReadVersionOption,
  type VersionPassage,
} from './versionPassages';
