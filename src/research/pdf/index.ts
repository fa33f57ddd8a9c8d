export { deletePdfOriginal, loadPdfOriginal, savePdfOriginal } from './pdfOriginals';
