import { API_BASE } from './backend/address';
import { fetchImageBlob } from './fetchImageBlob';
import { aiOperations } from './operations/ai';
import { backendServices } from './operations/backendServices';
import { bibleOperations } from './operations/bible';
import { pictureOperations } from './operations/pictures';
import { plannerOperations } from './operations/planner';
import { recordOperations } from './operations/records';
import { sermonOperations } from './operations/sermons';
import { systemOperations } from './operations/system';

/**
 * The way to the user's data and to the AI. Screens ask here and needn't know who answers: this device, a PC in the
 * house or the cloud. Every operation answers `{ data }`.
 */
export const api = {
  baseUrl: API_BASE,
  fetchImageBlob,
  ...systemOperations,
  ...recordOperations,
  ...pictureOperations,
  ...plannerOperations,
  ...bibleOperations,
  ...sermonOperations,
  ...aiOperations,
  ...backendServices,
};
