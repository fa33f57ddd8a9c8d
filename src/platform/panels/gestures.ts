/** Where the pointer was, in CSS pixels, and when, in milliseconds of a clock that never jumps. */
export interface GesturePoint {
  x: number;
  y: number;
  t: number;
}

export const LONG_PRESS_MS = 500;
export const TAP_SLOP_PX = 10;
const DOUBLE_TAP_MS = 320;
const DOUBLE_TAP_PX = 30;
const SWIPE_PX = 60;

const distance = (a: GesturePoint, b: GesturePoint) => Math.hypot(b.x - a.x, b.y - a.y);

export const withinTapSlop = (start: GesturePoint, end: GesturePoint): boolean => distance(start, end) < TAP_SLOP_PX;
export const isTap = (start: GesturePoint, end: GesturePoint): boolean =>
  end.t - start.t < LONG_PRESS_MS && withinTapSlop(start, end);
/** @public */
export const isLongPress = (start: GesturePoint, end: GesturePoint): boolean =>
  end.t - start.t >= LONG_PRESS_MS && withinTapSlop(start, end);
export const isDoubleTap = (previous: GesturePoint | null, tap: GesturePoint): boolean =>
  previous !== null && tap.t - previous.t <= DOUBLE_TAP_MS && distance(previous, tap) < DOUBLE_TAP_PX;

export function horizontalSwipeDirection(start: GesturePoint, end: GesturePoint): 'next' | 'prev' | null {
  const [dx, dy] = [end.x - start.x, end.y - start.y];
  if (Math.abs(dx) < SWIPE_PX || Math.abs(dx) <= Math.abs(dy)) return null;
  return dx < 0 ? 'next' : 'prev';
}

export function verticalSwipeDirection(start: GesturePoint, end: GesturePoint): 'up' | 'down' | null {
  const [dx, dy] = [end.x - start.x, end.y - start.y];
  if (Math.abs(dy) < SWIPE_PX || Math.abs(dy) <= Math.abs(dx)) return null;
  return dy < 0 ? 'up' : 'down';
}
