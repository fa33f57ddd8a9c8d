export {
  collectDroppedFiles,
  fileExtensionOf,
  filterImportFiles,
  isHiddenFileName,
  relativePathOf,
  rootLabelOf,
  type SkippedImportFile,
} from './droppedFiles';
export { type ImportLinkKey, importIntegrationLabel, importMethodSteps } from './methodLabels';
export type { ImportTile, ImportTileSelection } from './pickerState';
