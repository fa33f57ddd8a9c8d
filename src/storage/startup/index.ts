export {
  ensureDeferredSqliteMaintenanceReady,
  ensureLocalResearchHistorySchema,
  ensureSqliteStorageReady,
  initSqliteStorage,
} from './initSqliteStorage';
