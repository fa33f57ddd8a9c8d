import { KOREAN_BOOK_SET } from './bibleBooks';
import { resolveCanonicalBookName } from './bookNames';
import { RANGE_SIGNS } from './referencePatterns';

export interface VerseReference {
  book: string;
  chapter: number;
  verse: number;
  /** Where one text holds several verses. */
  lastVerse?: number;
}

/** A verse's number as translations write it: "3", half of one as "3a", several in one text as "15-16". */
export const VERSE_NUMBER = String.raw`\d+(?:[a-z](?![a-z]))?(?:[\u200e\u200f]?[${RANGE_SIGNS},][\u200e\u200f]?\d+(?:[a-z](?![a-z]))?)*`;
const VERSE_NUMBER_FIRST = new RegExp(`^${VERSE_NUMBER}`);

/** The verses of such a number; 0 for what isn't one. */
export function versesNumbered(text: string): Pick<VerseReference, 'verse' | 'lastVerse'> {
  const [verse = 0, ...others] = (VERSE_NUMBER_FIRST.exec(text.trim())?.[0] ?? '').match(/\d+/g)?.map(Number) ?? [];
  const last = others.at(-1) ?? 0;
  return last > verse ? { verse, lastVerse: last } : { verse };
}

/** The canonical name of a book from an imported file, or the given text when it is none of the 66. */
export function normalizeBookValue(value: unknown): string {
  const { canonical, raw } = resolveCanonicalBookName(value);
  return canonical ?? raw;
}

const verseReference = (book = '', chapter = '', verse = ''): VerseReference => ({
  book: normalizeBookValue(book),
  chapter: Number(chapter),
  ...versesNumbered(verse),
});

/** "창1:1", "Gen1:1" or "John 3:16", as some files name their verses. "12:3" names no book. */
export function parseCompactVerseRef(text: string): VerseReference | null {
  const match = /^(.*?\D)(\d+):(\d+(?:[-–—]\d+)?)$/.exec(text.trim());
  const reference = verseReference(...(match?.slice(1) ?? []));
  return KOREAN_BOOK_SET.has(reference.book) && reference.chapter && reference.verse ? reference : null;
}

/** "Gen.1.1" or "1Cor.13.4"; books outside the 66 keep their name. */
export function parseOsisStyleRef(text: string): VerseReference | null {
  const match = /^[^a-z\d]*([1-3]?[a-z]+)\.(\d+)\.(\d+(?:-\d+)?)/i.exec(text);
  return match && verseReference(...match.slice(1));
}

/** A line such as "창세기 1:1 태초에 하나님이"; books outside the 66 keep their name. @public */
export function parseReferenceTextLine(line: string): (VerseReference & { text: string }) | null {
  const match = /^(.*?\S)\s+(\d+)\s*:\s*(\d+)(?:\s*[-–—]\s*\d+)?\s+(\S.*)$/.exec(line);
  if (!match) return null;
  const reference = verseReference(...match.slice(1, 4));
  return reference.chapter && reference.verse ? { ...reference, text: (match[4] ?? '').trim() } : null;
}

const USFM_MARKER = String.raw`\\\+?[a-z][a-z\d-]*`;
const WORD_ATTRIBUTES = new RegExp(String.raw`\|[^\\|]*(?=${USFM_MARKER}\*)|\|[^\s\\]+`, 'gi');
const END_MARKER = new RegExp(String.raw`${USFM_MARKER}\*`, 'gi');
/** Paragraphs, lines of poetry, list items and cells; every other marker stands inside its text, as in "\\nd L\\nd*ord". */
const NEW_LINE =
  /\\(?:p|m|po|pr|cls|pmo|pmc?|pmr|pi\d?|mi|nb|pc|ph\d?|b|q\d?|qr|qc|qm\d?|lh|lf|li\d?|lim\d?|tr|t[hc]r?\d?|v|c)(?![a-z\d*])/gi;
const START_MARKER = new RegExp(String.raw`${USFM_MARKER}(?:[^\S\n]|\n|(?=\\)|$)?`, 'gi');

/** What a USFM text says without its markers and word attributes. */
export const stripUsfmMarkers = (text: string): string =>
  text
    .replace(WORD_ATTRIBUTES, '')
    .replace(END_MARKER, '')
    .replace(NEW_LINE, ' ')
    .replace(START_MARKER, '')
    .replace(/\s+/g, ' ')
    .trim();
