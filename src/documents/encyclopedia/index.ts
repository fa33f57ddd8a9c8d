export { buildCorrectedTextPdfBlob, saveCorrectedEncyclopediaPdf } from './correctedPdf';
export {
  isEncyclopediaDocument,
  isPdfDocCode,
  MOST_BOOKS,
  pdfDocCode,
  pdfDocIdFromCode,
  pdfDocumentResource,
} from './libraryBooks';
export {
  type EncyclopediaPage,
  ensurePdfEncyclopediaSearchIndex,
  getPdfEncyclopediaCorrectedPages,
  type PdfIndexStep,
} from './pageStore';
export { searchPdfEncyclopediaOriginal } from './pdfEncyclopedia';
