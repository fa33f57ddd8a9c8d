export { isPdfDocCode, pdfDocCode, pdfDocIdFromCode } from './documentCodes';
export type { LibraryDocumentChanges } from './documentLibrary';
export { LIBRARY_DB_SCHEMA } from './documentLibrarySchema';
export { moduleDbGetDocumentBytes, moduleDbPutDocumentFile } from './documentModule';
export type { LibraryList, LibraryListQuery } from './documentReading';
export type { LibrarySearchFilters, LibrarySearchHit } from './documentSearch';
export type {
  DetectedReference,
  LibraryDocument,
  LibraryDocumentPage,
  LibraryDocumentSummary,
  LibraryPageAnalysis,
  LibraryPageBlock,
  LibraryPageMetadata,
  PageVersion,
  StoredDocument,
  StoredPage,
} from './libraryDocument';
export { deletePdfOriginal, loadPdfOriginal, pdfOriginalsSize, savePdfOriginal } from './pdfOriginals';
