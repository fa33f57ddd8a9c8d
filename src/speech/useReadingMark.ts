import { type RefObject, useEffect } from 'react';
import { parsePassageReference, passageContainsVerse, passageSpansChapters } from '../scripture/references';
import { type PassageTtsState, usePassageTts } from './PassageTtsService';

const MARK = 'is-reading';
/** Leaves room for the controls at the bottom of the window. */
const BOTTOM_MARGIN = 96;

function isInSight(verse: Element, reader: Element): boolean {
  const { top, bottom } = verse.getBoundingClientRect();
  const frame = reader.getBoundingClientRect();
  return top >= Math.max(0, frame.top) && bottom <= Math.min(innerHeight, frame.bottom) - BOTTOM_MARGIN;
}

/**
 * Marks the verse that is read aloud, in every translation shown. The page follows only a reader who is with it: whoever
 * has scrolled elsewhere stays there.
 */
export function useReadingMark(reader: RefObject<HTMLElement | null>, reference: string, shown: unknown): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: other verses on screen need a new mark.
  useEffect(() => {
    const passage = parsePassageReference(reference);
    const root = reader.current;
    if (!passage || !root) return;
    let marked: Element[] = [];

    const mark = ({ playbackKey, chapter, verse }: PassageTtsState) => {
      const isShown =
        playbackKey && verse && chapter?.book === passage.book && passageContainsVerse(passage, chapter.chapter, verse);
      const num = passageSpansChapters(passage) ? `${chapter?.chapter}:${verse}` : verse;
      const next = isShown ? [...root.querySelectorAll(`[data-verse="${num}"]`)] : [];
      if (next[0] === marked[0]) return;
      const follows = !marked[0] || isInSight(marked[0], root);
      for (const element of marked) element.classList.remove(MARK);
      for (const element of next) element.classList.add(MARK);
      marked = next;
      if (next[0] && follows && !isInSight(next[0], root)) {
        const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;
        next[0].scrollIntoView({ block: 'center', behavior: isCalm ? 'instant' : 'smooth' });
      }
    };
    mark(usePassageTts.getState());
    const stop = usePassageTts.subscribe(mark);
    return () => {
      stop();
      for (const element of marked) element.classList.remove(MARK);
    };
  }, [reference, shown]);
}
