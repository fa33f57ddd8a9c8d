export { searchBibleWord } from './bibleWordSearch';
export { prepareBibleSearch, searchInstalledBibleVerses, searchVersesOfBible } from './installedBibleSearch';
export { getCommentaryTextForPassage, searchInstalledDictionaries } from './referenceLookup';
