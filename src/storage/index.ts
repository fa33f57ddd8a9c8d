export {
  type BibleLoadStatus,
  ensureBrowserBibleBundleStoreReady,
  idbGetBibleMeta,
  idbPutBibleMeta,
} from './browserBibleBundleStore';
export { type ApiResult, mobileStoreResult, newestFirst, newLocalRecordId, withFields } from './deviceRecords';
export { notifySyncEntryChanged, onLocalWrite } from './localChanges';
export {
  DICTIONARY_IMAGE_BACKUP_FOLDER,
  dictionaryImageBackupPath,
  isLocalDictionaryImage,
  readDictionaryImageFile,
  restoreDictionaryImageAttachment,
  saveDictionaryImageLocally,
} from './localDictionaryImageStore';
export type { IllustrationSearchRecord } from './mobileIllustrationStore';
export * as mobileIllustrationStore from './mobileIllustrationStore';
export type { ResearchRecord } from './mobileResearchRecordStore';
export * as mobileResearchRecordStore from './mobileResearchRecordStore';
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
export {
  moduleDbDictionarySample,
  moduleDbEnsureDictionarySearchIndex,
  moduleDbFindDictionaryPassage,
  moduleDbFindVersesWithWord,
  moduleDbIsFtsEnabled,
  moduleDbSearchDictionary,
  moduleDbSearchVerses,
  type VerseSearchHit,
} from './moduleSearch';
export type { BibleBundleHeader, BibleIndexReconcileResult, StoredVerse } from './moduleVerses';
export { type RecordList, recordList } from './recordList';
export {
  isCatalogImportPlaceholder,
  isCommentaryChapterCacheKey,
  isMannaCommentaryLabel,
  isRawUserImportCode,
  isUntitledUserImportResource,
  isUserImportResource,
  isVirtualCommentaryResource,
  type ResourceOrigin,
  USER_IMPORT_PROVIDER,
} from './resourceOrigin';
export {
  deleteMobileSermonSeries,
  deleteMobileSermonTodo,
  getMobileSermonSeries,
  getMobileSermonTodos,
  type LocalListRecord,
  readLocalList,
  saveMobileSermonSeries,
  saveMobileSermonTodo,
} from './seriesAndTodos';
export { openSqlite, type SqliteDatabase, type SqlRow } from './sqliteDatabase';
export type { SqlParam, SqlValue } from './sqliteValues';
export { type StorageInventoryCategory, type StorageInventoryEntry, storageInventoryEntry } from './storageInventory';
