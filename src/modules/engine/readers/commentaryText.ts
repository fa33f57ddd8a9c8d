import {
  bookIndexOf,
  canonicalBookName,
  formatReferenceParts,
  KOREAN_BOOK_SET,
  RANGE_SIGNS,
  readTypedReference,
  resolveBookHeading,
  versesInChapter,
} from '../../../scripture/references';
import { Account, type LeftOut } from '../account';
import type { ParsedDictionaryEntry } from '../payload';
import { remembering } from './biblePayload';
import { unwrappedText, wrappedLines } from './wrappedLines';

export interface CommentaryTextReading {
  entries: ParsedDictionaryEntry[];
  leftOut: LeftOut[];
  /** Whether the text is made of notes on passages; any book cites a few at the beginning of a line. */
  isSure: boolean;
}

/** ", 28-30" after other verses. What follows may also be the number of a book: "Romans 9:1, 2 Corinthians 1:23". */
const MORE_VERSES = String.raw`(?:\s*,\s*\d{1,3}(?:\s*[${RANGE_SIGNS}]\s*\d{1,3})?(?!\d)\s*절?(?!\s*[^\s\d:]+\s*\d+:\d))*`;
const VERSES = String.raw`\s*\d{1,3}\s*절?(?:\s*[${RANGE_SIGNS}]\s*(?:\d{1,3}\s*[:장편]\s*)?\d{1,3}\s*절?)?${MORE_VERSES}`;
/** A line that begins with a passage: "마태복음 5:14 산 위의 …", "5:3-12", "시편 23편". */
const PASSAGE_FIRST = new RegExp(
  String.raw`^[[(【<]?((?:\d?[^\d:\n]{1,30}?(?:[123]서)?\s*)?\d{1,3}\s*(?::${VERSES}|[장편](?:${VERSES})?))[\])】>]?(?:\s*[:.–—-]\s+|\s+|$)(.*)$`,
);

const SOME_VERSES = String.raw`(\d{1,3}(?:\s*절?\s*[${RANGE_SIGNS}]\s*\d{1,3})?${MORE_VERSES})`;
/** "1-3절 …" or "vv. 1-3 …", below a heading that names their chapter. */
const VERSES_FIRST = new RegExp(
  String.raw`^[[(【<]?(?:제?\s*${SOME_VERSES}\s*절|(?:vv?\.|verses?)\s*${SOME_VERSES})[\])】>]?(?:\s*[:.–—-](?:\s+|$)|\s+|$)(.*)$`,
  'i',
);

/** A whole chapter, "Psalm 108", by itself or before a colon. */
const CHAPTER_FIRST = /^[[(【<]?(\d?[^\d:\n]{1,30}?\s*\d{1,3})[\])】>]?\s*(?:[:.–—-]\s+(.+))?$/;
/** "Psalms 108 We may …": any sentence may begin so too. */
const CHAPTER_IN_SENTENCE = /^(\d?[^\d:\n]{1,30}?\s*\d{1,3})\s+(.+)$/;

/** "Chapter 2" and "Chapter 2: The mind of Christ", of the book above; no sentence. */
const CHAPTER_HEADING = /^chapter\s+(\d+)(?=$|[:.–—-]?\s.{0,60}(?<![.!?])$)/i;

/** A row of a table whose book has its chapter and verses in cells of their own. */
const ROW = new RegExp(
  String.raw`^(?:\d+\t)?(?=[^\t\n]*[^\t\n\d])([^\t\n]+)((?:\t\d{1,3}(?:[${RANGE_SIGNS}]\d{1,3})?){1,4})(?=\t)`,
  'gm',
);

/** Gives each row its passage in one cell. Behind its name the book may have its number, and behind the first verse the last. */
function withPassageCells(text: string): string {
  const rows = Array.from(text.matchAll(ROW), ([, book = '', numbers = '']) => [book, ...numbers.trim().split('\t')]);
  const long = rows.filter(({ length }) => length > 3);
  const isNumbered =
    long.length > 0 &&
    long.every(([book = '', number]) => bookIndexOf(canonicalBookName(book) ?? '') + 1 === Number(number));
  return text.replace(ROW, (_, book: string, numbers: string) => {
    const [chapter, verse, last] = numbers.trim().split('\t').slice(Number(isNumbered));
    return `${book} ${chapter}${verse ? `:${verse}` : ''}${last ? `-${last}` : ''}`;
  });
}

