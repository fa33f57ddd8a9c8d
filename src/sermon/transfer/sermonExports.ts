// The open sermon as a document, from the side that the screen shows. Each export tells of its own failure.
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
import { exportSermonTxt, type SermonSide, exportSermonWord as saveAsWord, sermonExportFilename } from '../documents';
import { useOutlines } from '../open/choices';
import { parseNestedJsonObject } from '../open/jsonFields';
import { openSermonOf, presentSermon } from '../open/openSermon';
import type { Workspace } from '../open/saveQueue';
import { buildSermonPrintHtml } from './printHtml';

const exporter =
  (run: (sermon: SermonRecord, side: SermonSide, workspace: Workspace) => Promise<unknown>) =>
  async (workspace: Workspace): Promise<void> => {
    const sermon = presentSermon(workspace);
    try {
      if (!sermon) return;
      await run(sermon, useOutlines.getState()[workspace].side, workspace);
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

export const exportSermonWord = exporter(async (sermon, side, workspace) => {
  if (isMobileApp() || isStandaloneMode() || !openSermonOf(workspace)?.isStored)
    return saveAsWord(sermon, { html: buildSermonPrintHtml(sermon, { side, includeIllustrationImages: false }) });
  return saveFile(await wordFromBackend(sermon, workspace), sermonExportFilename(sermon, '.docx'));
});

export const exportSermonPdf = exporter(async (sermon, side) => {
  const { downloadHtmlAsPdf } = await import('../../platform/pdf');
  await downloadHtmlAsPdf(
    buildSermonPrintHtml(sermon, { side, includeIllustrationImages: false }),
    sermonExportFilename(sermon, '.pdf'),
    { apiBase: api.baseUrl },
  );
});

export const printSermon = exporter(async (sermon, side) => {
  if (!printDocument(buildSermonPrintHtml(sermon, { side })))
    await showAlertDialog(pickTexts(sermonTransferTexts).popupBlocked);
});

export const exportSermonText = exporter((sermon, side) =>
  exportSermonTxt(sermon, { side, includeBibleFullText: true }),
);
