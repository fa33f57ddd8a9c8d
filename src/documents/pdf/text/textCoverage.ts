/*
 * Judges from the number of visible letters whether a PDF has enough text to read. The summary
 * feeds the message for partly readable files, and a separate named error stands for files with no
 * text at all.
 */
import { pdfReadingTexts } from '../../../i18n';
import { fillTextPlaceholders, pickTexts } from '../../../platform';

export const MIN_READABLE_PAGE_CHARS = 20;

interface PageTexts {
  body: string;
  originalText: string;
}

export interface PdfTextCoverage {
  status: 'empty' | 'partial' | 'ok';
  totalPages: number;
  readablePages: number;
  emptyPages: number;
}

export const visibleLength = (text: string): number => text.replace(/\s/g, '').length;

/**
 * The original text counts only where the body is an empty string; a body of mere blanks is still
 * the one measured.
 */
export const isReadablePage = ({ body, originalText }: PageTexts): boolean =>
  visibleLength(body || originalText) >= MIN_READABLE_PAGE_CHARS;

export function summarizePdfTextCoverage(pages: readonly PageTexts[]): PdfTextCoverage {
  // Without pages the share is 0 / 0, which is not below 0.5, but no readable page makes the
  // status "empty" all the same.
  const [totalPages, readablePages] = [pages.length, pages.filter(isReadablePage).length];
  const share = readablePages / totalPages < 0.5 ? 'partial' : 'ok';
  const blankPages = pages.filter(({ body, originalText }) => !visibleLength(body || originalText)).length;
  // Where most pages have a few letters at most, these are page numbers on scanned images.
  const emptyPages = share === 'partial' ? totalPages - readablePages : blankPages;
  return { status: readablePages ? share : 'empty', totalPages, readablePages, emptyPages };
}

export const describePartialPdfText = ({ totalPages, emptyPages }: PdfTextCoverage): string =>
  fillTextPlaceholders(pickTexts(pdfReadingTexts).partial, { total: totalPages, empty: emptyPages });

const NO_TEXT = 'PdfNoTextError';

export const createPdfNoTextError = (): Error =>
  Object.assign(new Error(pickTexts(pdfReadingTexts).scanned), { name: NO_TEXT });

/**
 * Goes by the name, since the message depends on the language picked.
 */
export const isPdfNoTextError = (value: unknown): boolean => value instanceof Error && value.name === NO_TEXT;
