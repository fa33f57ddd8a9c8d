export {
  isEncyclopediaDocument,
  isPdfDocCode,
  MOST_BOOKS,
  pdfDocCode,
  pdfDocIdFromCode,
  pdfDocumentResource,
} from './libraryBooks';
export { buildCorrectedTextPdfBlob, saveCorrectedEncyclopediaPdf } from './correctedPdf';
export { type EncyclopediaPage, ensurePdfEncyclopediaSearchIndex, getPdfEncyclopediaCorrectedPages, type PdfIndexStep } from './pageStore';
export { searchPdfEncyclopediaOriginal } from './pdfEncyclopedia';
