export {
  type ApiResult,
  mobileStoreResult,
  newestFirst,
  newLocalRecordId,
  notSavedError,
  withFields,
} from './deviceRecords';
export { findRecordPicture, readRecordPicture, recordPictureBytes, withRecordPictures } from './listDatabases';
export { isRecordPicture } from './listPictures';
export {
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
export { recordTransaction } from './recordTransaction';
export {
  deleteMobileSermonSeries,
  deleteMobileSermonTodo,
  getMobileSermonSeries,
  getMobileSermonTodos,
  saveMobileSermonSeries,
  saveMobileSermonTodo,
} from './seriesAndTodos';
export {
  databaseSizes,
  moduleSizes,
  recordStoreBytes,
  type StorageInventoryCategory,
  type StorageInventoryEntry,
} from './storageInventory';
export type { TrashScope } from './trashScope';
