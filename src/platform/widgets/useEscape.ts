import { useEffectEvent, useLayoutEffect } from 'react';

/**
 * Escape closes one thing at a time: dialogs and menus hear it first, then messages, then panels. `close` answers
 * whether it had anything to close.
 */
export function useEscape(layer: 'message' | 'panel', close: () => boolean): void {
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'Escape' && !event.defaultPrevented && !event.isComposing && close()) event.preventDefault();
  });
  // Not a moment after what it closes is seen.
  useLayoutEffect(() => {
    const listeners = new AbortController();
    if (layer === 'message') document.addEventListener('keydown', (event) => onKeyDown(event), listeners);
    else window.addEventListener('keydown', (event) => onKeyDown(event), listeners);
    return () => listeners.abort();
  }, [layer]);
}
