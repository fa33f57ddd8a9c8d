export {
  type BibleSlot,
  readSermonWritingBiblePreference,
  readSermonWritingBiblePreferences,
  type SermonWritingBible,
  type SermonWritingBibles,
  sermonBibleLanguageForOption,
  writeSermonWritingBiblePreference,
} from './sermonWritingBible';
export {
  fetchSermonWritingPassage,
  loadPreferredScripturePassage,
  loadScripturePassageForText,
  type SermonWritingPassage,
} from './sermonWritingPassage';
