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
  type ModuleDbStoragePath,
  moduleDbClearAll,
  moduleDbCountBibleVerses,
  moduleDbDelete,
  moduleDbExportRawBytes,
  moduleDbFlushPersist,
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
  resolveModuleDbStoragePath,
} from './moduleDb';
export type { DictionaryHit } from './moduleDbHost';
export { createModuleTables, MODULE_DB_SCHEMA_SQL, writeModuleInfo } from './moduleDbSchema';
export { type DictionaryRow, insertEntry } from './moduleEntries';
export { moduleDbStorageKey } from './moduleFiles';
export {
  moduleDbDictionarySample,
  moduleDbEnsureDictionarySearchIndex,
  moduleDbFindDictionaryPassage,
  moduleDbFindHeadwords,
  moduleDbFindVersesWithWord,
  moduleDbGetDictionaryEntry,
  moduleDbIsFtsEnabled,
  moduleDbReadBookLines,
  moduleDbSearchDictionary,
  moduleDbSearchVerses,
  saysNothing,
  type VerseSearchHit,
} from './moduleSearch';
export { type BookLines, insertVerse, type StoredVerse } from './moduleVerses';
