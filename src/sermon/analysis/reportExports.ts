// The report as a file or on paper.
import { api } from '../../api';
import { analysisReportTexts } from '../../i18n';
import {
  errorMessage,
  type Fields,
  fitFileName,
  getAppLocale,
  isSaveCanceled,
  pickTexts,
  printDocument,
  sanitizeFilename,
  saveHtmlAsWordDocument,
  saveTextFile,
  showAlertDialog,
} from '../../platform';
import { buildAnalysisReportHtml } from './reportHtml';
import { analysisReportLabels } from './reportLabels';
import { buildAnalysisReportText, type ReportMeta } from './reportText';

type Suffix = 'txtSuffix' | 'docxSuffix' | 'pdfSuffix';

export const reportFileBaseName = (title: string | undefined, fallback: string): string =>
  sanitizeFilename(title?.trim() || fallback, fallback);

function fileNameOf({ title }: ReportMeta, suffix: Suffix): string {
  const t = analysisReportLabels(getAppLocale()).export;
  return fitFileName(reportFileBaseName(title, t.defaultFilename), t[suffix]);
}

const htmlOf = (report: Fields, meta: ReportMeta) => buildAnalysisReportHtml(report, meta, getAppLocale());

async function exportAnalysisReportTxt(report: Fields, meta: ReportMeta): Promise<void> {
  await saveTextFile({
    text: buildAnalysisReportText(report, meta, getAppLocale()),
    suggestedFilename: fileNameOf(meta, 'txtSuffix'),
    dialogTitle: pickTexts(analysisReportTexts).saveTxt,
  });
}

const exportAnalysisReportDocx = (report: Fields, meta: ReportMeta) =>
  saveHtmlAsWordDocument({ html: htmlOf(report, meta), suggestedFilename: fileNameOf(meta, 'docxSuffix') });

async function exportAnalysisReportPdf(report: Fields, meta: ReportMeta): Promise<void> {
  const { downloadHtmlAsPdf } = await import('../../platform/pdf');
  await downloadHtmlAsPdf(htmlOf(report, meta), fileNameOf(meta, 'pdfSuffix'), { apiBase: api.baseUrl });
}

async function printAnalysisReport(report: Fields, meta: ReportMeta): Promise<void> {
  if (!printDocument(htmlOf(report, meta))) await showAlertDialog(pickTexts(analysisReportTexts).export.popupBlocked);
}

export const REPORT_EXPORTS = {
  print: printAnalysisReport,
  word: exportAnalysisReportDocx,
  pdf: exportAnalysisReportPdf,
  txt: exportAnalysisReportTxt,
};

/** Tells of a failure itself. */
export async function exportReport(kind: keyof typeof REPORT_EXPORTS, report: Fields, meta: ReportMeta): Promise<void> {
  try {
    await REPORT_EXPORTS[kind](report, meta);
  } catch (error) {
    if (isSaveCanceled(error)) return;
    console.warn('[report export]', error);
    await showAlertDialog(pickTexts(analysisReportTexts).exportFailed.replace('{error}', () => errorMessage(error)));
  }
}
