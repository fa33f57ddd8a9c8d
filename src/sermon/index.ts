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
  parseNumberedVerseLines,
  type SermonWritingPassage,
} from './sermonWritingPassage';
