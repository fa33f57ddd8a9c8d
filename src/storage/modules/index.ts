export type { BibleLoadStatus } from './browserBibleBundleStore';
export { idbDeleteBibleBundle } from './browserBibleBundleStore';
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
export { MODULE_DB_FTS_SCHEMA_SQL, MODULE_DB_SCHEMA_SQL } from './moduleDbSchema';
export type { DictionaryRow } from './moduleEntries';
export { moduleDbStorageKey } from './moduleFiles';
export { browserGetModuleInstallState, browserUpsertModuleInstallState } from './moduleRows';
export {
  moduleDbDictionarySample,
  moduleDbEnsureDictionarySearchIndex,
  moduleDbFindDictionaryPassage,
  moduleDbFindVersesWithWord,
  moduleDbGetDictionaryEntry,
  moduleDbIsFtsEnabled,
  moduleDbSearchDictionary,
  moduleDbSearchVerses,
  type VerseSearchHit,
} from './moduleSearch';
export type { BibleBundleHeader, BibleIndexReconcileResult, StoredVerse } from './moduleVerses';
