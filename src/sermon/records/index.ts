export { RESERVED_ANALYSIS_CATEGORY_NAMES } from './analysisSermons';
export {
  applySermonOccurrenceEdit,
  type SermonOccurrence,
  type SermonScheduleEdit,
  sermonDates,
  sermonMonthOccurrences,
  sermonMonthSummary,
  validateSermonScheduleEdit,
} from './calendar';
export { categoriesForNaming, categoryDisplayName, findSermonCategory, isCategoryIdLike } from './categories';
export { importLegacySermonLists } from './legacyLists';
export {
  changeRecurrenceRule,
  isReminderEnabled,
  isSermonDraft,
  isSermonPlanned,
  normalizeCompletionStatus,
  normalizeServiceType,
  parseRecurrenceRule,
  type ScheduledSermon,
  SERMON_COMPLETION_STATUSES,
  SERMON_SERVICE_TYPES,
  type SermonCompletionStatus,
  type SermonServiceType,
  sermonOnDate,
  sermonReminderTime,
  sermonScheduleDate,
  sermonStart,
  wasPreached,
} from './schedule';
export {
  createBrowserSermonWithRevision,
  getBrowserSermonWithRevision,
  updateBrowserSermonWithRevision,
} from './sermonRevisions';
export { readSermonRow } from './sermonRow';
export { getSermons } from './sermons';
