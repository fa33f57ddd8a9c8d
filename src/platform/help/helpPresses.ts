import { getAppLocale } from '../language/appLocale';
import { findHelpTarget, helpEntryForElement } from './controlHelp';
import type { HelpEntry } from './generatedHelp';

const BUTTON_HELP_LONG_PRESS_MS = 1500;
const BUTTON_HELP_MOVE_TOLERANCE = 12;
/** Lifting the finger also clicks; that click doesn't count for this long. */
const SWALLOW_MS = 500;

/**
 * Shows what a control is for when the user holds it, or presses the menu key on it.
 * Works for every control of the page until the returned function is called.
 */
export function watchHelpPresses(show: (entry: HelpEntry) => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let start = { x: 0, y: 0 };
  let swallowUntil = 0;

  const helpTarget = ({ target }: Event) => (target instanceof Element ? findHelpTarget(target) : null);
  const cancel = () => clearTimeout(timer);
  const explain = (control: Element) => {
    const entry = helpEntryForElement(control, getAppLocale());
    if (entry) show(entry);
    return entry !== null;
  };

  const listening = new AbortController();
  const on = <Name extends keyof DocumentEventMap>(name: Name, listener: (event: DocumentEventMap[Name]) => void) =>
    document.addEventListener(name, listener, { capture: true, signal: listening.signal });

  on('pointerdown', (event) => {
    const control = helpTarget(event);
    // Whoever holds a thing that can be dragged is about to drag it.
    const mayDrag = event.pointerType === 'mouse' && control?.closest('[draggable=true]');
    if (!control || mayDrag) return;
    cancel();
    start = { x: event.clientX, y: event.clientY };
    timer = setTimeout(() => {
      // Holding a day of the calendar has opened a dialog over it by now.
      const top = document.elementFromPoint(start.x, start.y);
      if ((top && findHelpTarget(top) !== control) || !explain(control)) return;
      swallowUntil = performance.now() + SWALLOW_MS;
      navigator.vibrate?.(16);
    }, BUTTON_HELP_LONG_PRESS_MS);
  });
  on('pointermove', ({ clientX, clientY }) => {
    if (Math.hypot(clientX - start.x, clientY - start.y) > BUTTON_HELP_MOVE_TOLERANCE) cancel();
  });
  on('pointerup', cancel);
  on('pointercancel', cancel);
  on('click', (event) => {
    if (performance.now() >= swallowUntil) return;
    swallowUntil = 0;
    event.preventDefault();
    event.stopPropagation();
  });
  // The system's menu would open over the help.
  on('contextmenu', (event) => helpTarget(event) && event.preventDefault());
  on('keydown', (event) => {
    const asksForMenu = event.key === 'ContextMenu' || (event.key === 'F10' && event.shiftKey);
    const control = asksForMenu && helpTarget(event);
    if (control && explain(control)) event.preventDefault();
  });
  return () => {
    cancel();
    listening.abort();
  };
}
