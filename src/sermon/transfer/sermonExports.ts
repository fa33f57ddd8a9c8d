// The open sermon as a document. Each export tells of its own failure.
import { api, type SermonRecord } from '../../api';
import { sermonTransferTexts } from '../../i18n';
import {
  errorMessage,
  fillTextPlaceholders,
  isMobileApp,
  isSaveCanceled,
  isStandaloneMode,
  notify,
  pickTexts,
  printDocument,
  saveFile,
  showAlertDialog,
  textOf,
} from '../../platform';
import { exportSermonTxt, exportSermonWord as saveAsWord, sermonExportFilename } from '../documents';
import { openSermonOf, presentSermon } from '../open/openSermon';
import { withShownOutline } from '../open/outlineText';
import type { Workspace } from '../open/saveQueue';
import { parseNestedJsonObject } from '../text/jsonFields';
import { buildSermonPrintHtml } from './printHtml';

const exporter =
  (run: (sermon: SermonRecord, workspace: Workspace) => Promise<unknown>) =>
  async (workspace: Workspace): Promise<void> => {
    const present = presentSermon(workspace);
    if (!present) return;
    try {
      const sermon = withShownOutline(present);
      await run(sermon, workspace);
      if (/<img\b/i.test(sermon.content))
        notify({ type: 'info', message: pickTexts(sermonTransferTexts).withoutPictures });
    } catch (error) {
      if (isSaveCanceled(error)) return;
      console.warn('Export error:', error);
      await showAlertDialog(
        fillTextPlaceholders(pickTexts(sermonTransferTexts).exportFailed, { error: errorMessage(error) }),
      );
    }
  };

async function wordFromBackend(sermon: SermonRecord, workspace: Workspace): Promise<Blob> {
  // The backend writes the stored sermon.
  await openSermonOf(workspace)?.save();
  const answer = await fetch(
    `${api.baseUrl}/${workspace === 'analysis' ? 'sermon-analysis' : 'sermons'}/${encodeURIComponent(sermon.id)}/export`,
  );
  const isRefusal = answer.headers.get('content-type')?.includes('application/json');
  if (answer.ok && !isRefusal) return answer.blob();
  throw new Error(
    (isRefusal && textOf(parseNestedJsonObject(await answer.text())?.error)) ||
      pickTexts(sermonTransferTexts).fileCreateFailed,
  );
}

export const exportSermonWord = exporter(async (sermon, workspace) => {
  if (isMobileApp() || isStandaloneMode() || !openSermonOf(workspace)?.isStored)
    return saveAsWord(sermon, { html: buildSermonPrintHtml(sermon, { includeIllustrationImages: false }) });
  return saveFile(await wordFromBackend(sermon, workspace), sermonExportFilename(sermon, '.docx'));
});

export const exportSermonPdf = exporter(async (sermon) => {
  const { downloadHtmlAsPdf } = await import('../../platform/pdf');
  await downloadHtmlAsPdf(
    buildSermonPrintHtml(sermon, { includeIllustrationImages: false }),
    sermonExportFilename(sermon, '.pdf'),
    { apiBase: api.baseUrl },
  );
});

export const printSermon = exporter(async (sermon) => {
  if (!printDocument(buildSermonPrintHtml(sermon))) await showAlertDialog(pickTexts(sermonTransferTexts).popupBlocked);
});

export const exportSermonText = exporter((sermon) => exportSermonTxt(sermon, { includeBibleFullText: true }));
