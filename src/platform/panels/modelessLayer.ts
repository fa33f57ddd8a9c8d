import { type RefObject, useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';

/** The open modeless windows, the topmost last. */
let windows: readonly RefObject<HTMLElement | null>[] = [];
const listeners = new Set<() => void>();

function change(next: typeof windows): void {
  windows = next;
  for (const listener of listeners) listener();
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Stacks windows that leave the page usable: a press brings one to the top, and Escape closes the topmost alone. */
export function useModelessLayer(frame: RefObject<HTMLElement | null>, onClose: () => void): number {
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    // Escape while a syllable is being composed belongs to the keyboard. Dialogs and menus hear it first.
    const isOthers = event.defaultPrevented || event.isComposing || windows.at(-1) !== frame;
    if (event.key !== 'Escape' || isOthers) return;
    event.preventDefault();
    onClose();
  });
  const [opener] = useState(() => document.activeElement);
  useEffect(() => {
    const raise = () => {
      if (windows.at(-1) !== frame) change([...windows.filter((other) => other !== frame), frame]);
    };
    raise();
    const shown = frame.current;
    const listening = new AbortController();
    shown?.addEventListener('pointerdown', raise, { capture: true, signal: listening.signal });
    shown?.addEventListener('focusin', raise, listening);
    window.addEventListener('keydown', (event) => onKeyDown(event), listening);
    return () => {
      listening.abort();
      change(windows.filter((other) => other !== frame));
      // The focus went with the window, unless the user was at work on the page.
      if (opener instanceof HTMLElement && document.activeElement === document.body)
        opener.focus({ preventScroll: true });
    };
  }, [frame, opener]);
  return useSyncExternalStore(subscribe, () => windows.indexOf(frame));
}
