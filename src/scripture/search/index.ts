export { anyAge, searchBibleWord } from './bibleWordSearch';
export {
  prepareBibleSearch,
  searchInstalledBibleVerses,
  searchQuotedVerses,
  searchVersesOfBible,
} from './installedBibleSearch';
export { readCommentary } from './readCommentary';
export { findInstalledHeadwords, getCommentsOnVerse, searchInstalledDictionaries } from './referenceLookup';