/** In a table each row is a note, in whatever order they come. */
const PASSAGE_CELL = /^([^\t]{1,60})\t(.*)$/;

/** The passage under the name by which the reader finds it; a whole chapter has no verses. */
export function headwordOf(text: string): string | null {
  const passage = readTypedReference(text);
  if (!passage || !KOREAN_BOOK_SET.has(passage.book)) return null;
  const { book, chapter, startVerse, endVerse, endChapter } = passage;
  const isChapter =
    !endChapter && startVerse === 1 && endVerse === versesInChapter(book, chapter) && !text.includes(':');
  return isChapter ? `${book} ${chapter}` : formatReferenceParts(passage).replace(/절$/, '');
}

interface Start {
  headword: string;
  text: string;
}

function chapterAt({ headword }: Start): { book: number; chapter: number } {
  const [book = '', chapter = ''] = headword.split(' ');
  return { book: bookIndexOf(book), chapter: Number.parseInt(chapter, 10) };
}

const verseAt = ({ headword }: Start) => Number(/:(\d+)/.exec(headword)?.[1]);

/** Whether a chapter has its place between the notes before and after it, and isn't only cited there. */
function isInOrder(start: Start, before: Start | undefined, after: Start | undefined): boolean {
  const here = chapterAt(start);
  const around = [before, after].map((note) => note && chapterAt(note));
  const isNear = here.chapter === 1 || !before || around.some((note) => note?.book === here.book);
  const order = [around[0], here, around[1]].flatMap((place) => (place ? place.book * 1000 + place.chapter : []));
  return isNear && order.every((place, at) => place >= (order[at - 1] ?? 0));
}

const LEAST_ALIKE = 5;
const LONGEST_TITLE = 40;

/** How a line writes the passage that it begins with: with its book, in brackets, by itself or before its text. */
function formOfPassage(line: string): string {
  const [, ...found] = PASSAGE_FIRST.exec(line) ?? VERSES_FIRST.exec(line) ?? CHAPTER_FIRST.exec(line) ?? [];
  const isNamed = !/^\d+\s*(?:[:장편]|$)/.test(found[0] ?? '');
  return found.length ? `${isNamed} ${/^[[(【<]/.test(line)} ${Boolean(found.at(-1))}` : '';
}

/** The form of most passages, if there is one. */
function usualForm(forms: readonly string[]): string | undefined {
  const counts = new Map<string, number>();
  for (const form of forms) counts.set(form, (counts.get(form) ?? 0) + 1);
  return [...counts].find(([, count]) => count >= Math.max(LEAST_ALIKE, forms.length * 0.6))?.[0];
}

