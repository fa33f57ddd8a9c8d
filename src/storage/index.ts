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
