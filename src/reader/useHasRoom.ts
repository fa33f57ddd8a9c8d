import { type RefObject, useEffect, useState } from 'react';
import { useMinWidthMedia } from '../platform';

/** Whether an element is as wide as that many rem; never on a phone. */
export function useHasRoom(element: RefObject<HTMLElement | null>, rem: number): boolean {
  const isWide = useMinWidthMedia(600);
  const [hasRoom, setHasRoom] = useState(true);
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
  }, [element, rem]);
  return isWide && hasRoom;
}
