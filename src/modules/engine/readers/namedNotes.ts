// Notes that name their verses: "Matthew 2:22 Greek he", below a heading of their own or the text of their chapter.
import { mayLackVerse } from '../../../scripture/references';
import type { ParsedVerse } from '../payload';
import { type LineReading, readingsOf } from './lineReadings';
import { lettersOf, SHARE_OF_TITLES } from './referencesFirst';

export type Readings = readonly (readonly LineReading[] | null)[];

const FOOTNOTES = /^(?:footnotes|각주):?$/i;

export const isNote = (line: string, couldBe: Readings[number] | undefined): boolean =>
  /^[*†‡※]/.test(line) ||
  FOOTNOTES.test(line) ||
  Boolean(couldBe?.some(({ verse, form }) => verse && /[:)\]] ?$/.test(form)));

/** "a. Matthew 2:22 Greek he", "[1] 2:22 Greek he" */
const MARK_OF_NOTE = /^(?:[a-z]{1,2}\.|[[(](?:[a-z]{1,2}|\d{1,2})[\])])\s+/;
const NAMES_VERSE = /^(?:reference|book number|chapter 1)$/;

/** The lines that stand like such notes, with the verses that they name. */
function maybeNotes(
  source: readonly string[],
  readings: Readings,
  start: Omit<ParsedVerse, 'text'>,
): Map<number, ParsedVerse> {
  const named = new Map<number, ParsedVerse>();
  const withoutHeading = new Map<number, string>();
  let isBelow = false;
  let above = { book: start.book, chapter: start.chapter, hasText: false };
  for (const [at, couldBe] of readings.entries()) {
    if (!couldBe) continue;
    const line = source[at]?.trim() ?? '';
    const [first] = couldBe;
    if (first && !first.verse) above = { book: first.book ?? above.book, chapter: first.chapter ?? 0, hasText: false };
    if (FOOTNOTES.test(line)) isBelow = true;
    else if (first?.text === '') isBelow = false;
    else {
      const all = MARK_OF_NOTE.test(line) ? readingsOf(line.replace(MARK_OF_NOTE, '')) : couldBe;
      const found = all.find(({ text, form }) => text && NAMES_VERSE.test(form));
      const { book = above.book, chapter, verse, text = '' } = found ?? {};
      const isOfChapter = above.hasText && book === above.book && chapter === above.chapter;
      if (book && chapter && verse && (isBelow || isOfChapter)) {
        named.set(at, { book, chapter, verse, text });
        if (!isBelow) withoutHeading.set(at, line);
      }
      above.hasText = true;
    }
  }
  // Where much of the text is written so, it's the verses.
  if (lettersOf([...withoutHeading.values()]) > lettersOf(source) * SHARE_OF_TITLES)
    for (const at of withoutHeading.keys()) named.delete(at);
  return named;
}

const placeOf = ({ book, chapter, verse }: ParsedVerse) => `${book} ${chapter}:${verse}`;

/** A verse that only stands there is no note, but many Bibles tell in one what they leave out. `read` gives the verses of a text. */
export function namedNotes(
  source: readonly string[],
  readings: Readings,
  start: Omit<ParsedVerse, 'text'>,
  read: (text: string) => readonly ParsedVerse[],
): Set<number> {
  const named = maybeNotes(source, readings, start);
  const notes = new Set<number>();
  if (!named.size) return notes;
  const known = new Set(read(source.filter((_, at) => !named.has(at)).join('\n')).map(placeOf));
  for (const [at, verse] of named) {
    const next = placeOf({ ...verse, verse: verse.verse + 1 });
    if (known.has(placeOf(verse)) || (mayLackVerse(verse, verse.verse) && known.has(next))) notes.add(at);
    else known.add(placeOf(verse));
  }
  return notes;
}
