import { getAdaptiveLayout, usesAdaptiveAppLayout } from './deviceLayout';
import { onMediaChange } from './mediaQuery';
import { getAppRuntime } from './runtime';

const COARSE_POINTER = '(any-pointer: coarse)';
const FINE_POINTER = '(any-pointer: fine)';
const HOVER = '(any-hover: hover)';
const STANDALONE = '(display-mode: standalone)';
const VISIBLE_HEIGHT = '--app-visual-viewport-height';

const matches = (query: string) => matchMedia(query).matches;

function pointerKind(): string {
  const touch = navigator.maxTouchPoints > 0 || matches(COARSE_POINTER);
  const fine = matches(FINE_POINTER) || matches(HOVER);
  if (touch) return fine ? 'hybrid' : 'touch';
  return fine ? 'fine' : 'none';
}

/** The part above an on-screen keyboard. A zoomed view says nothing about the layout, so the window counts then. */
export function visibleHeight(): number {
  const viewport = window.visualViewport;
  return viewport?.scale === 1 ? viewport.height : innerHeight;
}

/** Keeps what the style sheets ask about the window and its input on the root element, until the returned function is called. */
export function observeAppEnvironment(): () => void {
  if (!globalThis.window) return () => {};
  const root = document.documentElement;
  const runtime = getAppRuntime();
  const environment = (): Record<string, string | null> => ({
    'data-app-runtime': runtime,
    'data-app-layout': getAdaptiveLayout(innerWidth),
    'data-app-adaptive-shell': usesAdaptiveAppLayout() ? '' : null,
    'data-app-orientation': innerWidth > innerHeight ? 'landscape' : 'portrait',
    'data-app-pointer': pointerKind(),
    'data-app-display-mode': matches(STANDALONE) ? 'standalone' : 'browser',
  });
  const update = () => {
    for (const [name, value] of Object.entries(environment())) {
      if (value === null) root.removeAttribute(name);
      else root.setAttribute(name, value);
    }
    root.style.setProperty(VISIBLE_HEIGHT, `${visibleHeight()}px`);
  };
  update();

  const sources: [EventTarget | null | undefined, string][] = [
    [window, 'resize'],
    [window, 'orientationchange'],
    [screen.orientation, 'change'],
    [window.visualViewport, 'resize'],
  ];
  for (const [target, event] of sources) target?.addEventListener(event, update);
  const stops = [COARSE_POINTER, FINE_POINTER, HOVER, STANDALONE].map((query) => onMediaChange(query, update));
  return () => {
    for (const [target, event] of sources) target?.removeEventListener(event, update);
    for (const stop of stops) stop();
    for (const name of Object.keys(environment())) root.removeAttribute(name);
    root.style.removeProperty(VISIBLE_HEIGHT);
  };
}
