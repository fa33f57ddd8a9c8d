/** How far a page is zoomed, and where its corner lies in pixels. */
export interface PageZoom {
  scale: number;
  x: number;
  y: number;
}
export const WHOLE_PAGE: PageZoom = { scale: 1, x: 0, y: 0 };

/** Fingers never rest exactly where they began. */
export const isZoomed = ({ scale }: PageZoom): boolean => scale > 1.02;

const MOST_ZOOM = 4;
const SWIPE_PX = 40;

/** A finger, measured from the corner of the unzoomed page. */
export interface Finger {
  x: number;
  y: number;
}

export type PageGesture =
  | { kind: 'pinch'; distance: number; middle: Finger; zoom: PageZoom }
  | { kind: 'pan'; finger: Finger; zoom: PageZoom }
  | { kind: 'swipe'; finger: Finger };

const middleOf = (a: Finger, b: Finger): Finger => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });
const distanceOf = (a: Finger, b: Finger) => Math.max(1, Math.hypot(a.x - b.x, a.y - b.y));

/** Two fingers zoom, one moves a zoomed page or turns a whole one. */
export function startGesture([first, second]: readonly Finger[], zoom: PageZoom): PageGesture | null {
  if (!first) return null;
  if (second) return { kind: 'pinch', distance: distanceOf(first, second), middle: middleOf(first, second), zoom };
  return isZoomed(zoom) ? { kind: 'pan', finger: first, zoom } : { kind: 'swipe', finger: first };
}

/** The zoom while fingers move; null when the move belongs to the browser. */
export function moveGesture(gesture: PageGesture | null, [first, second]: readonly Finger[]): PageZoom | null {
  if (!first) return null;
  if (gesture?.kind === 'pan' && !second) {
    const { zoom, finger } = gesture;
    return { ...zoom, x: zoom.x + first.x - finger.x, y: zoom.y + first.y - finger.y };
  }
  if (gesture?.kind !== 'pinch' || !second) return null;
  const { zoom: before, distance, middle: from } = gesture;
  const scale = Math.min(MOST_ZOOM, Math.max(1, (before.scale * distanceOf(first, second)) / distance));
  if (!isZoomed({ ...before, scale })) return { ...WHOLE_PAGE, scale };
  // What lay between the fingers stays between them.
  const to = middleOf(first, second);
  const moved = (axis: 'x' | 'y') => to[axis] - ((from[axis] - before[axis]) / before.scale) * scale;
  return { scale, x: moved('x'), y: moved('y') };
}

/** Which way a swipe turns the page when its finger leaves the screen; 0 when it doesn't. */
export function swipedPages(gesture: PageGesture | null, lifted: Finger): -1 | 0 | 1 {
  if (gesture?.kind !== 'swipe') return 0;
  const dx = lifted.x - gesture.finger.x;
  const dy = lifted.y - gesture.finger.y;
  if (Math.abs(dx) < SWIPE_PX || Math.abs(dx) < Math.abs(dy)) return 0;
  return dx < 0 ? 1 : -1;
}
