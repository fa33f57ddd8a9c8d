export { type CameraPanelProps, OriginalScriptCameraPanel } from './OriginalScriptCameraPanel';
