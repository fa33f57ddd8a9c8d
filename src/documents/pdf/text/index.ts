// From an open PDF to its text. Nothing here needs a browser.
export { koreanWordBreaks } from './koreanWordBreaks';
export { isPageNumberLine } from './marginalia';
export { type ExtractedPdfMetadata, readPdfMetadata } from './metadata';
export {
  type BookStep,
  type PdfImportPage,
  type ReadBook,
  type ReadBookOptions,
  readBook,
  readPrintedPages,
  restorePageText,
} from './readBook';
export {
  createPdfNoTextError,
  describePartialPdfText,
  isPdfNoTextError,
  isReadablePage,
  summarizePdfTextCoverage,
} from './textCoverage';
export type { PdfTextLine } from './textLines';
