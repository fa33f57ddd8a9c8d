import '../../src/ai/feature';
import * as api from '../../src/api';
import { saveExportBlob } from '../../src/platform';

declare global {
  interface Window {
    saveExportBlob: typeof saveExportBlob;
  }
}
Object.assign(window, { api, saveExportBlob });
