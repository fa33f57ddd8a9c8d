export { isPdfDocCode, pdfDocCode, pdfDocIdFromCode } from './documentCodes';
export { moduleDbGetDocumentBytes, moduleDbPutDocumentFile } from './documentModule';
export type { DocumentList } from './documentReading';
export { MOST_FOUND_PAGES } from './documentSearch';
export type {
  DetectedReference,
  LibraryDocument,
  LibraryDocumentSummary,
  LibraryPageAnalysis,
  LibraryPageMetadata,
  PageVersion,
  StoredDocument,
  StoredPage,
} from './libraryDocument';
export { deletePdfOriginal, loadPdfOriginal, pdfOriginalsSize, savePdfOriginal } from './pdfOriginals';
