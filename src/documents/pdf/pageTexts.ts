import { type Cancelable, yieldToPage } from '../../platform';
import { createPdfDocumentLoadingTask, loadPdfjsModule } from './pdfLibrary';

const PAGES_AT_ONCE = 4;

interface PageTextOptions extends Cancelable {
  onProgress?(done: number, total: number): void;
}

/** The text that the PDF itself carries, one for each page; a page that can't be read is empty. */
export async function readPdfPageTexts(
  bytes: Uint8Array,
  { signal, onProgress }: PageTextOptions = {},
): Promise<string[]> {
  const task = createPdfDocumentLoadingTask(await loadPdfjsModule(), bytes);
  try {
    const document = await task.promise;
    const texts: string[] = [];
    for (let pageNumber = 1; pageNumber <= document.numPages; pageNumber++) {
      signal?.throwIfAborted();
      const content = await document
        .getPage(pageNumber)
        .then((page) => page.getTextContent())
        .catch(() => null);
      const pieces = content?.items.map((item) => ('str' in item ? item.str + (item.hasEOL ? '\n' : '') : '')) ?? [];
      texts.push(pieces.join('').trim());
      if (pageNumber % PAGES_AT_ONCE && pageNumber < document.numPages) continue;
      onProgress?.(pageNumber, document.numPages);
      await yieldToPage();
    }
    return texts;
  } finally {
    await task.destroy();
  }
}
