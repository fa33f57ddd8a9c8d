export { PanelResizeHandles } from './PanelResizeHandles';
