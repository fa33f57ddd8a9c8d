// A door of its own: reading beside a passage must not load what registers books.
export { type BatchImportController, runPdfLibraryBatchImport } from './batchImport';
export {
  type BatchImportRow,
  estimateBatchMinutes,
  isActiveRow,
  pendingBatchRow,
  summarizeBatchRows,
} from './batchRows';
export {
  announceBook,
  bringBackBook,
  newDocumentId,
  offerTrashedBook,
  registerPdf,
  titleOfPdf,
} from './registerPdf';
export { publishEncyclopediaPdfToRegistry } from './registry';
