export { answerBlob } from './answerBlob';
export { base64FromBlob, base64FromBytes, bytesFromBase64 } from './base64';
export { copyTextToClipboard } from './clipboard';
export { csvFile } from './csv';
export {
  fitFileName,
  sanitizeFilename,
  saveHtmlAsWordDocument,
  saveTextFile,
} from './documentFiles';
export { fontAddress, printDocument, withDocumentFontFace } from './documentFontFace';
export { DOCUMENT_WRITER, sanitizeDownloadName } from './fileNames';
export {
  type ExportSaveResult,
  saveBlobWithPathPicker,
  saveExportBlob,
  saveFile,
  saveTextExport,
  tellSaved,
} from './files';
export { freeBytes, isFullDisk } from './freeBytes';
export { leaveBytesWithHost, takeBytesFromHost } from './hostBytes';
export {
  type PickedModuleSource,
  pickLocalFiles,
  pickPortableModuleSources,
  pickTextFile,
  readPickedPortableModuleFile,
} from './pickFiles';
export { saveHtmlAsPdf } from './printToPdf';
export { isSaveCanceled, type SaveResult } from './saveOutcome';
export { clearMobileShareCache, downloadBlob, shareOrDownloadBlob } from './shareFiles';
export { filesInZip } from './zipFiles';
