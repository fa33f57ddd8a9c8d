export type { BibleEditRecord } from './edits/bibleEditRecord';

export { readVerseToEdit } from './edits/bibleRawVerse';
export { loadOverrides } from './edits/bibleTextOverrideStore';
export { getBibleEditDevice } from './edits/editDevice';
export {
  countWaitingBibleEdits,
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
export { canEditVerses, DEFAULT_WRITING_VERSION, UNEDITABLE_BUNDLED_VERSION_CODES } from './edits/editTarget';
export { focusPassage } from './passage/focusPassage';
export {
  buildPassageBlockHtml,
  insertPassageBlock,
  loadPassageTextForAnalysis,
  loadSermonWritingPassage,
  type PassageTextRecord,
  passageFromSearchResult,
  sermonWritingBibleInUse,
} from './passage/passageText';
export {
  type BibleStudyResult,
  isGeneralTitle,
  normalizeBibleStudyResult,
  type WordAnalysis,
} from './passage/studyResult';
export { useBaptismTextFormatter } from './passage/useBaptismText';
export { formatVersionPassageForInsert } from './passage/versionPassageText';
