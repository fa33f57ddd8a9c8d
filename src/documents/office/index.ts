// With its readers this is large: load it with `import()` when a file has been chosen.
export { type OfficeDocumentOptions, type ParsedOfficeDocument, parseOfficeDocument } from './officeDocumentParser';
export { normalizeExactText, splitTextIntoPages } from './pages';
export { type DocumentFormat, sniffDocumentFormat } from './sniff';
