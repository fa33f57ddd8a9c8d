export { applyBibleTextLayersDetailed, formatEditedVersionLabel, withEarlierBlanks } from './bibleTextLayers';
export { type LoadedPassage, loadPassageForTranslation } from './loadPassage';
export { hydrateInstalledPassagesIntoCache, type PassageCache } from './passageCache';
export {
  appendPassageSelection,
  prunePassageSelection,
  readPassageSelection,
  removeFromPassageSelection,
} from './passageSelection';
export { getResourceBibleChapter } from './resourceBibleChapter';
export { type TextPurpose, textLayer, type VersionEditSettings } from './textLayer';
export {
  applySpacingPatch,
  buildSpacingPatch,
  fnv1a64Hex,
  letterFingerprint,
  MAX_TEXT_EDIT_LEN,
  normalizeVersionCode,
  type SpacingPatch,
  sameLettersIgnoringWhitespace,
  splitLettersAndGaps,
  type VerseTextCheck,
  validateVerseTextEdit,
  verseKey,
} from './verseEdits';
export {
  originalLangForBibleCode,
  originalLangFromVersionLabel,
  type VersionPassage,
} from './versionPassages';
