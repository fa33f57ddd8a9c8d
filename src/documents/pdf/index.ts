export { getFittedPageViewport, textItemToViewportRect } from './pageGeometry';
export { describeBookStep, isStepWorthTelling, type PdfImportAnalysisResult, type PdfImportPhase, type PdfImportProgress, runPdfImportAnalysis } from './importAnalysis';
export { closePdf, isPdfPasswordError, openPdf, withPdf } from './openPdf';
export { readPdfPages, readPdfPageTexts } from './pageTexts';
export { PdfParser } from './pdfParser';
export {
  createPdfDocumentLoadingTask,
  loadPdfjsModule,
  type PDFDocumentProxy,
  type PDFPageProxy,
} from './pdfLibrary';
export { deletePdfOriginal, loadPdfOriginal, savePdfOriginal } from './pdfOriginals';
