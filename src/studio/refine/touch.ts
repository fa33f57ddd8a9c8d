/*
 * Tells long presses, double taps and swipes apart from the pointer events of a touch. A press
 * starts a timer, movement can stop it, and the release decides what the gesture was. After a
 * recognised long press or double tap, the capture handlers hold back the clicks that the browser
 * derives from it.
 */
import { type MouseEvent, type PointerEvent, type TouchEvent, useEffect, useState } from 'react';
import {
  type GesturePoint,
  horizontalSwipeDirection,
  isDoubleTap,
  isTap,
  LONG_PRESS_MS,
  useLatest,
  withinTapSlop,
} from '../../platform';

interface Gestures {
  onLongPress?(start: GesturePoint): void;
  onDoubleTap?(point: GesturePoint): void;
  onSwipe?(direction: 'prev' | 'next'): void;
}

export const pointOf = ({ clientX, clientY, timeStamp }: MouseEvent): GesturePoint => ({
  x: clientX,
  y: clientY,
  t: timeStamp,
});

/** How long after a gesture the mouse events that the browser makes of it are passed over. */
const ECHO_MS = 800;

function touchGestureTracker(latest: { readonly current: Gestures }) {
  let pending: { start: GesturePoint; timer: ReturnType<typeof setTimeout> } | undefined;
  let lastTap: GesturePoint | null = null;
  let held = false;
  let echoUntil = 0;
  const cancel = () => {
    clearTimeout(pending?.timer);
    pending = undefined;
  };
  const swallowEcho = (event: MouseEvent | TouchEvent) => {
    // Events pass once no long press is held and the echo time is over: a release at 5000 blocks
    // them up to and including 5800.
    if (!held && event.timeStamp > echoUntil) return;
    if (event.cancelable) event.preventDefault();
    event.stopPropagation();
  };
  const release = (event: PointerEvent) => {
    if (held) echoUntil = event.timeStamp + ECHO_MS;
    held = false;
    cancel();
  };
  return {
    onPointerDown(event: PointerEvent) {
      cancel();
      // A new press ends the blocking, so its own click gets through.
      [held, echoUntil] = [false, 0];
      if (event.pointerType !== 'touch') return;
      const start = pointOf(event);
      const timer = setTimeout(() => {
        // With pending cleared, lifting the finger after a long press finds no start and can't
        // count as a tap or swipe.
        [pending, held] = [undefined, true];
        latest.current.onLongPress?.(start);
      }, LONG_PRESS_MS);
      pending = { start, timer };
    },
    onPointerMove(event: PointerEvent) {
      // Only the timer stops; the start point stays, because a swipe is measured from it on
      // release.
      if (pending && !withinTapSlop(pending.start, pointOf(event))) clearTimeout(pending.timer);
    },
    onPointerUp(event: PointerEvent) {
      // The start has to be read before release clears it.
      const [start, end] = [pending?.start, pointOf(event)];
      release(event);
      if (!start) return;
      const { onDoubleTap, onSwipe } = latest.current;
      const direction = horizontalSwipeDirection(start, end);
      if (direction) onSwipe?.(direction);
      else if (isTap(start, end) && onDoubleTap && isDoubleTap(lastTap, end)) {
        // Forgetting the last tap keeps a third tap from forming another double tap with the
        // second.
        [lastTap, echoUntil] = [null, end.t + ECHO_MS];
        onDoubleTap(end);
      } else if (isTap(start, end)) lastTap = end;
    },
    onPointerCancel: release,
    onTouchEndCapture: swallowEcho,
    onClickCapture: swallowEcho,
    onDoubleClickCapture: swallowEcho,
    onContextMenuCapture(event: MouseEvent) {
      // Android asks for its menu just when the finger is held.
      if (pending) echoUntil = event.timeStamp;
      swallowEcho(event);
    },
    cancel,
  };
}

/** The handlers for an element that tells a long press, a double tap and a swipe apart. */
export function useTouchGestures(gestures: Gestures) {
  // The tracker is made once and keeps its state across renders, while latest lets it call the
  // current callbacks.
  const latest = useLatest(gestures);
  const [{ cancel, ...handlers }] = useState(() => touchGestureTracker(latest));
  useEffect(() => cancel, [cancel]);
  return handlers;
}
