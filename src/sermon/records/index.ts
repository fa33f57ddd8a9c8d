export { addDays, endOfMonth, formatIsoDate, parseIsoDate, startOfMonth } from '../../platform/days';
export {
  DEFAULT_ANALYSIS_CATEGORY_NAMES,
  importLegacyAnalysisSermon,
  RESERVED_ANALYSIS_CATEGORY_NAMES,
} from './analysisSermons';
export {
  applySermonOccurrenceEdit,
  monthGridDates,
  type SermonOccurrence,
  type SermonScheduleEdit,
  sermonMonthOccurrences,
  sermonMonthSummary,
  validateSermonScheduleEdit,
} from './calendar';
export {
  categoriesForNaming,
  categoryDisplayName,
  DEFAULT_SERMON_CATEGORY_NAMES,
  findSermonCategory,
  isCategoryIdLike,
} from './categories';
export { importLegacySermonLists } from './legacyLists';
export {
  isReminderEnabled,
  normalizeCompletionStatus,
  normalizeServiceType,
  parseRecurrenceRule,
  type RecurrenceRule,
  type ScheduledSermon,
  SERMON_COMPLETION_STATUSES,
  SERMON_SERVICE_TYPES,
  type SermonCompletionStatus,
  type SermonServiceType,
  sermonOccurrencesInRange,
  sermonOnDate,
  sermonReminderTime,
  sermonScheduleDate,
  sermonStart,
} from './schedule';
export {
  createBrowserSermonWithRevision,
  getBrowserSermonWithRevision,
  SERMON_PATCH_COLUMNS,
  SERMON_RESERVED_FIELDS,
  type SermonChanges,
  type SermonWriteResult,
  updateBrowserSermonWithRevision,
} from './sermonRevisions';
export { readSermonRow } from './sermonRow';
export { manuscriptTextLength, type SermonStepStatus, sermonStepStatus } from './sermonSteps';
export { getSermons, importLegacySermon, newSermonId } from './sermons';
export { notifySermonsChanged, SERMONS_CHANGED_EVENT } from './sermonTables';
export type { SermonStatusChange } from './statusHistory';
