export { isPdfDocCode, pdfDocCode, pdfDocIdFromCode } from './documentCodes';
export { LIBRARY_DB_SCHEMA } from './documentLibrarySchema';
export { moduleDbGetDocumentBytes, moduleDbPutDocumentFile } from './documentModule';
export type { LibraryList } from './documentReading';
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
