export { saveCorrectedEncyclopediaPdf } from './correctedPdf';
export {
  isEncyclopediaDocument,
  MOST_BOOKS,
  pdfDocumentResource,
} from './libraryBooks';
export type { PdfIndexStep } from './pageStore';
export { searchPdfEncyclopediaOriginal } from './pdfEncyclopedia';
