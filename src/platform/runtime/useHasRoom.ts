import { type RefObject, useEffect, useState } from 'react';
import { useMinWidthMedia } from './mediaQuery';

/**
 * Whether an element is as wide as that many rem, which grow with the user's size of text; never on a phone. Without
 * the room a side column folds, so that the work beside it doesn't shrink. With another `key` it is another element.
 */
export function useHasRoom(element: RefObject<HTMLElement | null>, rem: number, key = ''): boolean {
  const isWide = useMinWidthMedia(600);
  const [hasRoom, setHasRoom] = useState(true);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key tells that the element was replaced.
  useEffect(() => {
    if (!element.current) return;
    const observer = new ResizeObserver((entries) => {
      const width = entries.at(-1)?.contentRect.width;
      // Without a width it stands behind another screen, and comes back as it was.
      const fontSize = Number.parseFloat(getComputedStyle(document.documentElement).fontSize);
      if (width) setHasRoom(width >= rem * fontSize);
    });
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [element, rem, key]);
  return isWide && hasRoom;
}
