import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';

interface Layer {
  panel: HTMLElement | null;
  /** What had the focus before. Where a dialog took the place of another, also what had it before that one. */
  openers: readonly (Element | null)[];
}

/** Open modal layers, the topmost last: the keys belong to that one. */
const layers: Layer[] = [];

function openersNow(): Layer['openers'] {
  const focused = document.activeElement;
  return [focused, ...(layers.find(({ panel }) => panel?.contains(focused))?.openers ?? [])];
}

const FOCUSABLE =
  ':is(a[href], button, input, select, textarea, summary, [tabindex], [contenteditable="true"]):not(:disabled)';

/** Keeps Tab inside: after the last control comes the first again. */
function wrapFocus(panel: HTMLElement, event: KeyboardEvent): void {
  const controls = [...panel.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
    (control) => control.tabIndex >= 0 && (control.checkVisibility?.() ?? true),
  );
  const [first = panel] = controls;
  const last = controls.at(-1) ?? panel;
  const focused = document.activeElement;
  const leaves =
    focused === document.body || (event.shiftKey ? focused === first || focused === panel : focused === last);
  if (!leaves) return;
  event.preventDefault();
  (event.shiftKey ? last : first).focus();
}

/**
 * Makes a panel modal while it is shown: the focus goes to the element marked `data-autofocus` or to the panel, stays
 * inside, and returns to where it was. Escape closes the topmost layer only.
 */
export function useModalLayer<Panel extends HTMLElement>(onClose: () => void): RefObject<Panel | null> {
  const panel = useRef<Panel>(null);
  const [openers] = useState(openersNow);

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    // Escape while a syllable is being composed belongs to the keyboard, not to the dialog.
    if (event.defaultPrevented || event.isComposing || !panel.current) return;
    if (event.key === 'Tab') wrapFocus(panel.current, event);
    if (event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation();
    onClose();
  });

  // A dialog that no press has opened is seen before its effects run, and would miss the keys of that moment. They run
  // at once when the next drawing follows at once.
  const [, drawAgain] = useState(false);
  useLayoutEffect(() => drawAgain(true), []);

  useEffect(() => {
    const shown = panel.current;
    const layer = { panel: shown, openers };
    layers.push(layer);
    if (!shown?.contains(document.activeElement)) {
      (shown?.querySelector<HTMLElement>('[data-autofocus]') ?? shown)?.focus();
    }
    const listener = (event: KeyboardEvent) => {
      // One that has just closed no longer counts.
      if (layers.findLast((each) => each.panel?.isConnected) === layer) onKeyDown(event);
    };
    // On the body: after the controls inside the panel, before the windows below that listen on the document.
    document.body.addEventListener('keydown', listener);
    return () => {
      document.body.removeEventListener('keydown', listener);
      layers.splice(layers.indexOf(layer), 1);
      // Its button may be gone, as that of a step that is done: then the layer below goes on, not the page behind it.
      const below = layers.at(-1)?.panel;
      const opener =
        openers.find(
          (element) => element?.isConnected && element !== document.body && (!below || below.contains(element)),
        ) ?? below;
      if (opener instanceof HTMLElement) opener.focus({ preventScroll: true });
    };
  }, [openers]);

  return panel;
}
