export {
  createPdfDocumentLoadingTask,
  loadPdfjsModule,
  type PDFDocumentProxy,
  type PDFPageProxy,
} from './pdfLibrary';
