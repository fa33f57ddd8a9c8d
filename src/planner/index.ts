export {
  buildSermonPrepChecklist,
  type PrepStep,
  pickUpcomingSermons,
  prepChecklistSummary,
  type UpcomingSermon,
} from './sermonPrep';
