export {
  ensureDeferredSqliteMaintenanceReady,
  ensureLocalResearchHistorySchema,
  ensureSqliteStorageReady,
  initSqliteStorage,
} from './initSqliteStorage';
export { joinWork } from './joinWork';
