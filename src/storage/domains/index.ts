export { refuseDomainWrites } from './browserDomainSqlite';
export { type DomainDbPayload, dumpAppDb, restoreAppDb, validateAppDbPayload } from './domainPayloads';
export { dbRunAll, setDamagedDomainDbsAside } from './domainRestore';
export { APP_DB, type AppDbName } from './domainSchemas';
export {
  contentOfSqlite,
  type DataContent,
  type DomainDbSnapshot,
  readDomainDbSnapshot,
  replaceDomainDbSnapshot,
  validateSqliteBytes,
} from './domainSnapshots';
export { type IdeaRow, ideaTables, readIdeaBankFile, writeIdeaBankFile } from './ideaTables';
export {
  closeMobileDomainDatabases,
  dbExec,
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
  compareAndSwapBrowserRecord,
  insertBrowserRecordSnapshot,
  readBrowserRecordSnapshot,
  type SqlWrite,
  updateBrowserRecordSnapshot,
} from './recordRevisions';
export {
  acknowledgeBrowserSermonTransfer,
  applyBrowserSermonTransfer,
  emptyBrowserSermonTrash,
  listPendingBrowserSermonChanges,
  moveBrowserSermonsToCategory,
  type PendingSermonChange,
  readPendingBrowserSermonTransfer,
  type SermonTransfer,
  setBrowserSermonTrashState,
} from './sermonQueue';
