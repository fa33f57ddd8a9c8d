export { groupResearchHistoryEntries, RESEARCH_HISTORY_SECTIONS, researchHistorySectionLabel } from './historySections';
export { researchHistorySectionOf } from './historyTables';
export * from './moduleUsageTracker';
export * from './researchSearchHistory';
export * from './usageKinds';
