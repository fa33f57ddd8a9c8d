import { KOREAN_BOOK_SET, mayLackVerse, versesInChapter } from '../../../scripture/references';
import type { ParsedVerse } from '../payload';

/** What may stand between a number and the first letter of its verse: "“ ‘You shall", "--And thou". */
const OPENING = String.raw`(?:[\p{Ps}\p{Pi}"'—\s]|--)*`;
/** "… the earth. 2 And the earth was": where the next verse may begin inside a paragraph. */
const verseStart = (verse: number | string) =>
  new RegExp(
    String.raw`(?:\s|[.,;:!?"”’])[[({]?(?:\d+:)?${verse}(?:절(?=\s))?[\])}]?[.:]?\s*(?=${OPENING}\p{L})`,
    'gu',
  );
const ANY_START = verseStart(String.raw`(\d{1,3})`);

/** The last verse that a line goes on to count up to; its number may stand at either end of the line. */
export function countedIn(line: string, from: number): number {
  if (!/\d/.test(line)) return from;
  let last = from;
  for (const [, number] of ` ${line} a`.matchAll(ANY_START)) if (Number(number) === last + 1) last++;
  return last;
}

/** Some have the last three verses of Romans at the end of chapter 14, and most English ones two for the last of 2 Corinthians. */
const OTHER_ENDS = new Map([
  ['로마서 14', 26],
  ['로마서 16', 24],
  ['고린도후서 13', 14],
]);
export const otherEndOf = ({ book, chapter }: { book: string; chapter: number }): number =>
  OTHER_ENDS.get(`${book} ${chapter}`) ?? 0;

interface Piece {
  verse: number;
  text: string;
}

/** The pieces of a paragraph that counts from its first verse to the last; null when more than a few numbers are missing. */
function piecesOf({ book, chapter, verse: first, text }: ParsedVerse, last: number): Piece[] | null {
  const pieces: Piece[] = [];
  let piece = { verse: first, from: 0 };
  let missing = 0;
  for (let verse = first + 1; verse <= last; verse++) {
    const start = verseStart(verse);
    start.lastIndex = piece.from;
    const found = start.exec(text);
    if (!found && !mayLackVerse({ book, chapter }, verse)) missing++;
    if (!found) continue;
    pieces.push({ verse: piece.verse, text: text.slice(piece.from, found.index + 1).trim() });
    piece = { verse, from: found.index + found[0].length };
  }
  return missing > (pieces.length < 3 ? 0 : Math.max(1, pieces.length / 10))
    ? null
    : [...pieces, { verse: piece.verse, text: text.slice(piece.from).trim() }];
}

/** "… ashamed. 3:1 Now the serpent": the paragraph goes on with a chapter that has no other beginning. */
function splitAtChapters(verses: readonly ParsedVerse[]): ParsedVerse[] {
  return verses.flatMap((written, at) => {
    const next = verses[at + 1];
    const pieces: ParsedVerse[] = [];
    let verse = written;
    while (KOREAN_BOOK_SET.has(verse.book) && (next?.book !== verse.book || next.chapter > verse.chapter)) {
      const chapter = verse.chapter + 1;
      const [, before, text] = new RegExp(`^(.*\\S)\\s+${chapter}:1\\s+(\\S.*)$`, 's').exec(verse.text) ?? [];
      const isThere = next?.book === verse.book && next.chapter === chapter && next.verse === 1;
      if (!before || !text || isThere) break;
      pieces.push({ ...verse, text: before });
      verse = { ...verse, chapter, verse: 1, lastVerse: undefined, text };
    }
    return [...pieces, verse];
  });
}

/**
 * Verses that run on in one paragraph, apart. Only a gap in the count makes a number in a verse the start of another.
 * `passageEnds` has the last verse of the passage that a heading names.
 */
export function splitRunningVerses(
  written: readonly ParsedVerse[],
  passageEnds: ReadonlyMap<ParsedVerse, number> = new Map(),
): ParsedVerse[] {
  const verses = splitAtChapters(written);
  return verses.flatMap((verse, at) => {
    const next = verses[at + 1];
    const isLast = next?.book !== verse.book || next.chapter !== verse.chapter;
    if (!KOREAN_BOOK_SET.has(verse.book)) return verse;
    const end = isLast ? versesInChapter(verse.book, verse.chapter) : next.verse - 1;
    const before = verses[at - 1];
    const isFirst = before?.book !== verse.book || before.chapter !== verse.chapter;
    // Many print the number of a chapter in place of its first verse's: "4 Then was Jesus led up … 2 And when".
    const fromOne =
      isFirst && verse.verse === verse.chapter && verse.verse > 1 && piecesOf({ ...verse, verse: 1 }, end);
    if (fromOne) return fromOne.map((piece) => ({ ...verse, ...piece, lastVerse: undefined }));
    const otherEnd = isLast ? otherEndOf(verse) : 0;
    const passageEnd = passageEnds.get(verse) ?? 0;
    if (Math.max(end, otherEnd) <= verse.verse) return verse;
    // Some Bibles divide a chapter into a verse more or less.
    const pieces = (isLast ? [otherEnd, end + 1, end, end - 1, passageEnd] : [end, Math.min(end, passageEnd)])
      .filter((last) => last > verse.verse)
      .sort((a, b) => b - a)
      .map((last) => piecesOf(verse, last))
      .find(Boolean);
    return pieces?.map((piece) => ({ ...verse, ...piece, lastVerse: undefined })) ?? verse;
  });
}
