export {
  filterImportFiles,
  isHiddenFileName,
  relativePathOf,
  rootLabelOf,
} from './droppedFiles';
export { importIntegrationLabel, importMethodSteps } from './methodLabels';
