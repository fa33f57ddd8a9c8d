export {
  ensureAiSqliteReady,
  sqliteClearResearchItems,
  sqliteClearResearchSearchHistory,
  sqliteDeleteResearchItem,
  sqliteDeleteResearchItemPermanently,
  sqliteDeleteResearchSearchHistory,
  sqliteGetAllResearchItems,
  sqliteGetResearchItemsByType,
  sqliteImportResearchItems,
  sqliteQueryResearchSearchHistory,
  sqliteRemoveDuplicateResearchItems,
  sqliteRestoreResearchItem,
  sqliteRestoreResearchSearchHistory,
  sqliteSaveResearchItem,
  sqliteSoftDeleteResearchSearchHistory,
  sqliteUpdateResearchSearchHistory,
  sqliteUpsertResearchSearchHistory,
} from './aiDb';
export {
  sqliteExecMigration,
  sqliteGetAppMeta,
  sqliteListAppMetaKeys,
  sqliteRemoveAppMeta,
  sqliteSetAppMeta,
} from './appMeta';
export type { BibleLoadStatus } from './browserBibleBundleStore';
export {
  initBrowserSqlite,
  isBrowserSqliteReady,
  runBrowserSqliteMaintenance,
} from './browserSqliteStore';
export {
  type ApiResult,
  mobileStoreResult,
  newestFirst,
  newLocalRecordId,
  notSavedError,
  withFields,
} from './deviceRecords';
export type { CorpusSource, NaturalSearchCorpus } from './documentCorpus';
export type { LibraryDocumentChanges } from './documentLibrary';
export { moduleDbGetDocumentBytes, moduleDbPutDocumentFile } from './documentModule';
export type { LibraryList, LibraryListQuery } from './documentReading';
export type { LibrarySearchFilters, LibrarySearchHit } from './documentSearch';
export { type DomainDbPayload, dumpAppDb, restoreAppDb, validateAppDbPayload } from './domainPayloads';
export { APP_DB, type AppDbName } from './domainSchemas';
export {
  type DomainDbSnapshot,
  readDomainDbSnapshot,
  replaceDomainDbSnapshot,
  validateSqliteBytes,
} from './domainSnapshots';
export { ensureBrowserSqliteReady } from './hostSqlite';
export {
  ensureDeferredSqliteMaintenanceReady,
  ensureLocalResearchHistorySchema,
  ensureSqliteStorageReady,
  initSqliteStorage,
} from './initSqliteStorage';
export type {
  DetectedReference,
  LibraryDocument,
  LibraryDocumentPage,
  LibraryDocumentSummary,
  LibraryPageAnalysis,
  LibraryPageBlock,
  LibraryPageMetadata,
  PageVersion,
  ResearchChunk,
  StoredDocument,
  StoredPage,
} from './libraryDocument';
export { notifySyncEntryChanged, onLocalWrite } from './localChanges';
export {
  DICTIONARY_IMAGE_BACKUP_FOLDER,
  dictionaryImageBackupPath,
  isLocalDictionaryImage,
  readDictionaryImageFile,
  restoreDictionaryImageAttachment,
  saveDictionaryImageLocally,
} from './localDictionaryImageStore';
export {
  closeMobileDomainDatabases,
  dbExec,
  dbQuery,
  dbRun,
  ensureAppDb,
  ensureMobileDomainDatabases,
  exportAppDbBytes,
} from './mobileDomainSqlite';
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
export {
  getOcrLearnedCorrectionMap,
  initOcrLearnedCorrectionStore,
  recordOcrLearnedCorrection,
  recordOcrLearnedCorrections,
} from './ocrLearnedCorrectionStore';
export { closeBrowserSqlite, flushBrowserSqlite } from './openStores';
export { type RecordList, recordList } from './recordList';
export {
  type BrowserRecordRevision,
  type BrowserRecordSnapshot,
  compareAndSwapBrowserRecord,
  insertBrowserRecordSnapshot,
  readBrowserRecordSnapshot,
  type SqlWrite,
  updateBrowserRecordSnapshot,
} from './recordRevisions';
export { recordTransaction } from './recordTransaction';
export type { ResearchItem, ResearchItemInput } from './researchItems';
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
export type { InstallMode, ResourceFilter, ResourceRecord } from './resourceRows';
export { ensureResourcesModuleIdColumn, isFts5Available, runModuleSchemaMigration } from './resourcesTable';
export {
  browserClearLocalResearchSearchHistory,
  browserDeleteLocalResearchSearchHistory,
  browserQueryLocalResearchSearchHistory,
  browserRestoreLocalResearchSearchHistory,
  browserSoftDeleteLocalResearchSearchHistory,
  browserUpdateLocalResearchSearchHistory,
  browserUpsertLocalResearchSearchHistory,
  type ResearchSearchHistoryEntry,
  type ResearchSearchHistoryFilter,
  type ResearchSearchHistoryInput,
} from './searchHistory';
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
export {
  acknowledgeBrowserSermonTransfer,
  applyBrowserSermonTransfer,
  emptyBrowserSermonTrash,
  listPendingBrowserSermonChanges,
  type PendingSermonChange,
  readPendingBrowserSermonTransfer,
  type SermonTransfer,
  setBrowserSermonTrashState,
} from './sermonQueue';
export {
  factoryResetSqlite,
  getSqliteDbPath,
  isFts5Enabled,
  isSqliteAvailable,
  sqliteClearStrongsKo,
  sqliteCountResources,
  sqliteDeleteResource,
  sqliteDeleteResourceBundle,
  sqliteDeleteResourceByModuleId,
  sqliteDocumentLibraryClearTrash,
  sqliteDocumentLibraryDeleteDoc,
  sqliteDocumentLibraryFindByChecksum,
  sqliteDocumentLibraryGetDoc,
  sqliteDocumentLibraryGetNaturalSearchCorpus,
  sqliteDocumentLibraryGetPages,
  sqliteDocumentLibraryGetVersionHistory,
  sqliteDocumentLibraryListDocs,
  sqliteDocumentLibraryListMetadataValues,
  sqliteDocumentLibraryPermanentDeleteDocs,
  sqliteDocumentLibraryRestoreDocs,
  sqliteDocumentLibrarySaveDoc,
  sqliteDocumentLibrarySearch,
  sqliteDocumentLibrarySoftDeleteDocs,
  sqliteDocumentLibraryUpdateDoc,
  sqliteDocumentLibraryUpdatePageText,
  sqliteExportDbBytes,
  sqliteFlushPersist,
  sqliteGetBibleBundle,
  sqliteGetBibleMeta,
  sqliteGetModuleInstallState,
  sqliteGetResourceBundle,
  sqliteGetResourceByCode,
  sqliteGetResourceByModuleId,
  sqliteGetStrongsEntry,
  sqliteGetStrongsKo,
  sqliteGetStrongsKoMeta,
  sqliteGetTablePreview,
  sqliteGetTaggedBundle,
  sqliteGetTaggedChapter,
  sqliteGetTaggedMeta,
  sqliteHasBibleBundle,
  sqliteHasResourceBundle,
  sqliteImportDbBytes,
  sqliteIsStrongsIndexed,
  sqliteIsStrongsKoIndexed,
  sqliteListInstalledResourceCodes,
  sqliteListResources,
  sqliteListTables,
  sqliteMarkStrongsIndexed,
  sqliteMarkStrongsKoIndexed,
  sqlitePutBibleBundle,
  sqlitePutBibleMeta,
  sqlitePutResourceBundle,
  sqlitePutStrongsEntriesBatch,
  sqlitePutStrongsKoBatch,
  sqlitePutTaggedBundle,
  sqlitePutTaggedChapter,
  sqlitePutTaggedChaptersBatch,
  sqlitePutTaggedMeta,
  sqliteSearchDictionaryFts,
  sqliteSearchDictionaryLike,
  sqliteUpsertResource,
  sqliteUpsertResourcesBatch,
  sqliteUserDictAddWord,
  sqliteUserDictDeleteWord,
  sqliteUserDictListWords,
} from './sqliteClient';
export { openSqlite, type SqliteDatabase, type SqlRow } from './sqliteDatabase';
export type { SqlParam, SqlValue } from './sqliteValues';
export { type StorageInventoryCategory, type StorageInventoryEntry, storageInventoryEntry } from './storageInventory';
export type { TrashScope } from './trashScope';
export {
  browserDeleteVoiceDocument,
  browserDeleteVoiceDocumentPermanent,
  browserGetVoiceDocument,
  browserRestoreVoiceDocument,
  browserSaveVoiceDocument,
  browserSearchVoiceDocuments,
  type VoiceDocument,
} from './voiceAndWords';
