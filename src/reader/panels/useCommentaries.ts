import { useEffect, useState } from 'react';
import { getCommentaryTextForPassage } from '../../scripture';
import {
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

/** What the commentary says of each verse; what it says of several stands there once. */
async function readCommentary(code: string, passage: PassageReference, signal: AbortSignal): Promise<string> {
  const texts = new Set<string>();
  for (const { chapter, verse } of versesOf(passage)) {
    const text = await getCommentaryTextForPassage(code, passage.book, chapter, verse);
    signal.throwIfAborted();
    if (text?.trim()) texts.add(text.trim());
  }
  return [...texts].join('\n\n');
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
