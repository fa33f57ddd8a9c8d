// A Bible without references: one verse a line, in the fixed order of the King James Version. theWord keeps its modules so.
import { BIBLE_BOOK_VERSE_COUNTS, isOldTestamentBook } from '../../../scripture/references';
import { Account } from '../account';
import { hasEnding } from '../formats';
import type { ParsedVerse } from '../payload';
import type { BibleTextReading } from './bibles/bibleText';

/** Where that order counts otherwise than our table. */
const OTHER_COUNTS = new Map([
  ['고린도후서 13', 14],
  ['요한삼서 1', 14],
]);

const PLACES = [...BIBLE_BOOK_VERSE_COUNTS].flatMap(([book, counts]) =>
  counts.flatMap((count, index) => {
    const chapter = index + 1;
    return Array.from({ length: OTHER_COUNTS.get(`${book} ${chapter}`) ?? count }, (_, verse) => ({
      book,
      chapter,
      verse: verse + 1,
    }));
  }),
);
const OLD_TESTAMENT = PLACES.filter(({ book }) => isOldTestamentBook(book));
const NEW_TESTAMENT = PLACES.filter(({ book }) => !isOldTestamentBook(book));

const NOTE = /<RF\b[^>]*>.*?<Rf>/gs;
const HEADING = /<TS\d*>.*?<Ts\d*>/gs;

/** Null for a text that isn't in this form: its name says so, and its lines must be as many as there are verses. */
export function readVersePerLine(text: string, fileName: string): BibleTextReading | null {
  const places = hasEnding(fileName, '.ont')
    ? PLACES
    : hasEnding(fileName, '.ot')
      ? OLD_TESTAMENT
      : hasEnding(fileName, '.nt')
        ? NEW_TESTAMENT
        : null;
  const lines = text.split('\n');
  if (!places || lines.length < places.length) return null;
  const account = new Account();
  const verses = places.flatMap((place, at): ParsedVerse[] => {
    const line = lines[at] ?? '';
    account.leaveOut('notes', '', line.match(NOTE)?.length ?? 0);
    for (const [heading] of line.matchAll(HEADING)) account.leaveOut('headings', heading.replace(/<[^>]*>/g, ''));
    const words = line.replace(NOTE, '').replace(HEADING, ' ').trim();
    return words ? [{ ...place, text: words }] : [];
  });
  return { verses, leftOut: account.leftOut };
}
