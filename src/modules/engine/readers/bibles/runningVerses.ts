import { KOREAN_BOOK_SET, mayLackVerse, versesInChapter } from '../../../../scripture/references';
import type { ParsedVerse } from '../../payload';

/** What may stand between a number and the first letter of its verse: "“ ‘You shall", "--And thou". */
const OPENING = String.raw`(?:[\p{Ps}\p{Pi}"'—\s]|--)*`;
const numbered = (verse: number | string) =>
  String.raw`(?:\s|[.,;:!?"”’])[[({]?(?:\d+:)?${verse}(?:절(?=\s))?[\])}]?[.:]?`;
/** "… the earth. 2 And the earth was": where the next verse may begin inside a paragraph. */
const verseStart = (verse: number | string) => new RegExp(String.raw`${numbered(verse)}\s*(?=${OPENING}\p{L})`, 'gu');
/** Where a blank follows every number, "7일" is none, and a verse may begin with "40일". */
const spacedStart = (verse: number) =>
  new RegExp(
    String.raw`${numbered(verse)}\s+(?!${verse + 1}\s)(?=${OPENING}(?:\p{L}|\d[\d,]*\p{L}|\d\d?\s\p{L}))`,
    'gu',
  );
const ANY_START = verseStart(String.raw`(\d{1,3})`);

/** Where verses may begin in a line, whose number may stand at either end of it. */
export const verseStartsIn = (line: string): { number: number; index: number }[] =>
  /\d/.test(line)
    ? [...` ${line} a`.matchAll(ANY_START)].map(({ 1: number, index }) => ({ number: Number(number), index }))
    : [];

/** The last verse that a line goes on to count up to. */
export const countedIn = (line: string, from: number): number =>
  verseStartsIn(line).reduce((last, { number }) => (number === last + 1 ? number : last), from);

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
function piecesUpTo(
  last: number,
  { book, chapter, verse: first, text }: ParsedVerse,
  startOf: (verse: number) => RegExp,
): Piece[] | null {
  const pieces: Piece[] = [];
  let piece = { verse: first, from: 0 };
  let missing = 0;
  for (let verse = first + 1; verse <= last; verse++) {
    const start = startOf(verse);
    start.lastIndex = piece.from;
    const found = start.exec(text);
    if (!found && !mayLackVerse({ book, chapter }, verse)) missing++;
    if (!found) continue;
    pieces.push({ verse: piece.verse, text: text.slice(piece.from, found.index + 1).trim() });
    piece = { verse, from: found.index + found[0].length };
  }
  const mayMiss = pieces.length < 3 || startOf === spacedStart ? 0 : Math.max(1, pieces.length / 10);
  return missing > mayMiss ? null : [...pieces, { verse: piece.verse, text: text.slice(piece.from).trim() }];
}

/** Up to the first of these verses that the paragraph reaches. */
function piecesOf(verse: ParsedVerse, lasts: readonly number[]): Piece[] | undefined {
  const [pieces, spaced] = [verseStart, spacedStart].map((startOf) => {
    for (const last of lasts) {
      const found = piecesUpTo(last, verse, startOf);
      if (found) return found;
    }
    return undefined;
  });
  return spaced && spaced.length >= (pieces?.length ?? 0) ? spaced : pieces;
}

/** "… he live. 35 Jesus wept.": verses that somebody picked from a chapter. Each greater number begins one where a sentence may end. */
const PICKED =
  /(?:[.,;:!?"'”’)\]]|\p{Script=Hangul})\s+[[({]?(\d{1,3})[\])}]?[.:]?\s+(?=[\p{Lu}\p{Lo}\p{Ps}\p{Pi}"'])/gu;

function pickedPieces({ verse, text }: ParsedVerse, end: number): Piece[] | undefined {
  const pieces: Piece[] = [];
  let piece = { verse, from: 0 };
  for (const { 0: all, 1: number, index } of text.matchAll(PICKED)) {
    if (Number(number) <= piece.verse || Number(number) > end) continue;
    pieces.push({ verse: piece.verse, text: text.slice(piece.from, index + 1).trim() });
    piece = { verse: Number(number), from: index + all.length };
  }
  return pieces.length ? [...pieces, { verse: piece.verse, text: text.slice(piece.from).trim() }] : undefined;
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
    const otherEnd = isLast ? otherEndOf(verse) : 0;
    const passageEnd = passageEnds.get(verse) ?? 0;
    if (Math.max(end, otherEnd) <= verse.verse) return verse;
    // Some Bibles divide a chapter into a verse more or less.
    const lasts = (isLast ? [otherEnd, end + 1, end, end - 1, passageEnd] : [end, Math.min(end, passageEnd)])
      .filter((last) => last > verse.verse)
      .sort((a, b) => b - a);
    const pieces = piecesOf(verse, lasts) ?? pickedPieces(verse, end);
    return pieces?.map((piece) => ({ ...verse, ...piece, lastVerse: undefined })) ?? verse;
  });
}
