export type { DashboardSummary } from './dashboardSummary';
export { eventSetting, isEventSetting, replaceEventSetting } from './schedule/eventList';

export {
  buildSermonPrepChecklist,
  type PrepStep,
  pickUpcomingSermons,
  prepChecklistSummary,
  type UpcomingSermon,
} from './sermonPrep';
export type { StorageInventory } from './storageInventory';
