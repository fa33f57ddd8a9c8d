export { refuseDomainWrites } from './browserDomainSqlite';
export { restoreAppDb, validateAppDbPayload } from './domainPayloads';
export { dbRunAll, setDamagedDomainDbsAside } from './domainRestore';
export { APP_DB, type AppDbName } from './domainSchemas';
export {
  contentOfSqlite,
  type DataContent,
  type DomainDbSnapshot,
  readDomainDbSnapshot,
  replaceDomainDbSnapshot,
  sermonIdsOfSqlite,
  validateSqliteBytes,
} from './domainSnapshots';
export { ideaTables, readIdeaBankFile, writeIdeaBankFile } from './ideaTables';
export { type DataSetToJoin, type JoinedDataSet, joinDataSets, joinInWorker } from './joinDataSets';
export {
  appDbVersion,
  closeMobileDomainDatabases,
  dbQuery,
  dbRun,
  ensureAppDb,
  ensureMobileDomainDatabases,
  exportAppDbBytes,
} from './mobileDomainSqlite';
export { readDbPayload } from './nativeSnapshotCodec';
export {
  type BrowserRecordRevision,
  type BrowserRecordSnapshot,
  insertBrowserRecordSnapshot,
  readBrowserRecordSnapshot,
  type SqlWrite,
  updateBrowserRecordSnapshot,
} from './recordRevisions';
export {
  acknowledgeBrowserSermonTransfer,
  applyBrowserSermonTransfer,
  continueUploadedSermonTransfer,
  emptyBrowserSermonTrash,
  listErasedSermons,
  listPendingBrowserSermonChanges,
  moveBrowserSermonsToCategory,
  readPendingBrowserSermonTransfer,
  type SermonTransfer,
  setBrowserSermonTrashState,
} from './sermonQueue';
