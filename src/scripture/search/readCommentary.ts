import { getAppLocale } from '../../platform';
import {
  chapterLabel,
  iterPassageChapters,
  type PassageReference,
  passageContainsVerse,
  versesInChapter,
} from '../references';
import { getCommentsOnVerse } from './referenceLookup';

/** More than the longest chapter has. */
const MOST_VERSES = 200;

const versesOf = (passage: PassageReference) =>
  iterPassageChapters(passage)
    .flatMap((chapter) =>
      Array.from({ length: versesInChapter(passage.book, chapter) }, (_, index) => ({ chapter, verse: index + 1 })),
    )
    .filter(({ chapter, verse }) => passageContainsVerse(passage, chapter, verse))
    .slice(0, MOST_VERSES);

/** What the commentary says, each comment under its verses; one on the whole chapter stands there once. */
export async function readCommentary(code: string, passage: PassageReference, signal?: AbortSignal): Promise<string> {
  const comments: { chapter: number; first: number; last: number; text: string }[] = [];
  const onChapters = new Map<number, string[]>();
  for (const { chapter, verse } of versesOf(passage)) {
    if (!onChapters.has(chapter)) onChapters.set(chapter, await getCommentsOnVerse(code, passage.book, chapter, 0));
    for (const text of await getCommentsOnVerse(code, passage.book, chapter, verse)) {
      const same = comments.find((comment) => comment.chapter === chapter && comment.text === text);
      if (same) same.last = verse;
      else if (text.trim()) comments.push({ chapter, first: verse, last: verse, text });
    }
    signal?.throwIfAborted();
  }
  const placeOf = ({ chapter, first, last, text }: (typeof comments)[number]) => {
    if (onChapters.get(chapter)?.includes(text)) return chapterLabel(passage.book, chapter, getAppLocale());
    return `${chapter}:${first}${last > first ? `-${last}` : ''}`;
  };
  return comments.map((comment) => `${placeOf(comment)}\n${comment.text}`).join('\n\n');
}
