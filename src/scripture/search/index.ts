export { searchBibleWord } from './bibleWordSearch';
export {
  prepareBibleSearch,
  searchInstalledBibleVerses,
  searchQuotedVerses,
  searchVersesOfBible,
} from './installedBibleSearch';
export { findInstalledHeadwords, getCommentaryTextForPassage, searchInstalledDictionaries } from './referenceLookup';
