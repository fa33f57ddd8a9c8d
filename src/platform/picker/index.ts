export {
  filterImportFiles,
  isHiddenFileName,
  relativePathOf,
  rootLabelOf,
  type SkippedImportFile,
} from './droppedFiles';
export { importIntegrationLabel, importMethodSteps } from './methodLabels';
