import { jsonReader, storedValue } from '../settings/storedValue';
import { isPlainObject } from '../values';

/** The top left corner of a floating panel in the window. */
export interface PanelPosition {
  x: number;
  y: number;
}

export interface PanelSize {
  width: number;
  height: number;
}

/** The least distance between a panel and the window's edge. */
export const FLOATING_WINDOW_MARGIN = 8;

const numberOr = (value: unknown, fallback: number) => (typeof value === 'number' ? value : fallback);

const storedPosition = (key: string) =>
  storedValue<PanelPosition | null>({
    key,
    read: jsonReader((value) =>
      isPlainObject(value) && typeof value.x === 'number' && typeof value.y === 'number'
        ? { x: value.x, y: value.y }
        : undefined,
    ),
    write: JSON.stringify,
    fallback: null,
  });

const storedSize = (key: string, standard: PanelSize) =>
  storedValue<PanelSize>({
    key,
    read: jsonReader((value) =>
      isPlainObject(value)
        ? { width: numberOr(value.width, standard.width), height: numberOr(value.height, standard.height) }
        : undefined,
    ),
    write: JSON.stringify,
    fallback: standard,
  });

/** Panels without a key are not remembered. */
export type PanelKey = string | null | undefined;

export const readStoredPanelPosition = (key: PanelKey): PanelPosition | null =>
  key ? storedPosition(key).get() : null;
export const readStoredPanelSize = (key: PanelKey, standard: PanelSize): PanelSize =>
  key ? storedSize(key, standard).get() : standard;

export function storePanelPosition(key: PanelKey, position: PanelPosition | null): void {
  if (!key) return;
  if (position) storedPosition(key).set(position);
  else storedPosition(key).remove();
}
export function storePanelSize(key: PanelKey, size: PanelSize): void {
  if (key) storedSize(key, size).set(size);
}

const between = (value: number, least: number, most: number) => Math.min(Math.max(value, least), Math.max(least, most));

/** Moves a panel into the window. One that is larger than the window shows its top left corner. */
export function clampPanelPosition(
  { x, y }: PanelPosition,
  { width, height }: PanelSize,
  margin = FLOATING_WINDOW_MARGIN,
): PanelPosition {
  if (width <= 0 || height <= 0) return { x, y };
  return {
    x: between(x, margin, innerWidth - width - margin),
    y: between(y, margin, innerHeight - height - margin),
  };
}
