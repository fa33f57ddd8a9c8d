import './tagged.css';
import { type KeyboardEvent, type MouseEvent, memo, type ReactNode, useMemo, useRef } from 'react';
import { type PassageReference, passageSpansChapters } from '../../scripture/references';
import type { TaggedWord } from '../lexicon/originalWord';
import { StrongsWordPopover, type StrongsWordPopoverHandle } from '../popover/StrongsWordPopover';
import { useLookup } from '../useLookup';
import {
  getCachedTaggedChapter,
  getTaggedVersesForPassage,
  type TaggedLanguage,
  versesOfPassage,
} from './taggedBibleService';

const WORD = '[data-strong-word]';
/** Greek capitals with a breathing and an accent. The two marks hang into the blank before the word and would fill it. */
const HANGING_MARKS = /^[\u1F1A-\u1F1D\u1F2A-\u1F2F\u1F3A-\u1F3F\u1F4A-\u1F4D\u1F5B-\u1F5F\u1F6A-\u1F6F]/;

/** What stands before each word of the plain verse, and after the last; blanks where the two texts differ. */
function gapsBetween(words: readonly TaggedWord[], plainText: string): string[] {
  const gaps: string[] = [];
  let at = 0;
  for (const { word } of words) {
    const start = plainText.indexOf(word, at);
    if (start < 0) return words.map((_, index) => (index ? ' ' : ''));
    gaps.push(plainText.slice(at, start));
    at = start + word.length;
  }
  return [...gaps, plainText.slice(at)];
}

/** The words of a verse, with the punctuation of its plain text. Tab stops at a verse; the arrows go from word to word. */
export const TaggedWords = memo(function TaggedWords({
  words,
  plainText = '',
}: {
  words: readonly TaggedWord[];
  plainText?: string;
}) {
  const gaps = gapsBetween(words, plainText);
  const nodes: ReactNode[] = words.flatMap(({ word, strong, morph, gloss, transliteration }, at) => [
    gaps[at],
    // A button's text can't be selected along with its neighbours.
    <span
      key={at}
      role="button"
      tabIndex={at ? -1 : 0}
      title={strong ? (gloss ? `${strong} · ${gloss}` : strong) : word}
      data-strong-word=""
      data-hanging-marks={HANGING_MARKS.test(word) || undefined}
      data-strong={strong}
      data-morph={morph}
      data-gloss={gloss}
      data-transliteration={transliteration}
    >
      {word}
    </span>,
  ]);
  return (
    <span>
      {nodes}
      {gaps[words.length]}
    </span>
  );
});

function wordOf({ textContent, dataset }: HTMLElement): TaggedWord {
  const { strong, morph, gloss, transliteration } = dataset;
  return { word: textContent ?? '', strong, morph, gloss, transliteration };
}

const wordsIn = (text: Element) => [...text.querySelectorAll<HTMLElement>(WORD)];
const wordAt = (target: EventTarget) => (target instanceof Element ? target.closest<HTMLElement>(WORD) : null);

/** One set of handlers for a whole text: Psalm 119 has more than a thousand words. */
function wordHandlers(open: StrongsWordPopoverHandle['openForWords']) {
  const openWord = (word: HTMLElement) => open([wordOf(word)], word.getBoundingClientRect());
  let pressedAt: { x: number; y: number } | null = null;
  let hasSelected = false;
  return {
    onMouseDown({ clientX: x, clientY: y, button, target }: MouseEvent) {
      pressedAt = button === 0 ? { x, y } : null;
      // A press on what can have the focus ends the selection that begins there.
      const word = wordAt(target);
      const tabIndex = word?.getAttribute('tabindex');
      if (!word || !tabIndex) return;
      word.removeAttribute('tabindex');
      setTimeout(() => word.setAttribute('tabindex', tabIndex));
    },
    onMouseUp({ clientX, clientY, currentTarget }: MouseEvent) {
      const hasMoved = pressedAt && (pressedAt.x !== clientX || pressedAt.y !== clientY);
      pressedAt = null;
      const selection = getSelection();
      const range = hasMoved && selection?.isCollapsed === false ? selection.getRangeAt(0) : null;
      const words =
        range && currentTarget.contains(range.commonAncestorContainer)
          ? wordsIn(currentTarget).filter((word) => range.intersectsNode(word))
          : [];
      hasSelected = words.length > 0;
      if (range) open(words.map(wordOf), range.getBoundingClientRect());
    },
    onClick({ target, detail }: MouseEvent) {
      const word = wordAt(target);
      if (word && !(hasSelected && detail)) openWord(word);
    },
    onKeyDown(event: KeyboardEvent) {
      const word = wordAt(event.target);
      const step = { ArrowRight: 1, ArrowLeft: -1, Enter: 0, ' ': 0 }[event.key];
      if (!word || step === undefined || event.altKey || event.ctrlKey || event.metaKey || event.shiftKey) return;
      event.preventDefault();
      event.stopPropagation();
      if (step === 0) return openWord(word);
      const words = wordsIn(event.currentTarget);
      words[words.indexOf(word) + (word.closest('[dir="rtl"]')?.matches(':lang(he)') ? -step : step)]?.focus();
    },
  };
}

/**
 * The tagged verses of a passage, at once where its chapter is in memory. `handlers` go on the element that holds their
 * `TaggedWords`, `popover` beside it. Without a language it does nothing, unless
 * the verses have tags of their own.
 */
export function useTaggedPassage(
  lang: TaggedLanguage | undefined,
  passage: PassageReference | null,
  hasOwnTags = false,
) {
  const key = lang && passage ? JSON.stringify([lang, passage]) : null;
  const cached = useMemo(() => {
    const chapter =
      lang && passage && !passageSpansChapters(passage) && getCachedTaggedChapter(lang, passage.book, passage.chapter);
    return chapter ? versesOfPassage(passage, passage.chapter, chapter) : undefined;
  }, [lang, passage]);
  const { value, error, retry } = useLookup(cached ? null : key, async () =>
    lang && passage ? getTaggedVersesForPassage(lang, passage) : [],
  );
  const popover = useRef<StrongsWordPopoverHandle>(null);
  const handlers = useMemo(() => wordHandlers((words, rect) => popover.current?.openForWords(words, rect)), []);
  return {
    verses: cached ?? value,
    hasFailed: error !== undefined,
    retry,
    handlers: key || hasOwnTags ? handlers : undefined,
    popover: (key || hasOwnTags) && <StrongsWordPopover key={key} ref={popover} />,
  };
}
