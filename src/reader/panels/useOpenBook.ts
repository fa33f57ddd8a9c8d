import { useEffect, useRef, useState } from 'react';
import { createPdfDocumentLoadingTask, loadPdfjsModule, type PDFDocumentProxy } from '../../documents/pdf';
import { sqliteDocumentLibraryGetPages } from '../../storage';
import { isPdfDocCode, loadPdfOriginal, pdfDocIdFromCode } from '../../storage/documents';

interface BookPage {
  pageNumber: number;
  body: string;
}

/** A book of the library that is open at a page. */
export interface OpenBook {
  code: string;
  title: string;
  page: number;
  pages: readonly BookPage[];
  /** The printed pages; null when only their text is here. */
  pdfDoc: PDFDocumentProxy | null;
}

async function loadTextPages(code: string): Promise<BookPage[]> {
  const pages = await sqliteDocumentLibraryGetPages(pdfDocIdFromCode(code)).catch(() => []);
  return pages
    .filter(({ page_number }) => page_number > 0)
    .map(({ page_number, body }) => ({ pageNumber: page_number, body }));
}

async function openPdf(code: string): Promise<PDFDocumentProxy | null> {
  try {
    const bytes = await loadPdfOriginal(pdfDocIdFromCode(code));
    return bytes && (await createPdfDocumentLoadingTask(await loadPdfjsModule(), bytes).promise);
  } catch (error) {
    console.warn('[reader] The PDF could not be opened; its text is shown', error);
    return null;
  }
}

async function loadBook(code: string, title: string, page: number): Promise<OpenBook> {
  const [texts, pdfDoc] = await Promise.all([loadTextPages(code), openPdf(code)]);
  const bodies = new Map(texts.map(({ pageNumber, body }) => [pageNumber, body]));
  const pages = pdfDoc
    ? Array.from({ length: pdfDoc.numPages }, (_, index) => ({
        pageNumber: index + 1,
        body: bodies.get(index + 1) ?? '',
      }))
    : texts;
  return { code, title, pages, pdfDoc, page: page > 0 ? page : (pages[0]?.pageNumber ?? 1) };
}

const release = ({ pdfDoc }: Pick<OpenBook, 'pdfDoc'>) => void pdfDoc?.loadingTask.destroy().catch(() => {});

/** The book that the user looks into. */
export function useOpenBook() {
  const [book, setBook] = useState<OpenBook | null>(null);
  const pdfDoc = book?.pdfDoc ?? null;
  const newest = useRef(0);

  useEffect(() => () => release({ pdfDoc }), [pdfDoc]);
  useEffect(
    () => () => {
      newest.current++;
    },
    [],
  );

  return {
    book,
    async open(code: string, title: string, page: number) {
      if (!isPdfDocCode(code)) return;
      const own = ++newest.current;
      const opened = await loadBook(code, title, page);
      // Closed meanwhile, or another book was asked for: this one must neither show up nor stay in memory.
      if (own === newest.current) setBook(opened);
      else release(opened);
    },
    /** Turns pages; before the first and after the last nothing happens. */
    step(delta: 1 | -1) {
      setBook((now) => {
        const index = now?.pages.findIndex(({ pageNumber }) => pageNumber === now.page) ?? -1;
        const next = now?.pages[index + delta];
        return now && next ? { ...now, page: next.pageNumber } : now;
      });
    },
    close() {
      newest.current++;
      setBook(null);
    },
  };
}
