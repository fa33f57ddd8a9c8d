import type { Point } from '../../deck';
import { clamp } from '../../deck';
import { isPlainObject, jsonReader, storedValue } from '../../platform';

/** Where the user has put a popover; the next one opens there too. */
export const popupPosition = storedValue<Point | null>({
  key: 'halvenmoor.ppt.popupPos',
  read: jsonReader((value) =>
    isPlainObject(value) && Number.isFinite(value.x) && Number.isFinite(value.y)
      ? { x: Number(value.x), y: Number(value.y) }
      : undefined,
  ),
  write: JSON.stringify,
  fallback: null,
});

/** Keeps it inside the app's frame, and answers where it stands. */
export function placePopupAt(popup: HTMLElement, wanted: Point): Point {
  const frame = document.querySelector('.app-layout-frame')?.getBoundingClientRect();
  const [left, width] = frame?.width ? [frame.left, frame.width] : [0, innerWidth];
  const x = clamp(wanted.x, left, left + Math.max(0, width - popup.offsetWidth));
  const y = clamp(wanted.y, 0, Math.max(0, innerHeight - popup.offsetHeight));
  Object.assign(popup.style, { left: `${x}px`, top: `${y}px` });
  return { x, y };
}
