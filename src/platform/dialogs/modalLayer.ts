import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';

interface Layer {
  panel: HTMLElement | null;
  /**
   * What had the focus before, and what that stands in. Where a dialog took the place of another, also what had it
   * before that one.
   */
  openers: readonly Element[];
}

/** Open modal layers, the topmost last: the keys belong to that one. */
const layers: Layer[] = [];

/** Where a dialog leads to another screen, the focus has nothing to return to. */
export function forgetOpeners(): void {
  for (const layer of layers) layer.openers = [];
}

/** Dialogs that nobody has asked for, in the order in which they came. The first may show once no other is open. */
const unasked: (() => void)[] = [];

export function useDialogTurn(): boolean {
  const [hasTurn, setHasTurn] = useState(false);
  useEffect(() => {
    const look = () => setHasTurn((had) => had || (unasked[0] === look && !layers.length));
    unasked.push(look);
    look();
    return () => {
      unasked.splice(unasked.indexOf(look), 1);
      unasked[0]?.();
    };
  }, []);
  return hasTurn;
}

/** An element and all that it stands in, up to the screen. */
function placesOf(element: Element | null): Element[] {
  const places: Element[] = [];
  for (let place = element; place && !place.matches('main, body'); place = place.parentElement) places.push(place);
  return places;
}

const isUsable = (element: Element): boolean => element.isConnected && !element.matches(':disabled');

/** The focus goes to nobody when its control is disabled or goes away, as a pressed button often does before its work ends in a message. */
let lastFocus: readonly Element[] = [];

export function rememberFocus(): () => void {
  const listening = new AbortController();
  document.addEventListener(
    'focusin',
    ({ target }) => {
      lastFocus = placesOf(target instanceof Element ? target : null);
    },
    listening,
  );
  return () => listening.abort();
}

function openersNow(): Layer['openers'] {
  const focused = document.activeElement;
  if (focused !== document.body)
    return [...placesOf(focused), ...(layers.find(({ panel }) => panel?.contains(focused))?.openers ?? [])];
  // Whoever left a text field doesn't want its keyboard on the screen again.
  return lastFocus[0]?.matches('input, textarea, [contenteditable]') ? lastFocus.slice(1) : lastFocus;
}

const FOCUSABLE =
  ':is(a[href], button, input, select, textarea, summary, [tabindex], [contenteditable="true"]):not(:disabled)';

const nameOf = (control: Element) => control.getAttribute('aria-label') ?? control.textContent;

/** Another layout draws the same controls anew. */
const twinOf = (gone: Element | undefined, place: Element): HTMLElement | undefined =>
  gone?.isConnected === false && gone.matches('button')
    ? [...place.querySelectorAll('button')].find((button) => isUsable(button) && nameOf(button) === nameOf(gone))
    : undefined;

let focusedPlace: Element | null = null;

/** True while no control has the focus. */
export const isFocusFree = (): boolean =>
  document.activeElement === document.body || document.activeElement === focusedPlace;

/** Leads the next Tab to where the user is, as to a new screen. */
export function focusPlace(place: HTMLElement): void {
  focusedPlace = place;
  place.tabIndex = -1;
  place.dataset.focusPlace = '';
  const leave = () => {
    place.removeAttribute('tabindex');
    delete place.dataset.focusPlace;
  };
  place.addEventListener('blur', leave, { once: true });
  place.focus({ preventScroll: true });
}

function returnFocus(openers: Layer['openers']): void {
  // Its button may be gone, as that of a step that is done: then the layer below goes on, not the page behind it.
  const below = layers.at(-1)?.panel;
  const isInFront = (element: Element) => !below || (below.contains(element) && element.matches(FOCUSABLE));
  const found = openers.find((element) => isUsable(element) && isInFront(element)) ?? below;
  const place = found && (twinOf(openers[0], found) ?? found);
  if (!(place instanceof HTMLElement)) return;
  place.focus({ preventScroll: true });
  if (place.matches(FOCUSABLE)) return;
  // The control is gone. Unless the screen knows a better place, the focus stays near where it was.
  requestAnimationFrame(() => {
    if (document.activeElement === document.body) focusPlace(place);
  });
}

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
    const layer: Layer = { panel: shown, openers };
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
      returnFocus(layer.openers);
      // Another may be taking its place.
      setTimeout(() => unasked[0]?.());
    };
  }, [openers]);

  return panel;
}
