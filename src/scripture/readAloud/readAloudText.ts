import { wait } from '../../platform';
import type { SpeechLanguageSlot } from '../catalog/languageNames';
import {
  chooseReadAloudText,
  chooseReadAloudTextForExport,
  isPageMachineTranslated,
  looksLatin,
  looksNonLatin,
  normalizeReadableLines,
} from '../passages/shownText';
import { findReadAloudElement, readAloudContentOf, readAloudDomText } from './readAloudMarkup';
import { suggestSpeechLanguage } from './textLanguage';

export interface ReadAloudRequest {
  text: string;
  playbackKey?: string | null;
  /** The language that the source declares. */
  metadataLanguageCode?: string | null;
  fallbackLang?: SpeechLanguageSlot;
}

/** What to speak, and in which language: the text on screen when it is a translation. */
export function resolveReadAloudText(request: ReadAloudRequest): { text: string; lang: SpeechLanguageSlot } {
  const { text: given, playbackKey, metadataLanguageCode: declared, fallbackLang = 'ko' } = request;
  const text = chooseReadAloudText(given, readAloudDomText(playbackKey));
  if (!text) return { text, lang: fallbackLang };
  // The declared language is that of the given text; it says nothing of a translation or of a mixed text.
  const isOwnText = text === normalizeReadableLines(given) && !(declared && looksLatin(text) && looksNonLatin(text));
  return { text, lang: suggestSpeechLanguage(text, isOwnText ? declared : null) };
}

/** A hidden window gets no animation frames, so a timer stands in. */
const nextFrame = (): Promise<void> =>
  new Promise((resolve) => {
    requestAnimationFrame(() => resolve());
    setTimeout(resolve, 100);
  });

/** The outermost element that scrolls, from the text up to its body. */
function scrollContainerOf(body: HTMLElement): HTMLElement {
  let container = body;
  for (let element: HTMLElement | null = readAloudContentOf(body); element; element = element.parentElement) {
    if (element.scrollHeight > element.clientHeight + 2) container = element;
    if (element === body) break;
  }
  return container;
}

/** Browsers translate what comes into view: this brings every part of the body there once. */
async function scrollThrough(container: HTMLElement): Promise<void> {
  const start = container.scrollTop;
  const step = Math.max(96, Math.floor(0.75 * container.clientHeight));
  for (let top = 0; top < container.scrollHeight; top += step) {
    container.scrollTop = top;
    await nextFrame();
    await wait(60);
  }
  container.scrollTop = container.scrollHeight;
  await wait(150);
  container.scrollTop = start;
  await nextFrame();
}

/** Resolves when the text on screen has stopped changing, so that all of a page translation is read or saved. */
export async function prepareReadAloudText(
  playbackKey: string | null | undefined,
  text: string,
  { maxWaitMs = isPageMachineTranslated() ? 2500 : 1000 }: { maxWaitMs?: number } = {},
): Promise<void> {
  const body = findReadAloudElement(playbackKey);
  if (!body) return;
  await nextFrame();
  await nextFrame();
  if (isPageMachineTranslated()) await scrollThrough(scrollContainerOf(body));
  if (!text.trim()) return;

  const end = performance.now() + maxWaitMs;
  let last = '';
  for (let same = 0; same < 3 && performance.now() < end; ) {
    const shown = chooseReadAloudTextForExport(text, readAloudDomText(playbackKey)).replace(/\s+/g, '');
    same = shown === last ? same + 1 : 0;
    last = shown;
    await nextFrame();
  }
}
