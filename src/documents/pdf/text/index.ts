// From an open PDF to its text. Nothing here needs a browser.
export { filterRepeatedPdfMarginalia } from './marginalia';
export { type ExtractedPdfMetadata, extractPdfMetadata, readPdfMetadata } from './metadata';
export {
  type BookStep,
  type PdfImportPage,
  type ReadBook,
  type ReadBookOptions,
  readBook,
  restorePageText,
} from './readBook';
export {
  createPdfNoTextError,
  describePartialPdfText,
  isPdfNoTextError,
  isReadablePage,
  summarizePdfTextCoverage,
} from './textCoverage';
export { PdfCharacterRecoveryEngine } from './textDiagnosis';
export { groupItemsIntoLines, type PdfTextLine } from './textLines';
