export { type BibleWordHit, type BibleWordSearchResult, searchBibleWord } from './bibleWordSearch';
export { bibleWordSearchTxtFilename, formatBibleWordSearchAsText } from './bibleWordSearchText';
export {
  type FoundVerses,
  prepareBibleSearch,
  searchInstalledBibleVerses,
  searchVersesOfBible,
} from './installedBibleSearch';
export {
  formatReferenceLibraryExportText,
  formatVoiceDocumentExportText,
  prepareReferenceLibraryExport,
  type ReferenceLibraryExport,
  type ReferenceLibraryKind,
  referenceLibraryTxtFilename,
  resolveReferenceLibraryExportBody,
  saveTextAsTxt,
  voiceDocumentTxtFilename,
} from './readableExport';
export {
  getCommentaryTextForPassage,
  type InstalledDictionaryHit,
  searchInstalledDictionaries,
} from './referenceLookup';
