import { normalizeReadableLines } from '../passages/shownText';

/** How a readable body is marked on screen: an outer element with its key, an inner one with the text alone. */
export const READ_ALOUD_BODY_ATTR = 'data-read-aloud-body';
export const READ_ALOUD_PLAYBACK_KEY_ATTR = 'data-read-aloud-playback-key';
export const READ_ALOUD_LANG_ATTR = 'data-read-aloud-lang';
export const READ_ALOUD_KIND_ATTR = 'data-read-aloud-kind';
export const READ_ALOUD_SKIP_DRAG_SPEAK_ATTR = 'data-read-aloud-skip-drag-speak';
export const READ_ALOUD_CONTENT_ATTR = 'data-read-aloud-content';

export const MIN_READ_ALOUD_SELECTION_CHARS = 2;
const orNothing = (text: string) => (text.length >= MIN_READ_ALOUD_SELECTION_CHARS ? text : null);

export function findReadAloudElement(playbackKey: string | null | undefined): HTMLElement | null {
  if (!playbackKey || typeof document === 'undefined') return null;
  // Keys hold any text, so they are compared and not put into a selector.
  const bodies = document.querySelectorAll<HTMLElement>(`[${READ_ALOUD_PLAYBACK_KEY_ATTR}]`);
  return [...bodies].find((body) => body.getAttribute(READ_ALOUD_PLAYBACK_KEY_ATTR) === playbackKey) ?? null;
}

export const readAloudContentOf = (body: HTMLElement): HTMLElement =>
  body.querySelector<HTMLElement>(`[${READ_ALOUD_CONTENT_ATTR}]`) ?? body;

const isTextField = (element: Element | null): element is HTMLInputElement | HTMLTextAreaElement =>
  element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement;

function selectedText(body: HTMLElement): string {
  const field = isTextField(body) ? body : document.activeElement;
  if (isTextField(field) && body.contains(field)) {
    return field.value.slice(field.selectionStart ?? 0, field.selectionEnd ?? 0);
  }
  const selection = getSelection();
  if (!selection || selection.isCollapsed || !selection.rangeCount) return '';
  return body.contains(selection.getRangeAt(0).commonAncestorContainer) ? selection.toString() : '';
}

/** What the user has selected in a readable body. */
export function readAloudSelectionText(playbackKey: string | null | undefined): string | null {
  const body = findReadAloudElement(playbackKey);
  return body && orNothing(selectedText(body).replace(/\s+/g, ' ').trim());
}

/** The text of a readable body as it is on screen, perhaps translated by the browser. */
export function readAloudDomText(playbackKey: string | null | undefined): string | null {
  const body = findReadAloudElement(playbackKey);
  if (!body) return null;
  const content = readAloudContentOf(body);
  // biome-ignore lint/performance/useDomNodeTextContent: line breaks are those on screen
  const rendered = normalizeReadableLines(content.innerText);
  const whole = normalizeReadableLines(content.textContent ?? '');
  // What is folded away isn't rendered, yet belongs to the text.
  return orNothing(whole.length > 1.12 * rendered.length ? whole : rendered);
}
