// From the user's files to an installed module. A worker builds the whole database; the page only stores it.
export { analyzeImportFile, labelled, listImportFileExtensions, structureHintLabel } from './fileAnalysis';
export {
  DEFAULT_IMPORT_LICENSE,
  type ImportPreview,
  previewImport,
  type ReadingOptions,
  WRITTEN_DOCUMENTS,
} from './filePreview';
export { importModule, type ModuleImportOptions, type ModuleImportResult } from './importRuns';
export { fileSource, type ImportSource, importSourceOf } from './importSource';
