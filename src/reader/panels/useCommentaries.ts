import { useEffect, useState } from 'react';
import { getAppLocale } from '../../platform';
import { getCommentaryTextForPassage } from '../../scripture';
import {
  chapterLabel,
  iterPassageChapters,
  type PassageReference,
  parsePassageReference,
  passageContainsVerse,
  versesInChapter,
} from '../../scripture/references';
import { moduleDbEnsureDictionarySearchIndex } from '../../storage';

export type Commentary = { kind: 'indexing'; percent: number } | { kind: 'read'; text: string };

const MOST_VERSES = 40;

const versesOf = (passage: PassageReference) =>
  iterPassageChapters(passage)
    .flatMap((chapter) =>
      Array.from({ length: versesInChapter(passage.book, chapter) }, (_, index) => ({ chapter, verse: index + 1 })),
    )
    .filter(({ chapter, verse }) => passageContainsVerse(passage, chapter, verse))
    .slice(0, MOST_VERSES);

/** What the commentary says, each comment under its verses; one on the whole chapter stands there once. */
async function readCommentary(code: string, passage: PassageReference, signal: AbortSignal): Promise<string> {
  const comments: { chapter: number; first: number; last: number; text: string }[] = [];
  const onChapters = new Map<number, string>();
  for (const { chapter, verse } of versesOf(passage)) {
    if (!onChapters.has(chapter))
      onChapters.set(chapter, (await getCommentaryTextForPassage(code, passage.book, chapter, 0))?.trim() ?? '');
    const text = (await getCommentaryTextForPassage(code, passage.book, chapter, verse))?.trim();
    signal.throwIfAborted();
    const same = comments.find((comment) => comment.chapter === chapter && comment.text === text);
    if (same) same.last = verse;
    else if (text) comments.push({ chapter, first: verse, last: verse, text });
  }
  const placeOf = ({ chapter, first, last, text }: (typeof comments)[number]) => {
    if (text === onChapters.get(chapter)) return chapterLabel(passage.book, chapter, getAppLocale());
    return `${chapter}:${first}${last > first ? `-${last}` : ''}`;
  };
  return comments.map((comment) => `${placeOf(comment)}\n${comment.text}`).join('\n\n');
}

/** What each chosen commentary says of the passage; nothing yet for one that is still being read. */
export function useCommentaries(codes: readonly string[], reference: string): ReadonlyMap<string, Commentary> {
  const [commentaries, setCommentaries] = useState<ReadonlyMap<string, Commentary>>(new Map());
  const chosen = codes.join('\n');

  useEffect(() => {
    const passage = parsePassageReference(reference);
    setCommentaries(new Map());
    if (!passage || !chosen) return;
    const reading = new AbortController();
    const { signal } = reading;
    const show = (code: string, commentary: Commentary) => {
      if (!signal.aborted) setCommentaries((all) => new Map(all).set(code, commentary));
    };
    const read = async (code: string) => {
      let text = await readCommentary(code, passage, signal);
      if (!text) {
        // A module that came without its index finds nothing until it has one.
        await moduleDbEnsureDictionarySearchIndex(code, (percent) => show(code, { kind: 'indexing', percent }));
        text = await readCommentary(code, passage, signal);
      }
      show(code, { kind: 'read', text });
    };
    for (const code of chosen.split('\n')) {
      read(code).catch((error) => {
        if (signal.aborted) return;
        console.warn(`[reader] The commentary "${code}" could not be read`, error);
        show(code, { kind: 'read', text: '' });
      });
    }
    return () => reading.abort();
  }, [chosen, reference]);

  return commentaries;
}
