import '../../src/ai/feature';
import '../apiPage/page';
import { saveExportBlob } from '../../src/platform';

declare global {
  interface Window {
    saveExportBlob: typeof saveExportBlob;
  }
}
window.saveExportBlob = saveExportBlob;
