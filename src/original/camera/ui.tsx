export { OriginalScriptCameraPanel } from './OriginalScriptCameraPanel';
