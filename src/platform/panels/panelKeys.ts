import type { KeyboardEvent } from 'react';

const STEP_PX = 24;
const DIRECTIONS: Readonly<Record<string, readonly [x: number, y: number]>> = {
  ArrowLeft: [-STEP_PX, 0],
  ArrowRight: [STEP_PX, 0],
  ArrowUp: [0, -STEP_PX],
  ArrowDown: [0, STEP_PX],
};

/** How far an arrow key moves the handle that it was pressed on; null for any other key. */
export function arrowTravel(event: KeyboardEvent): { x: number; y: number } | null {
  const direction = event.target === event.currentTarget && DIRECTIONS[event.key];
  if (!direction) return null;
  event.preventDefault();
  const [x, y] = direction;
  return { x, y };
}
