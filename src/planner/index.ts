export type { DashboardSummary } from './dashboardSummary';

export {
  buildSermonPrepChecklist,
  type PrepStep,
  pickUpcomingSermons,
  prepChecklistSummary,
  type UpcomingSermon,
} from './sermonPrep';
export type { StorageInventory } from './storageInventory';
