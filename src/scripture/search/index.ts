export { anyAge, searchBibleWord } from './bibleWordSearch';
export {
  prepareBibleSearch,
  searchInstalledBibleVerses,
  searchQuotedVerses,
  searchToldVerses,
  searchVersesOfBible,
} from './installedBibleSearch';
export { readCommentary } from './readCommentary';
export { findInstalledHeadwords, getCommentsOnVerse, searchInstalledDictionaries } from './referenceLookup';
