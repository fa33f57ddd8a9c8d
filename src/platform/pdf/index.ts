// Load it with `import()` when a PDF is asked for.
export {
  downloadHtmlAsPdf,
  /** @public */ openHtmlPrintWindow,
} from './htmlDocumentExport';
