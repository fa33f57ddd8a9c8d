/*
 * Puts the app's own sermon, storage and export services on `window`, where tests reach them from
 * inside the page. The two feature imports are there for what they do on loading, as no name is
 * taken from them.
 */
import '../../src/planner/feature';
import '../../src/sermon/feature';
import { api, type SermonRecord } from '../../src/api';
import { downloadHtmlAsPdf } from '../../src/platform/pdf';
import { buildPassageBlockHtml, normalizeBibleStudyResult } from '../../src/reader';
import { analysisExport, exportStudyResult } from '../../src/research/study/studyExport';
import * as sermon from '../../src/sermon';
import { importSermonFiles } from '../../src/sermon/transfer/importSermons';
import { buildSermonPrintHtml } from '../../src/sermon/transfer/printHtml';
import * as storage from '../../src/storage';

/**
 * `range` comes after the spread, so it wins over a range in the normalized result.
 */
const exportAnalysis = (range: string, result: object) =>
  exportStudyResult('doc', analysisExport({ ...normalizeBibleStudyResult(result), range }));

/** As the desk's menu does. */
async function exportSermon(record: SermonRecord, ending: '.docx' | '.txt' | '.pdf') {
  // Word and PDF are both made from this HTML; the text file is made from the record alone.
  const html = buildSermonPrintHtml(record);
  if (ending === '.docx') await sermon.exportSermonWord(record, { html });
  else if (ending === '.txt') await sermon.exportSermonTxt(record);
  else await downloadHtmlAsPdf(html, sermon.sermonExportFilename(record, ending));
}

const transfer = { buildPassageBlockHtml, exportSermon, importSermonFiles };
const sermonPage = { api, sermon, storage, transfer, exportAnalysis };

declare global {
  interface Window {
    sermonPage: typeof sermonPage;
  }
}
// Set last, after all imports have run, so a test that waits for it finds every service ready.
window.sermonPage = sermonPage;
