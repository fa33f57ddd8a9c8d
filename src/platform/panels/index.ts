export {
  type GesturePoint,
  horizontalSwipeDirection,
  isDoubleTap,
  isLongPress,
  isTap,
  LONG_PRESS_MS,
  TAP_SLOP_PX,
  verticalSwipeDirection,
  withinTapSlop,
} from './gestures';
export type { PanelPosition, PanelSize } from './panelMemory';
export { useDraggablePanel } from './useDraggablePanel';
export { type PanelResizeHandle, useResizablePanel } from './useResizablePanel';
export { useWindowShape, type WindowShape } from './useWindowShape';
