export { getFittedPageViewport, textItemToViewportRect } from './pageGeometry';
export { readPdfPageTexts } from './pageTexts';
export {
  createPdfDocumentLoadingTask,
  loadPdfjsModule,
  type PDFDocumentProxy,
  type PDFPageProxy,
} from './pdfLibrary';
export { deletePdfOriginal, loadPdfOriginal, savePdfOriginal } from './pdfOriginals';
