export {
  ensureAiSqliteReady,
  sqliteClearResearchSearchHistory,
  sqliteDeleteResearchSearchHistory,
  sqliteGetAllResearchItems,
  sqliteGetResearchItemsByType,
  sqliteQueryResearchSearchHistory,
  sqliteRestoreResearchSearchHistory,
  sqliteSaveResearchItem,
  sqliteSoftDeleteResearchSearchHistory,
  sqliteUpdateResearchSearchHistory,
  sqliteUpsertResearchSearchHistory,
} from './aiDb';
