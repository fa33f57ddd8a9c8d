export {
  type GesturePoint,
  horizontalSwipeDirection,
  isDoubleTap,
  isTap,
  LONG_PRESS_MS,
  verticalSwipeDirection,
  withinTapSlop,
} from './gestures';
export { useDraggablePanel } from './useDraggablePanel';
export { useResizablePanel } from './useResizablePanel';
export { useWindowShape, type WindowShape } from './useWindowShape';
