import { useSyncExternalStore } from 'react';

/** Hears changes of a media query until the returned function is called. */
export function onMediaChange(query: string, listener: () => void): () => void {
  const list = matchMedia(query);
  // Older web views know only the first form of the listener.
  if (!list.addEventListener) {
    list.addListener(listener);
    return () => list.removeListener(listener);
  }
  list.addEventListener('change', listener);
  return () => list.removeEventListener('change', listener);
}

/** Follows the width of the window. */
export const useMinWidthMedia = (pixels: number): boolean => useMediaQuery(`(min-width: ${pixels}px)`);

export function useMediaQuery(query: string): boolean {
  return useSyncExternalStore(
    (listener) => onMediaChange(query, listener),
    () => matchMedia(query).matches,
  );
}
