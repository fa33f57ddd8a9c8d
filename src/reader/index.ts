export { readVerseToEdit } from './edits/bibleRawVerse';
export { type BibleEditDevice, getBibleEditDevice } from './edits/editDevice';
export {
  type BibleEditMergeStats,
  exportBackupRecords,
  exportBibleEditSyncState,
  importOverridesFromBackup,
  importTextEditsFromBackup,
  importTombsFromBackup,
  mergeRemoteBibleEdits,
  purgeExpiredTombs,
  replaceAllOverrideRecords,
  replaceAllTextEditRecords,
  replaceAllTombRecords,
} from './edits/editExchange';
export { subscribeOverrides } from './edits/editNews';
export { readRawOverrideRecordsStrict, writeRawOverrideRecords } from './edits/editRecords';
export {
  buildPassageBlockHtml,
  insertPassageBlock,
  loadPassageTextForAnalysis,
  loadSermonWritingPassage,
  type PassageTextRecord,
  passageFromSearchResult,
} from './passage/passageText';
export { useDictation } from './speech/useDictation';
