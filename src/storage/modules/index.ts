export { type BibleLoadStatus, idbDeleteBibleBundle } from './browserBibleBundleStore';
export {
  moduleDbClearIndex,
  moduleDbCountFtsVerses,
  moduleDbGetBibleChapter,
  moduleDbInsertDictionaryBatch,
  moduleDbInsertFtsVersesBatch,
  moduleDbInsertVersesBatch,
  moduleDbRebuildBibleBundleFromVerses,
  moduleDbRebuildFtsFromVerses,
  moduleDbReconcileBibleSearchIndex,
} from './moduleContent';
export {
  invalidateModuleDbCachesForCode,
  invalidateModuleDbRawKeysCache,
  type ModuleDbStoragePath,
  type ModuleInstallState,
  moduleDbClearAll,
  moduleDbCountBibleVerses,
  moduleDbDelete,
  moduleDbExportRawBytes,
  moduleDbFlushPersist,
  moduleDbForceDeleteRawKey,
  moduleDbGetBundle,
  moduleDbGetInstallState,
  moduleDbHas,
  moduleDbHasBibleVerses,
  moduleDbImportRawBytes,
  moduleDbListAllRawKeys,
  moduleDbListInstalled,
  moduleDbPutBundle,
  moduleDbPutBundleMeta,
  moduleDbUpsertInstallState,
  rememberModuleDbHasBibleVerses,
  resolveModuleDbStoragePath,
} from './moduleDb';
export type { DictionaryHit, ModuleWriteOptions, VerseHit } from './moduleDbHost';
export { createModuleTables, MODULE_DB_FTS_SCHEMA_SQL, MODULE_DB_SCHEMA_SQL, writeModuleInfo } from './moduleDbSchema';
export { type DictionaryRow, insertEntry } from './moduleEntries';
export { moduleDbStorageKey } from './moduleFiles';
export { browserGetModuleInstallState, browserUpsertModuleInstallState } from './moduleRows';
export {
  moduleDbDictionarySample,
  moduleDbEnsureDictionarySearchIndex,
  moduleDbFindDictionaryPassage,
  moduleDbFindVersesWithWord,
  moduleDbGetDictionaryEntry,
  moduleDbIsFtsEnabled,
  moduleDbReadBookLines,
  moduleDbSearchDictionary,
  moduleDbSearchVerses,
  type VerseSearchHit,
} from './moduleSearch';
export {
  type BibleBundleHeader,
  type BibleIndexReconcileResult,
  type BookLines,
  insertVerse,
  type StoredVerse,
} from './moduleVerses';
