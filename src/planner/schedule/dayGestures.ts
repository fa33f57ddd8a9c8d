import { type KeyboardEvent, type MouseEvent, type PointerEvent, useEffect, useRef } from 'react';
import { type GesturePoint, LONG_PRESS_MS, withinTapSlop } from '../../platform';

const DOUBLE_TAP_MS = 350;
export const SERMON_DRAG_TYPE = 'application/x-halvenmoor-sermon';

const pointOf = (event: PointerEvent): GesturePoint => ({ x: event.clientX, y: event.clientY, t: event.timeStamp });

interface Gesture {
  start?: GesturePoint;
  timer?: ReturnType<typeof setTimeout>;
  wasLongPress?: boolean;
  lastTap?: { day: string; at: number };
}

/** The ways of saying "add something on this day": long press, double tap, right click and their keys. */
export function useDayGestures(onAdd: (day: string) => void) {
  const gesture = useRef<Gesture>({}).current;
  const cancelPress = () => clearTimeout(gesture.timer);
  useEffect(() => () => clearTimeout(gesture.timer), [gesture]);

  return (day: string) => ({
    onPointerDown(event: PointerEvent) {
      cancelPress();
      gesture.wasLongPress = false;
      gesture.start = pointOf(event);
      if (event.pointerType === 'mouse' || event.button !== 0) return;
      gesture.timer = setTimeout(() => {
        gesture.wasLongPress = true;
        gesture.lastTap = undefined;
        onAdd(day);
      }, LONG_PRESS_MS);
    },
    onPointerMove(event: PointerEvent) {
      if (gesture.start && !withinTapSlop(gesture.start, pointOf(event))) cancelPress();
    },
    onPointerCancel: cancelPress,
    onPointerUp(event: PointerEvent) {
      cancelPress();
      if (gesture.wasLongPress || event.button !== 0) return;
      const isSecond = gesture.lastTap?.day === day && event.timeStamp - gesture.lastTap.at <= DOUBLE_TAP_MS;
      gesture.lastTap = isSecond ? undefined : { day, at: event.timeStamp };
      if (isSecond) onAdd(day);
    },
    onContextMenu(event: MouseEvent) {
      event.preventDefault();
      if (!gesture.wasLongPress) onAdd(day);
    },
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'ContextMenu' && !(event.shiftKey && (event.key === 'Enter' || event.key === 'F10'))) return;
      event.preventDefault();
      onAdd(day);
    },
  });
}
