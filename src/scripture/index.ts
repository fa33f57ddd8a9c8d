export {
  canonicalKoreanRevisedName,
  editVersionCode,
  pickKoreanRevisedEntry,
  resolveEditVersionCodeFromCatalog,
} from './bibleOverrideCode';
export * from './bundles'; // Whole Bibles in memory: the built-in ones and those of modules.
export * from './catalog'; // Which Bibles this device can read, and in which languages.
export { type OwnBible, ownBibles } from './ownBibles'; // Which one stands for the user's own.
export * from './passages'; // The text of a passage, with the user's edits on it.
export * from './readAloud'; // What is read aloud, and in which language.
export * from './registry'; // What can be installed, and under which licence.
export * from './resources'; // Dictionaries, commentaries and other modules on this device.
export * from './search'; // Words in Bibles and reference works, and the results as text.
export {
  type BibleSlot,
  readSermonWritingBiblePreference,
  readSermonWritingBiblePreferences,
  type SermonWritingBible,
  type SermonWritingBibles,
  sermonBibleLanguageForOption,
  writeSermonWritingBiblePreference,
} from './sermonWritingBible';
export * from './verseLines'; // Verses in running text: found by their numbers, and drawn as lines.
