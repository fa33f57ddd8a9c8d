export { PdfPageCanvas } from './PdfPageCanvas';
