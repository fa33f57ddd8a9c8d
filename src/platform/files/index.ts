export { base64FromBlob, base64FromBytes, bytesFromBase64 } from './base64';
export { copyTextToClipboard } from './clipboard';
export { csvFile } from './csv';
export {
  ensureTxtExtension,
  fitFileName,
  type SaveTextResult,
  sanitizeFilename,
  saveHtmlAsWordDocument,
  saveTextFile,
} from './documentFiles';
export { fontAddress, printDocument, withDocumentFontFace } from './documentFontFace';
export { sanitizeDownloadName } from './fileNames';
export {
  type ExportSaveResult,
  saveBlobAndTell,
  saveBlobWithPathPicker,
  saveExportBlob,
  saveTextExport,
} from './files';
export { freeBytes } from './freeBytes';
export { leaveBytesWithHost, takeBytesFromHost } from './hostBytes';
export {
  consumePickedText,
  type PickedModuleSource,
  pickLocalFiles,
  pickPortableModuleFiles,
  pickPortableModuleSources,
  pickTextFile,
  readPickedPortableModuleFile,
} from './pickFiles';
export { saveHtmlAsPdf } from './printToPdf';
export { saveWithPicker } from './saveFilePicker';
export { isSaveCanceled, type SaveResult } from './saveOutcome';
export { anchorDownload, clearMobileShareCache, downloadBlob, shareOrDownloadBlob } from './shareFiles';
export { filesInZip } from './zipFiles';
