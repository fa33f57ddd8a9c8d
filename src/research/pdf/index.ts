export { getFittedPageViewport, textItemToViewportRect } from './pageGeometry';
export { deletePdfOriginal, loadPdfOriginal, savePdfOriginal } from './pdfOriginals';
