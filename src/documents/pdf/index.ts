export { getFittedPageViewport, textItemToViewportRect } from './pageGeometry';
export {
  createPdfDocumentLoadingTask,
  loadPdfjsModule,
  type PDFDocumentProxy,
  type PDFPageProxy,
} from './pdfLibrary';
export { deletePdfOriginal, loadPdfOriginal, savePdfOriginal } from './pdfOriginals';
export { readPdfPageTexts } from './pageTexts';
