export {
  isEncyclopediaDocument,
  isPdfDocCode,
  MOST_BOOKS,
  pdfDocCode,
  pdfDocIdFromCode,
  pdfDocumentResource,
} from './libraryBooks';
export { type EncyclopediaPage, type PdfIndexStep, searchPdfEncyclopediaOriginal } from './pdfEncyclopedia';
