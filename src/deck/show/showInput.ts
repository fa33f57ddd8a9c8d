import { type MouseEvent, type TouchEvent, useEffect, useEffectEvent, useRef } from 'react';
import type { ShowAction } from './reduceShow';

const KEYS = {
  next: ['ArrowRight', 'ArrowDown', ' ', 'Spacebar', 'PageDown', 'n', 'N', 'KeyN'],
  prev: ['ArrowLeft', 'ArrowUp', 'PageUp', 'Backspace', 'p', 'P', 'KeyP'],
  first: ['Home'],
  last: ['End'],
  enter: ['Enter'],
  escape: ['Escape'],
  black: ['b', 'B', '.', 'KeyB'],
  white: ['w', 'W', ',', 'KeyW'],
};
const CLICK_AFTER_TOUCH_MS = 600;

/** Under a Korean keyboard the key of B says "ㅠ", so letters also count by their `code`. */
export function keyToShowAction(key: string, code = ''): ShowAction | undefined {
  if (/^\d$/.test(key)) return { type: 'digit', digit: key };
  const typeOf = (name: string) =>
    (Object.keys(KEYS) as (keyof typeof KEYS)[]).find((type) => KEYS[type].includes(name));
  const type = typeOf(key) ?? (code.startsWith('Key') ? typeOf(code) : undefined);
  return type && { type };
}

export function classifyTouchGesture({
  dx,
  dy,
  ms,
  fingers,
}: Record<'dx' | 'dy' | 'ms' | 'fingers', number>): 'next' | 'prev' | 'tap' | 'none' {
  const [across, down] = [Math.abs(dx), Math.abs(dy)];
  if (across >= 48 && across > 1.3 * down) return dx < 0 ? 'next' : 'prev';
  if (across >= 12 || down >= 12 || ms >= 500) return 'none';
  return fingers > 1 ? 'prev' : 'tap';
}

const isReload = ({ key, code, ctrlKey, metaKey }: KeyboardEvent) =>
  key === 'F5' || ((ctrlKey || metaKey) && (code === 'KeyR' || key.toLowerCase() === 'r'));

const pressesControl = ({ target, key }: KeyboardEvent) =>
  target instanceof Element &&
  (/^(Enter| )$/.test(key) ? target.matches('button, select') : key.startsWith('Arrow') && target.matches('select'));

/**
 * Hears every key before the app does. F5, which the start button of many remote controls sends, would reload the page,
 * as Ctrl+R does.
 * A control that Tab has led to keeps its own keys; after a press of the mouse a remote control still turns the slides.
 */
export function useShowKeys(onAction: (action: ShowAction) => void): void {
  const isTabbing = useRef(false);
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'Tab') isTabbing.current = true;
    if (isTabbing.current && pressesControl(event)) return;
    const action = event.ctrlKey || event.metaKey || event.altKey ? undefined : keyToShowAction(event.key, event.code);
    if (!action && !isReload(event)) return;
    event.preventDefault();
    event.stopPropagation();
    // A key that is held down would race through the slides.
    if (action && !(event.repeat && (action.type === 'next' || action.type === 'enter'))) onAction(action);
  });
  useEffect(() => {
    const listening = new AbortController();
    const first = { capture: true, signal: listening.signal };
    addEventListener('keydown', (event) => onKeyDown(event), first);
    addEventListener('pointerdown', () => (isTabbing.current = false), first);
    return () => listening.abort();
  }, []);
}

const isOnControls = ({ target }: MouseEvent | TouchEvent) =>
  target instanceof Element && !!target.closest('[data-show-ui]');

/** The stage's handlers for mouse and touch. */
export function useShowPointer(dispatch: (action: ShowAction) => void) {
  const touch = useRef<{ x: number; y: number; at: number; fingers: number }>(null);
  const touchEndedAt = useRef(-Infinity);
  return {
    onClick(event: MouseEvent) {
      if (!isOnControls(event) && event.timeStamp - touchEndedAt.current >= CLICK_AFTER_TOUCH_MS)
        dispatch({ type: 'next' });
    },
    onContextMenu(event: MouseEvent) {
      event.preventDefault();
      dispatch({ type: 'prev' });
    },
    onTouchStart({ touches, timeStamp }: TouchEvent) {
      touch.current ??= { x: touches[0]!.clientX, y: touches[0]!.clientY, at: timeStamp, fingers: 0 };
      touch.current.fingers = Math.max(touch.current.fingers, touches.length);
    },
    onTouchCancel() {
      touch.current = null;
    },
    onTouchEnd(event: TouchEvent) {
      const [start, lifted] = [touch.current, event.changedTouches[0]];
      if (event.touches.length || !start || !lifted) return;
      touch.current = null;
      touchEndedAt.current = event.timeStamp;
      // With two fingers, the one that lifts last need not be the one that came first.
      const [dx, dy] = start.fingers > 1 ? [0, 0] : [lifted.clientX - start.x, lifted.clientY - start.y];
      const gesture = classifyTouchGesture({ dx, dy, ms: event.timeStamp - start.at, fingers: start.fingers });
      if (gesture !== 'none' && !isOnControls(event)) dispatch({ type: gesture === 'prev' ? 'prev' : 'next' });
    },
  };
}