/** Notes that begin with their passage; all lines up to the next passage belong to them. */
export function parseCommentaryText(source: string, defaultBook?: string | null): CommentaryTextReading {
  const account = new Account();
  const lines = withPassageCells(source)
    .split('\n')
    .map((line) => line.trim());
  const filled = lines.filter(Boolean);
  // Where each line begins with its passage, none goes on in the next.
  const isEachLine =
    filled.filter((line) => PASSAGE_FIRST.test(line) || VERSES_FIRST.test(line)).length >= filled.length * 0.9;
  const isWrapped = isEachLine ? () => false : wrappedLines(lines);
  const headwordFor = remembering(headwordOf);
  let book = defaultBook ?? '';
  const notes: Start[] = [];
  const startAt = (at: number, ...patterns: RegExp[]): Start | undefined => {
    const line = isWrapped(at) ? '' : (lines[at] ?? '').replace(CHAPTER_HEADING, '$1장');
    const [, written = '', text = ''] =
      patterns.reduce<string[] | null>((found, by) => found ?? by.exec(line), null) ?? [];
    const passage = written.replace(/^제\s*(?=\d)/, '');
    const headword = passage && headwordFor(/^\d+\s*[:장편]/.test(passage) ? `${book} ${passage}` : passage);
    return headword ? { headword, text } : undefined;
  };
  const sureStartAt = (at: number) => startAt(at, PASSAGE_FIRST, CHAPTER_FIRST);
  const versesStartAt = (at: number): Start | undefined => {
    const [, korean, english, text = ''] = (!isWrapped(at) && VERSES_FIRST.exec(lines[at] ?? '')) || [];
    const verses = korean ?? english;
    const before = verses ? readTypedReference(notes.at(-1)?.headword ?? '') : null;
    if (!verses || before?.book !== book) return undefined;
    const headword = headwordFor(`${book} ${before.chapter}:${verses.replace(/[\s절]/g, '')}`);
    return headword ? { headword, text } : undefined;
  };
  const forms = lines.map((line, at) => (isWrapped(at) ? '' : formOfPassage(line)));
  const usual = usualForm(forms.filter(Boolean));
  const startBelow = (at: number) => (forms[at] === usual ? (sureStartAt(at) ?? versesStartAt(at)) : undefined);
  let below = 0;
  /** "(Zech. 14:5) should perhaps …", at the beginning of a paragraph between two notes on Matthew. */
  const isCited = (start: Start, at: number): boolean => {
    const before = notes.at(-1);
    if (!before || !usual || forms[at] === usual) return false;
    if (below <= at) for (below = at + 1; below < lines.length && !startBelow(below); ) below++;
    // "1-3절 …" is of the chapter above it, "야고보서 2장".
    const isChapter = !start.text && !start.headword.includes(':') && isInOrder(start, before, undefined);
    if (isChapter && !sureStartAt(below)) return false;
    const after = startBelow(below);
    const [from, to] = [chapterAt(before), after && chapterAt(after)];
    // "빌립보서 2장 강해": its first verse can't follow the last one of the chapter before.
    const here = chapterAt(start);
    const isNext = here.book === from.book ? here.chapter === from.chapter + 1 : here.book === from.book + 1;
    const isTitle = !start.headword.includes(':') && start.text.length <= LONGEST_TITLE && !/[.!?]$/.test(start.text);
    if (isNext && isTitle && after && !sureStartAt(below) && verseAt(after) < verseAt(before)) return false;
    const goesOn = to?.book === from.book && (to.chapter === from.chapter || to.chapter === from.chapter + 1);
    return goesOn && !isInOrder(start, before, after);
  };
  let next = 0;
  const chapterStartAt = (at: number): Start | undefined => {
    const start = startAt(at, CHAPTER_IN_SENTENCE);
    if (start && next <= at) for (next = at + 1; next < lines.length && !sureStartAt(next); ) next++;
    return start && isInOrder(start, notes.at(-1), sureStartAt(next)) ? start : undefined;
  };
  for (const [at, line] of lines.entries()) {
    const named = sureStartAt(at);
    const start =
      startAt(at, PASSAGE_CELL) ??
      (named && !isCited(named, at) ? named : undefined) ??
      versesStartAt(at) ??
      chapterStartAt(at);
    const heading = !start && !lines[at - 1] && line.length < 20 ? resolveBookHeading(line) : null;
    if (start) {
      book = start.headword.replace(/ .*/, '');
      notes.push(start);
    } else if (heading) book = heading;
    else if (notes.length) (notes.at(-1) as Start).text += unwrappedText(lines, isWrapped, at, at + 1);
    else if (line) account.leaveOut('noPlace', line);
  }
  const entries = notes.flatMap(({ headword, text }) => {
    const body = text.trim();
    if (!body) account.leaveOut(headword.includes(':') ? 'noText' : 'headings', headword);
    return body ? { headword, body, scriptureRefs: [headword] } : [];
  });
  const paragraphs = lines.filter((line, at) => line && !isWrapped(at)).length - account.countOf('noPlace');
  // Verses of several Bibles come under the same passages too.
  const isDistinct = new Set(entries.map(({ headword }) => headword)).size >= entries.length * 0.8;
  return {
    entries,
    leftOut: account.leftOut,
    isSure: isDistinct && entries.length > 0 && entries.length * 4 >= paragraphs,
  };
}
