import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  type Finger,
  isZoomed,
  moveGesture,
  type PageGesture,
  type PageZoom,
  startGesture,
  swipedPages,
  WHOLE_PAGE,
} from './pageGestures';

/** Zooms and turns pages by touch; the page is the last child of the element. */
export function usePageGestures(element: RefObject<HTMLElement | null>, onStep: (delta: 1 | -1) => void) {
  const [zoom, setZoom] = useState<PageZoom>(WHOLE_PAGE);
  const gesture = useRef<PageGesture | null>(null);
  const corner = useRef({ x: 0, y: 0 });

  const fingers = (touches: TouchList): Finger[] =>
    Array.from(touches, ({ clientX, clientY }) => ({ x: clientX - corner.current.x, y: clientY - corner.current.y }));

  const start = useEffectEvent(({ touches }: TouchEvent) => {
    const page = element.current?.lastElementChild?.getBoundingClientRect();
    corner.current = { x: page?.left ?? 0, y: page?.top ?? 0 };
    gesture.current = startGesture(fingers(touches), zoom);
  });
  const move = useEffectEvent((event: TouchEvent) => {
    const next = moveGesture(gesture.current, fingers(event.touches));
    if (!next) return;
    event.preventDefault();
    setZoom(next);
  });
  const end = useEffectEvent(({ touches, changedTouches }: TouchEvent) => {
    if (touches.length > 1) return;
    const ended = gesture.current;
    // A finger that stays after a pinch goes on moving the page; it turns none.
    gesture.current = touches.length && isZoomed(zoom) ? startGesture(fingers(touches), zoom) : null;
    if (ended?.kind === 'pinch' && !isZoomed(zoom)) setZoom(WHOLE_PAGE);
    const [lifted] = fingers(changedTouches);
    const pages = lifted ? swipedPages(ended, lifted) : 0;
    if (pages) onStep(pages);
  });

  useEffect(() => {
    const target = element.current;
    if (!target) return;
    const listening = new AbortController();
    const { signal } = listening;
    // React's own touch handlers can't keep the browser from scrolling.
    target.addEventListener('touchstart', (event) => start(event), { signal, passive: true });
    target.addEventListener('touchmove', (event) => move(event), { signal, passive: false });
    target.addEventListener('touchend', (event) => end(event), { signal });
    target.addEventListener('touchcancel', (event) => end(event), { signal });
    return () => listening.abort();
  }, [element]);

  return { zoom, showWholePage: () => setZoom(WHOLE_PAGE) };
}
