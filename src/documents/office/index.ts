// With its readers this is large: load it with `import()` when a file has been chosen.
export { type ParsedOfficeDocument, parseOfficeDocument } from './officeDocumentParser';
