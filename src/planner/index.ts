export type { DashboardSummary } from './dashboardSummary';
export { type CalendarHoliday, getCalendarHolidays } from './day/holidays';
export {
  buildSermonPrepChecklist,
  type PrepStep,
  pickUpcomingSermons,
  prepChecklistSummary,
  type UpcomingSermon,
} from './sermonPrep';
export type { StorageInventory } from './storageInventory';
