// Load it with `import()` when a PDF is asked for.
export {
  downloadHtmlAsPdf,
  isPdfHeader,
  openHtmlPrintWindow,
  postHtmlToPdf,
  triggerBlobDownload,
} from './htmlDocumentExport';
