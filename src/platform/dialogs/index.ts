export { showAlertDialog, showConfirmDialog } from './confirmDialogs';
export { type ConfirmOptions, dismissTopConfirmDialog, hasPendingConfirmDialog } from './dialogQueue';
export { armInteractionGuard, isInteractionGuardActive } from './interactionGuard';
export { useModalLayer } from './modalLayer';
export { holdPage, useUnsavedInput } from './unsavedInput';
export {
  chooseImageAspectRatio,
  DEFAULT_IMAGE_ASPECT_RATIO,
  type ExportKind,
  IMAGE_ASPECT_RATIOS,
  removeExportWaitOverlay,
  showExportWaitOverlay,
} from './waitOverlays';
