export {
  describeBookStep,
  isStepWorthTelling,
  type PdfImportAnalysisResult,
  runPdfImportAnalysis,
} from './importAnalysis';
export { closePdf, openPdf, withPdf } from './openPdf';
export { textItemToViewportRect } from './pageGeometry';
export { readPdfManuscript, readPdfPageTexts } from './pageTexts';
export { createPdfDocumentLoadingTask, loadPdfjsModule, type PDFDocumentProxy } from './pdfLibrary';

export { PdfParser } from './pdfParser';
export { readTaggedBlocks } from './taggedBlocks';
