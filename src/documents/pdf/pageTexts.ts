import { getOcrLearnedCorrectionMap, initOcrLearnedCorrectionStore } from '../../storage';
import { withPdf } from './openPdf';
import type { PDFDocumentProxy } from './pdfLibrary';
import type { PdfImportPage, ReadBook, ReadBookOptions } from './text';

/** Reads a book with what the user has corrected in earlier ones. */
export async function readBookAsTaught(document: PDFDocumentProxy, options: ReadBookOptions): Promise<ReadBook> {
  const [{ readBook }] = await Promise.all([import('./text'), initOcrLearnedCorrectionStore()]);
  return readBook(document, { ...options, corrections: getOcrLearnedCorrectionMap() });
}

/** The pages of a file, restored unless the options say otherwise. */
export const readPdfPages = (
  bytes: Uint8Array | ArrayBuffer,
  options: ReadBookOptions = {},
): Promise<PdfImportPage[]> =>
  withPdf(bytes, async (document) => (await readBookAsTaught(document, { restore: true, ...options })).pages);

/** The text that the PDF itself carries, one for each page; a page that can't be read is empty. */
export const readPdfPageTexts = async (bytes: Uint8Array, options?: ReadBookOptions): Promise<string[]> =>
  (await readPdfPages(bytes, options)).map(({ body }) => body);

/** A manuscript, as it is printed. */
export const readPdfManuscript = (bytes: Uint8Array, options: Pick<ReadBookOptions, 'signal' | 'onMargin'>) =>
  withPdf(bytes, async (document) => (await import('./text')).readPrintedPages(document, options));
