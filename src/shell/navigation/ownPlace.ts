import { useLayoutEffect, useRef } from 'react';
import { isLowWindow, showFromStart } from '../frame/room';
import { useNavigation } from './navigation';

/** All screens scroll with the window: each begins at its top and comes back to where it was left. */
export function useOwnPlace(activeView: string): void {
  const places = useRef(new Map<string, number>());
  const last = useRef(activeView);
  useLayoutEffect(
    () =>
      useNavigation.subscribe((now, before) => {
        if (now.activeView !== before.activeView) places.current.set(before.activeView, scrollY);
      }),
    [],
  );
  useLayoutEffect(() => {
    const [left, place] = [last.current, activeView].map((view) => places.current.get(view) ?? 0);
    last.current = activeView;
    // Only when needed: the browser lays the new screen out at once for it.
    if (place) scrollTo(0, place);
    else if (left || isLowWindow()) showFromStart();
  }, [activeView]);
}
