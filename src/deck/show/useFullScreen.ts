import { type RefObject, useEffect, useEffectEvent } from 'react';
import { setDesktopFullscreen } from './showBridge';

/** The host's window, or else the stage; a refusal leaves the show in the window. Leaving the browser's full screen is `onLeft`. */
export function useFullScreen(stage: RefObject<HTMLElement | null>, wanted: boolean, onLeft: () => void): void {
  const left = useEffectEvent(onLeft);
  useEffect(() => {
    if (!wanted) return;
    const shown = new AbortController();
    const byHost = setDesktopFullscreen(true);
    void byHost.then(async (isDone) => {
      if (isDone || shown.signal.aborted) return;
      await stage.current?.requestFullscreen?.().catch(() => {});
      if (document.fullscreenElement)
        document.addEventListener('fullscreenchange', () => document.fullscreenElement || left(), {
          signal: shown.signal,
        });
    });
    return () => {
      shown.abort();
      void byHost.then((isDone) => isDone && setDesktopFullscreen(false));
      if (document.fullscreenElement) document.exitFullscreen().catch(() => {});
    };
  }, [stage, wanted]);
}
