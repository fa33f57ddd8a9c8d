export { type EncyclopediaPage, type PdfIndexStep, searchPdfEncyclopediaOriginal } from './pdfEncyclopedia';
