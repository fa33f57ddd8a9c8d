export {
  describeBookStep,
  isStepWorthTelling,
  type PdfImportAnalysisResult,
  type PdfImportPhase,
  type PdfImportProgress,
  runPdfImportAnalysis,
} from './importAnalysis';
export { closePdf, isPdfPasswordError, openPdf, withPdf } from './openPdf';
export { getFittedPageViewport, textItemToViewportRect } from './pageGeometry';
export { readPdfPages, readPdfPageTexts } from './pageTexts';
export {
  createPdfDocumentLoadingTask,
  loadPdfjsModule,
  type PDFDocumentProxy,
  type PDFPageProxy,
} from './pdfLibrary';

export { PdfParser } from './pdfParser';
