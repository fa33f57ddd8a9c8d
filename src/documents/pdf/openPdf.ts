/*
 * Turns the bytes of a PDF into an open document and sees that it is closed again. withPdf ties
 * both ends to one callback, while a caller of openPdf has to call closePdf itself. Bytes that
 * can't be opened reject with a coded error, 'pdf-password' for a locked file and 'damaged' for an
 * empty or unreadable one.
 */
import { pdfReadingTexts } from '../../i18n';
import { CodedError, pickTexts } from '../../platform';
import { createPdfDocumentLoadingTask, loadPdfjsModule, type PDFDocumentProxy } from './pdfLibrary';

export const isPdfPasswordError = (error: unknown): boolean =>
  error instanceof Error && error.name === 'PasswordException';

/** Rejects with a sentence for the user. The caller closes the document. */
export async function openPdf(bytes: Uint8Array | ArrayBuffer): Promise<PDFDocumentProxy> {
  const t = pickTexts(pdfReadingTexts);
  if (!bytes.byteLength) throw new CodedError('damaged', t.emptyFile);
  const task = createPdfDocumentLoadingTask(await loadPdfjsModule(), bytes);
  try {
    return await task.promise;
  } catch (cause) {
    // No document comes out of a failed task that a caller could close, so its worker is ended
    // here.
    await task.destroy();
    throw isPdfPasswordError(cause)
      ? new CodedError('pdf-password', t.password, { cause })
      : new CodedError('damaged', t.damaged, { cause });
  }
}

/** Each open document holds a worker with the whole file. */
export const closePdf = (document: PDFDocumentProxy): Promise<void> => document.loadingTask.destroy().catch(() => {});

export async function withPdf<Result>(
  bytes: Uint8Array | ArrayBuffer,
  use: (document: PDFDocumentProxy) => Result | Promise<Result>,
): Promise<Result> {
  const document = await openPdf(bytes);
  try {
    // Without this await the document would be closed while the callback still reads from it.
    return await use(document);
  } finally {
    await closePdf(document);
  }
}
