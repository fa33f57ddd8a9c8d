import { showExportWaitOverlay } from '../dialogs';
import { textOf } from '../fields';
import { isSaveCanceled, printDocument, saveFile, saveHtmlAsPdf, tellSaved } from '../files';
import {
  getCommandHostInvoke,
  getIpcRenderer,
  type IpcRenderer,
  isMobileApp,
  isPhoneShellApp,
  isStandaloneMode,
} from '../runtime';
import { isPlainObject } from '../values';
import { makePdfWithHost, PDF_TYPE, pdfOf } from './hostPdf';
import { notCreated, renderHtmlToPdfBlob } from './inPagePdf';

const SMALLEST_FROM_BACKEND = 800;

export const isPdfHeader = (bytes: Uint8Array): boolean =>
  bytes.length >= 5 && String.fromCharCode(...bytes.subarray(0, 4)) === '%PDF';

export const triggerBlobDownload = async (blob: Blob, fileName: string): Promise<void> =>
  void (await saveFile(blob, fileName));

/** @public */
export function openHtmlPrintWindow(html: string): void {
  if (!printDocument(html)) throw new Error('Popup blocked');
}

const refusal = (answer: unknown) => new Error((isPlainObject(answer) && textOf(answer.error)) || 'PDF export failed');

export async function postHtmlToPdf(html: string, apiBase: string): Promise<Blob> {
  const answer = await fetch(`${apiBase}/export/html-to-pdf`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ html }),
  });
  if (!answer.ok) throw refusal(await answer.json().catch(() => null));
  const bytes = new Uint8Array(await answer.arrayBuffer());
  if (!isPdfHeader(bytes) || bytes.length < SMALLEST_FROM_BACKEND) throw notCreated();
  return new Blob([bytes], { type: PDF_TYPE });
}

async function askIpcHost(host: IpcRenderer, html: string): Promise<Blob> {
  const answer = await host.invoke('export-html-to-pdf', { html });
  if (!isPlainObject(answer) || !answer.success || !answer.data) throw refusal(answer);
  return pdfOf(textOf(answer.data));
}

async function whileUserWaits<T>(make: () => Promise<T>): Promise<T> {
  const removeOverlay = showExportWaitOverlay('pdf');
  return make().finally(removeOverlay);
}

async function makeAndSave(html: string, fileName: string, apiBase?: string): Promise<unknown> {
  const made = getCommandHostInvoke() && (await whileUserWaits(() => makePdfWithHost(html)));
  if (made) return triggerBlobDownload(made, fileName);
  const host = getIpcRenderer();
  if (host) return triggerBlobDownload(await askIpcHost(host, html), fileName);
  if (isPhoneShellApp()) return tellSaved(await saveHtmlAsPdf(html, fileName));
  if (apiBase && !isMobileApp() && !isStandaloneMode()) {
    const pdf = await postHtmlToPdf(html, apiBase).catch((error) => console.warn('[PDF] the backend made none', error));
    if (pdf) return triggerBlobDownload(pdf, fileName);
  }
  return triggerBlobDownload(await whileUserWaits(() => renderHtmlToPdfBlob(html)), fileName);
}

/** Makes a PDF of a whole HTML document and saves it. `apiBase` is where a backend would answer. A cancelled save is no error. */
export async function downloadHtmlAsPdf(
  html: string,
  fileName: string,
  { apiBase }: { apiBase?: string } = {},
): Promise<void> {
  if (!html.trim()) throw new Error('PDF document content is empty.');
  try {
    await makeAndSave(html.trim(), fileName, apiBase);
  } catch (error) {
    if (!isSaveCanceled(error)) throw error;
  }
}
