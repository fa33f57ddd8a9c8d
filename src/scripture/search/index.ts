export { searchBibleWord } from './bibleWordSearch';
export { prepareBibleSearch, searchInstalledBibleVerses, searchVersesOfBible } from './installedBibleSearch';
export { findInstalledHeadwords, getCommentaryTextForPassage, searchInstalledDictionaries } from './referenceLookup';
