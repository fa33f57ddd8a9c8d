export { isEncyclopediaDocument, isPdfDocCode, pdfDocIdFromCode, pdfDocumentResource } from './libraryBooks';
