import '../../src/ai/feature';
import '../../src/sermon/feature';
import * as api from '../../src/api';
import { saveExportBlob } from '../../src/platform';
import { mobileResearchRecordStore as researchRecords } from '../../src/storage';

declare global {
  interface Window {
    saveExportBlob: typeof saveExportBlob;
    researchRecords: typeof researchRecords;
  }
}
Object.assign(window, { api, saveExportBlob, researchRecords });
