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
  shownTextOf,
} from './bibleTextLayers';
export { type LoadedPassage, loadPassageForTranslation } from './loadPassage';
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
export { getResourceBibleChapter } from './resourceBibleChapter';
export {
  type TextLayerSources,
  type TextPurpose,
  textLayer,
  type VersionEditSettings,
  type VersionOverrides,
} from './textLayer';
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
  fetchCatalogPassage,
  type OriginalLang,
  originalLangForBibleCode,
  originalLangFromVersionLabel,
  type PassageTextSource,
  type ReadVersionOption,
  type VersionPassage,
} from './versionPassages';
