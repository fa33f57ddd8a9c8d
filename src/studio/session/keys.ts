/*
 * Turns a key press into a command on the open deck. The event becomes a name such as
 * "Ctrl+Shift+Z", and the name picks a binding from a table. The tab, the focus, text fields and
 * open dialogs then decide whether it may run, and its result decides whether the browser gets the
 * key as well.
 */
import { launchShow, takeStep } from './deckCommands';
import { arrangeElement, editTextInPlace, pickElement, stepElement, toggleBold } from './elementCommands';
import { moveSelection, removeSelectedSlides, selectAllSlides } from './slideCommands';
import { type OpenDeck, shownDeck, studio } from './studioState';

interface Binding {
  /** "stage": only while the stage has the focus. */
  where?: 'refine' | 'stage';
  /** False leaves the key to the browser. */
  run(open: OpenDeck): unknown;
}

function clearSelection(open: OpenDeck): false {
  // Takes two presses: the first lets go of the element, the next one clears the marked slides.
  if (open.getState().elementKey) pickElement(open, null);
  else open.setState({ multi: [], multiAnchor: null, selecting: false });
  return false;
}

const BINDINGS: Record<string, Binding> = {
  'Ctrl+Z': { run: (open) => takeStep(open, 'undo') },
  'Ctrl+Y': { run: (open) => takeStep(open, 'redo') },
  'Ctrl+Shift+Z': { run: (open) => takeStep(open, 'redo') },
  F5: { run: (open) => launchShow(open, 'slideshow') },
  'Shift+F5': { run: (open) => launchShow(open, 'slideshow', true) },
  'Ctrl+B': { where: 'refine', run: toggleBold },
  'Ctrl+A': { where: 'refine', run: selectAllSlides },
  'Ctrl+]': { where: 'refine', run: (open) => arrangeElement(open, 'forward') },
  'Ctrl+[': { where: 'refine', run: (open) => arrangeElement(open, 'backward') },
  'Ctrl+Shift+]': { where: 'refine', run: (open) => arrangeElement(open, 'front') },
  'Ctrl+Shift+[': { where: 'refine', run: (open) => arrangeElement(open, 'back') },
  F2: { where: 'refine', run: (open) => editTextInPlace(open) },
  PageUp: { where: 'refine', run: (open) => moveSelection(open, -1) },
  PageDown: { where: 'refine', run: (open) => moveSelection(open, 1) },
  Delete: { where: 'refine', run: removeSelectedSlides },
  Escape: { where: 'refine', run: clearSelection },
  Enter: { where: 'stage', run: (open) => editTextInPlace(open) },
  Tab: { where: 'stage', run: (open) => stepElement(open, 1) },
  'Shift+Tab': { where: 'stage', run: (open) => stepElement(open, -1) },
};

/** With Korean input on, Z gives "ㅋ": then the key's place counts. */
function nameOf({ key, code, ctrlKey, metaKey, shiftKey }: KeyboardEvent): string {
  // Brackets go by place too: on a US keyboard Shift turns "[" into "{", which would miss
  // "Ctrl+Shift+[".
  const byPlace = { BracketLeft: '[', BracketRight: ']' }[code] ?? /^Key([A-Z])$/.exec(code)?.[1];
  // A Latin letter goes by `key`, so other keyboard layouts keep their own letters, and "z" and
  // "Z" are one name.
  const name = /^[a-z]$/i.test(key) ? key.toUpperCase() : (byPlace ?? key);
  return `${ctrlKey || metaKey ? 'Ctrl+' : ''}${shiftKey ? 'Shift+' : ''}${name}`;
}

const TEXT_FIELD =
  'textarea, [contenteditable=""], [contenteditable="true"], input:not([type="checkbox"], [type="radio"], [type="range"], [type="color"])';

/** For the window, while the studio is in front. */
export function handleStudioKey(event: KeyboardEvent): void {
  const [open, { tab }] = [shownDeck(), studio()];
  const name = nameOf(event);
  const binding = BINDINGS[name];
  if (!binding || event.defaultPrevented || event.altKey) return;
  const isF5 = name.endsWith('F5');
  // Left to the browser, F5 would load the app anew, also while a deck is still being opened.
  if (isF5) event.preventDefault();
  if (!open) return;
  const isCovered = open.getState().show || document.querySelector('[aria-modal="true"]');
  const target = event.target instanceof Element ? event.target : document.body;
  if (!isF5 && target.closest(TEXT_FIELD)) return;
  // Sliders pass the check for text fields, but the Page keys belong to them.
  if (name.startsWith('Page') && target.closest('select, input')) return;
  if (isCovered || (binding.where && tab !== 'refine')) return;
  if (binding.where === 'stage' && !target.matches('[data-testid="ppt-stage"]')) return;
  // Just a strict false hands the key on. `toggleBold` returns nothing, so Ctrl+B is still kept
  // from the browser, while `stepElement` returns false after the last element and Tab moves the
  // focus.
  if (binding.run(open) !== false) event.preventDefault();
}
