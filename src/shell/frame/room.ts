import { visibleHeight } from '../../platform';
import { COMPACT_SHELL_WIDTH } from './layout';

/** A phone's keyboard takes more than this; a browser's bars, which come and go, take less. */
const KEYBOARD_HEIGHT = 150;
/** Under this, as on a phone held sideways or at 200 %, bars that stay in place would leave the text less than half. */
const LOW_HEIGHT = 500;

const isTouched = () => matchMedia('(pointer: coarse)').matches;
/** Elsewhere a window gets lower because its user makes it lower. */
const mayShowKeyboard = () => innerWidth < COMPACT_SHELL_WIDTH || isTouched();
const fieldAboveKeyboard = () =>
  mayShowKeyboard() ? document.activeElement?.closest<HTMLElement>('input, textarea, [contenteditable]') : null;

/** What is being typed in; of a long text the paragraph with the cursor. */
function typedText(): Element | null | undefined {
  const field = fieldAboveKeyboard();
  const cursor = field?.isContentEditable ? getSelection()?.focusNode : null;
  return cursor instanceof Element ? cursor : (cursor?.parentElement ?? field);
}

export const isLowWindow = (): boolean => document.documentElement.classList.contains('is-low');

/** How far down the page a screen begins: in a low window at its text (`data-text-start`), or below the bar on top. */
function startOfScreen(): number {
  if (!isLowWindow()) return 0;
  const text = document.querySelector('.app-tab-panel [data-text-start]:not([hidden])');
  if (text) return scrollY + text.getBoundingClientRect().top;
  return document.querySelector<HTMLElement>('.hv-header')?.offsetHeight ?? 0;
}

export function showFromStart(): void {
  scrollTo(0, startOfScreen());
}

/** A line in the middle of the window. Between two lines or columns lies only what holds them. */
function lineInSight(): Element | undefined {
  const places = [0.5, 0.6, 0.4].flatMap((x) =>
    [0.5, 0.55, 0.45].map((y) => [x * innerWidth, y * innerHeight] as const),
  );
  return places
    .flatMap(([x, y]) => document.elementFromPoint(x, y) ?? [])
    .find((element) => element.closest('.app-tab-panel') && element.getBoundingClientRect().height < innerHeight / 2);
}

function stayAtText(read: Element | undefined): void {
  const typed = typedText();
  if (typed) {
    typed.scrollIntoView({ block: 'nearest' });
    return;
  }
  const { top = 0, height = 0 } = read?.getBoundingClientRect() ?? {};
  if (height && (top < 0 || top + height > innerHeight)) read?.scrollIntoView({ block: 'center' });
  scrollTo(0, Math.max(scrollY, startOfScreen()));
}

/**
 * Marks the page while a keyboard covers it (`is-keyboard-open`) and while its window is low (`is-low`): the frame's
 * styles then make room for the text. No event tells of a keyboard; the window gets lower while somebody types.
 */
export function keepRoomForText(): () => void {
  const { classList } = document.documentElement;
  let width = 0;
  /** The window's height without a keyboard. */
  let height = 0;
  /** Where the user stopped scrolling. Another part of the page may scroll in a window of another height. */
  let read: Element | undefined;
  /** Only the browser's bars came or went, which they do while one scrolls. */
  let isOfBars = false;

  const look = () => {
    read = lineInSight();
  };
  function mark() {
    const isOpen = Boolean(fieldAboveKeyboard()) && height - visibleHeight() > KEYBOARD_HEIGHT;
    const isLow = height < LOW_HEIGHT;
    const opens = isOpen && !classList.contains('is-keyboard-open');
    const changesForm = isLow !== isLowWindow();
    classList.toggle('is-keyboard-open', isOpen);
    classList.toggle('is-low', isLow);
    const line = read;
    // The screens take their new form first.
    if (opens || (changesForm && !isOfBars)) requestAnimationFrame(() => stayAtText(line));
  }
  function measure() {
    // A phone that is turned with its keyboard open becomes about as high as it was wide, and as wide as it was high.
    const isTurned = classList.contains('is-keyboard-open') && Math.abs(innerWidth - height) < KEYBOARD_HEIGHT;
    const turned = isTurned ? width : 0;
    const before = height;
    height = Math.max(visibleHeight(), !fieldAboveKeyboard() ? 0 : width === innerWidth ? height : turned);
    isOfBars = isTouched() && width === innerWidth && Math.abs(height - before) < KEYBOARD_HEIGHT;
    width = innerWidth;
    mark();
  }

  let marking: ReturnType<typeof setTimeout> | undefined;
  /** A tap on a button takes the focus from the field; bars that came back during it would get its click. */
  const markAfterTap = () => {
    clearTimeout(marking);
    marking = setTimeout(mark);
  };

  const sizes = [window, window.visualViewport];
  for (const target of sizes) target?.addEventListener('resize', measure);
  for (const event of ['focusin', 'focusout']) document.addEventListener(event, markAfterTap);
  document.addEventListener('scrollend', look, true);
  measure();
  return () => {
    for (const target of sizes) target?.removeEventListener('resize', measure);
    for (const event of ['focusin', 'focusout']) document.removeEventListener(event, markAfterTap);
    clearTimeout(marking);
    document.removeEventListener('scrollend', look, true);
    classList.remove('is-keyboard-open', 'is-low');
  };
}
