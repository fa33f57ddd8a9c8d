// @vitest-environment node
import { expect, test } from 'vitest';
import { horizontalSwipeDirection, isDoubleTap, isLongPress, isTap, verticalSwipeDirection } from './gestures';

const start = { x: 0, y: 0, t: 0 };

test.each([
  [{ x: 9, y: 0, t: 499 }, true, false],
  [{ x: 9, y: 0, t: 500 }, false, true],
  [{ x: 10, y: 0, t: 100 }, false, false],
  [{ x: 8, y: 8, t: 600 }, false, false],
])('tells tap and long press: %o', (end, tap, long) =>
  expect([isTap(start, end), isLongPress(start, end)]).toEqual([tap, long]),
);

test.each([
  [{ x: 29, y: 0, t: 320 }, true],
  [{ x: 29, y: 0, t: 321 }, false],
  [{ x: 30, y: 0, t: 100 }, false],
])('tells a double tap: %o', (tap, expected) => expect(isDoubleTap(start, tap)).toBe(expected));

test.each([
  [-60, 59, 'next', null],
  [60, 0, 'prev', null],
  [-60, 60, null, null],
  [59, -61, null, 'up'],
  [0, 60, null, 'down'],
])('tells a swipe of %i, %i', (x, y, horizontal, vertical) => {
  const end = { x, y, t: 100 };
  expect([horizontalSwipeDirection(start, end), verticalSwipeDirection(start, end)]).toEqual([horizontal, vertical]);
});
