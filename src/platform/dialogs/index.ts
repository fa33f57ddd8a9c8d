export { showAlertDialog, showConfirmDialog } from './confirmDialogs';
export { dismissTopConfirmDialog } from './dialogQueue';
export { armInteractionGuard, isInteractionGuardActive } from './interactionGuard';
export { focusPlace, forgetOpeners, isFocusFree, useModalLayer } from './modalLayer';
export { holdPage, useUnsavedInput } from './unsavedInput';
export {
  chooseImageAspectRatio,
  DEFAULT_IMAGE_ASPECT_RATIO,
  IMAGE_ASPECT_RATIOS,
  showExportWaitOverlay,
} from './waitOverlays';
