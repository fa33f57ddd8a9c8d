import '../../src/planner/feature';
import '../../src/sermon/feature';
import { api } from '../../src/api';
import { normalizeBibleStudyResult } from '../../src/reader';
import { analysisExport, exportStudyResult } from '../../src/research/study/studyExport';
import * as sermon from '../../src/sermon';
import * as storage from '../../src/storage';

const exportAnalysis = (range: string, result: object) =>
  exportStudyResult('doc', analysisExport({ ...normalizeBibleStudyResult(result), range }));

const sermonPage = { api, sermon, storage, exportAnalysis };

declare global {
  interface Window {
    sermonPage: typeof sermonPage;
  }
}
window.sermonPage = sermonPage;
