import { type DragEvent, type KeyboardEvent, type MouseEvent, type PointerEvent, useEffect, useRef } from 'react';
import { lastOfMonth, shiftDay, shiftMonth, weekdayOf } from '../days';
import { type GesturePoint, LONG_PRESS_MS, withinTapSlop } from '../panels';
import { useMediaQuery } from '../runtime';

export const DOUBLE_TAP_MS = 350;
export const DRAG_TYPE = 'application/x-halvenmoor-sermon';

/** With a finger one scrolls, and on a phone a day is too small to aim at. */
export const useCanDrag = (): boolean => useMediaQuery('(hover: hover) and (pointer: fine) and (min-width: 600px)');

/** For what is dragged to a day of the grid, which then hears this key. A sermon is copied there. */
export function dragToDay(
  { dataTransfer }: DragEvent,
  key: string,
  title: string,
  effect: 'copy' | 'move' = 'copy',
): void {
  dataTransfer.setData(DRAG_TYPE, key);
  dataTransfer.setData('text/plain', title);
  dataTransfer.effectAllowed = effect;
}

const pointOf = (event: PointerEvent): GesturePoint => ({ x: event.clientX, y: event.clientY, t: event.timeStamp });

/** Where a key leads from a day of the grid; undefined for any other key. */
export function dayAfterKey(day: string, key: string): string | undefined {
  const months = { PageUp: -1, PageDown: 1 }[key];
  if (months) {
    const first = shiftMonth(day, months);
    const last = lastOfMonth(first);
    return day.slice(8) > last.slice(8) ? last : first.slice(0, 8) + day.slice(8);
  }
  const days = {
    ArrowLeft: -1,
    ArrowRight: 1,
    ArrowUp: -7,
    ArrowDown: 7,
    Home: -weekdayOf(day),
    End: 6 - weekdayOf(day),
  }[key];
  return days === undefined ? undefined : shiftDay(day, days);
}

/** Lifting the finger clicks too, on whatever has opened beneath it. */
function ignoreLift(): void {
  const lift = new AbortController();
  const options = { capture: true, signal: lift.signal };
  const swallow = (event: Event) => {
    event.preventDefault();
    event.stopPropagation();
    lift.abort();
  };
  document.addEventListener('click', swallow, options);
  for (const next of ['pointerdown', 'keydown']) document.addEventListener(next, () => lift.abort(), options);
}

interface Gesture {
  start?: GesturePoint;
  timer?: ReturnType<typeof setTimeout>;
  wasLongPress?: boolean;
  wasSecondTap?: boolean;
  lastTap?: { day: string; point: GesturePoint };
}

export interface DayActions {
  onSelect(day: string): void;
  /** An arrow key went on to this day, which may lie outside what is shown. */
  onMove(day: string): void;
  /** Long press, double tap, right click and their keys. */
  onAdd?(day: string): void;
}

/** The ways of choosing a day, of going on to another, and of saying "add something on it". */
export function useDayGestures({ onSelect, onAdd, onMove }: DayActions) {
  const gesture = useRef<Gesture>({}).current;
  const cancelPress = () => clearTimeout(gesture.timer);
  useEffect(() => () => clearTimeout(gesture.timer), [gesture]);

  const adding = (day: string, add: (day: string) => void) => ({
    // Its help would open over what the same key has opened.
    'data-no-button-help': '',
    onPointerDown(event: PointerEvent) {
      cancelPress();
      gesture.wasLongPress = false;
      gesture.wasSecondTap = false;
      gesture.start = pointOf(event);
      if (event.pointerType === 'mouse' || event.button !== 0) return;
      gesture.timer = setTimeout(() => {
        gesture.wasLongPress = true;
        gesture.lastTap = undefined;
        add(day);
        ignoreLift();
      }, LONG_PRESS_MS);
    },
    onPointerMove(event: PointerEvent) {
      if (gesture.start && !withinTapSlop(gesture.start, pointOf(event))) cancelPress();
    },
    onPointerCancel: cancelPress,
    onPointerUp(event: PointerEvent) {
      cancelPress();
      if (gesture.wasLongPress || event.button !== 0) return;
      const [point, first] = [pointOf(event), gesture.lastTap];
      // The first tap may have turned the month, so that another day lies under the second.
      const isSecond =
        first && point.t - first.point.t <= DOUBLE_TAP_MS && (first.day === day || withinTapSlop(first.point, point));
      gesture.wasSecondTap = Boolean(isSecond);
      gesture.lastTap = isSecond ? undefined : { day, point };
      if (isSecond) add(first.day);
    },
    onContextMenu(event: MouseEvent) {
      event.preventDefault();
      if (!gesture.wasLongPress) add(day);
    },
  });

  return (day: string) => ({
    ...(onAdd && adding(day, onAdd)),
    onClick() {
      if (!gesture.wasSecondTap) onSelect(day);
      gesture.wasSecondTap = false;
    },
    onKeyDown(event: KeyboardEvent) {
      const next = dayAfterKey(day, event.key);
      if (next && !event.altKey && !event.ctrlKey && !event.metaKey) {
        event.preventDefault();
        return onMove(next);
      }
      if (!onAdd) return;
      if (event.key !== 'ContextMenu' && !(event.shiftKey && (event.key === 'Enter' || event.key === 'F10'))) return;
      event.preventDefault();
      onAdd(day);
    },
  });
}
