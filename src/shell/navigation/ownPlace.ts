import { useLayoutEffect, useRef } from 'react';
import { focusPlace, forgetOpeners, isFocusFree } from '../../platform';
import { isLowWindow, showFromStart } from '../frame/room';
import { useNavigation } from './navigation';

/** What led here is gone, as a dialog, or hidden with its screen. A screen may have put the focus into its own field. */
function focusScreen(): void {
  const screen = document.querySelector<HTMLElement>('.app-tab-panel');
  if (screen && (isFocusFree() || document.activeElement?.closest('.hidden'))) focusPlace(screen);
}

/** All screens scroll with the window: each begins at its top and comes back to where it was left. */
export function useOwnPlace(activeView: string): void {
  const places = useRef(new Map<string, number>());
  const last = useRef(activeView);
  useLayoutEffect(
    () =>
      useNavigation.subscribe((now, before) => {
        if (now.activeView === before.activeView) return;
        places.current.set(before.activeView, scrollY);
        forgetOpeners();
      }),
    [],
  );
  useLayoutEffect(() => {
    // With the next picture: asked now, the browser would lay the new screen out at once.
    if (last.current && last.current !== activeView) requestAnimationFrame(focusScreen);
    const [left, place] = [last.current, activeView].map((view) => places.current.get(view) ?? 0);
    last.current = activeView;
    // Only when needed: the browser lays the new screen out at once for it.
    if (place) scrollTo(0, place);
    else if (left || isLowWindow()) showFromStart();
  }, [activeView]);
}
