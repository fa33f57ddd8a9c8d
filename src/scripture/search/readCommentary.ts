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

const letters = (text: string) => text.replace(/\s+/g, '');

/**
 * What the commentary says, each comment under its verses. One on the whole chapter stands before them, where the passage
 * is that chapter or has a verse without a comment of its own.
 */
export async function readCommentary(code: string, passage: PassageReference, signal?: AbortSignal): Promise<string> {
  const { book } = passage;
  const pieces: string[] = [];
  const asked = versesOf(passage);
  for (const chapter of new Set(asked.map((place) => place.chapter))) {
    const onChapter = (await getCommentsOnVerse(code, book, chapter, 0)).filter((text) => text.trim());
    const verses = asked.flatMap((place) => (place.chapter === chapter ? place.verse : []));
    const comments: { first: number; last: number; text: string }[] = [];
    for (const verse of verses) {
      for (const text of await getCommentsOnVerse(code, book, chapter, verse)) {
        const same = comments.find((comment) => comment.text === text);
        if (same) same.last = verse;
        else if (text.trim()) comments.push({ first: verse, last: verse, text });
      }
      signal?.throwIfAborted();
    }
    const own = comments.filter(({ text }) => !onChapter.includes(text));
    // Old records have nothing on the chapter, and give all its verses for it.
    const whole = letters(onChapter.join(''));
    const isOnWhole =
      verses.length === versesInChapter(book, chapter) && !own.some(({ text }) => whole.includes(letters(text)));
    if (isOnWhole || own.length < comments.length)
      pieces.push(...onChapter.map((text) => `${chapterLabel(book, chapter, getAppLocale())}\n${text}`));
    pieces.push(...own.map(({ first, last, text }) => `${chapter}:${first}${last > first ? `-${last}` : ''}\n${text}`));
  }
  return pieces.join('\n\n');
}
