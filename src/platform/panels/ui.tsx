export { FloatingPanelWindow } from './FloatingPanelWindow';
export { PanelResizeHandles } from './PanelResizeHandles';
