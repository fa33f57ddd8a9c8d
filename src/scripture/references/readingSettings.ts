/*
 * Keeps the user's reading scope, range and mode in the browser and decides which passage to show
 * or read aloud. Stored values are checked when read, and unusable ones give way to a fallback.
 * The resolvers try the typed text first and turn to the stored range or the open book only when
 * that yields no passage. Showing and reading aloud differ in their last step: the first may end
 * with null, while the second tries to find a beginning.
 */
import { isPlainObject, jsonReader, storedValue } from '../../platform';
import { bookOfOption } from './bibleBooks';
import { resolveBookName } from './bookNames';
import {
  matchLeadingBookToken,
  normalizeReferenceInput,
  parsePassageReference,
  resolveStudyPassage,
} from './parsePassageReference';
import type { PassageReference } from './passageReference';
import {
  chapterWindowInRange,
  defaultReadingRange,
  formatReadingRange,
  normalizeReadingRange,
  type ReadingMode,
  type ReadingPosition,
  type ReadingRange,
  type ReadingScope,
} from './readingRange';

export interface ReadingRangeSettings {
  scope: ReadingScope;
  range: ReadingRange;
  mode: ReadingMode;
}

/**
 * Builds a reader that accepts only the listed words; anything else gives undefined.
 */
const oneOf =
  <T extends string>(...values: T[]) =>
  (text: string): T | undefined =>
    values.find((value) => value === text);

const readingScope = storedValue<ReadingScope>({
  key: 'kv_passage_reading_scope_v1',
  read: oneOf('book', 'bible', 'custom'),
  fallback: 'book',
});
const readingMode = storedValue<ReadingMode>({
  key: 'kv_passage_reading_mode_v1',
  read: oneOf('once', 'continuous'),
  fallback: 'continuous',
});
/**
 * `readRange` is declared further down, which works because function declarations are hoisted.
 * Null stands for a range that the user has not chosen.
 */
const customRange = storedValue<ReadingRange | null>({
  key: 'kv_passage_reading_range_v1',
  read: jsonReader(readRange),
  write: JSON.stringify,
  fallback: null,
});

function readPosition(value: unknown): ReadingPosition | undefined {
  if (!isPlainObject(value) || typeof value.book !== 'string' || !value.book) return undefined;
  // `Number` may give NaN for a missing chapter or verse. That is allowed here, because
  // `readRange` normalizes the result and turns NaN into 1.
  return { book: value.book, chapter: Number(value.chapter), verse: Number(value.verse) };
}

function readRange(value: unknown): ReadingRange | undefined {
  // A value that is no object becomes an empty one, so both ends fail in `readPosition` and no
  // separate check is needed.
  const range = isPlainObject(value) ? value : {};
  const [start, end] = [readPosition(range.start), readPosition(range.end)];
  return start && end && normalizeReadingRange({ start, end });
}

/**
 * `parsed` matters for the "book" scope, where it names the book, and for a custom scope with no
 * stored range.
 */
export function readReadingRangeSettings(parsed: PassageReference | null): ReadingRangeSettings {
  const scope = readingScope.get();
  return { scope, range: defaultReadingRange(scope, { parsed, custom: customRange.get() }), mode: readingMode.get() };
}

/** Changes some of them. False when the browser refused to keep one. */
export function saveReadingRangeSettings({ scope, range, mode }: Partial<ReadingRangeSettings>): boolean {
  // A field left undefined counts as kept. The array is built before `every` looks at it, so each
  // given field is tried even if an earlier one was refused, and those already stored are not
  // undone.
  return [
    range === undefined || customRange.set(normalizeReadingRange(range)),
    scope === undefined || readingScope.set(scope),
    mode === undefined || readingMode.set(mode),
  ].every(Boolean);
}

const oneVerse = ({ book, chapter, verse }: ReadingPosition): PassageReference => ({
  book,
  chapter,
  startVerse: verse,
  endVerse: verse,
});

/** The passage to show for a typed text, or the start of the user's own range when nothing was typed. */
export function resolvePassageViewAnchor(text: string): PassageReference | null {
  const typed = parsePassageReference(text);
  if (typed) return typed;
  const { scope, range } = readReadingRangeSettings(null);
  if (scope !== 'custom') return null;
  const { book, chapter } = range.start;
  // The window replaces the single verse, so the passage runs on to the end of the chapter or of
  // the range: 욥기 2:3 to 4:1 gives 2:3-13. If the window were null, spreading it would add nothing
  // and the single verse would remain.
  return { ...oneVerse(range.start), ...chapterWindowInRange(range, book, chapter) };
}

export function resolvePassageFromReadingRangeStart(currentBook: string): PassageReference | null {
  const { scope, range } = readReadingRangeSettings(null);
  // The range counts only if it begins in the open book; otherwise the caller goes on to the
  // beginning of that book.
  return scope === 'custom' && range.start.book === bookOfOption(currentBook) ? oneVerse(range.start) : null;
}

/** What to read aloud: the typed passage, else where the reading range begins, else the beginning of the open book. */
export function resolvePassageForReading(text: string, currentBook: string): PassageReference | null {
  const typed = resolveStudyPassage(text, currentBook);
  if (typed) return typed;
  const book = bookOfOption(currentBook);
  const bookStart = book ? oneVerse({ book, chapter: 1, verse: 1 }) : null;
  // Something was typed but gave no passage. The open book then takes priority, and a range
  // starting in another book is ignored.
  if (text.trim()) return resolvePassageFromReadingRangeStart(currentBook) ?? bookStart;
  // The empty text makes the anchor answer only for a custom scope. For the others the scope
  // decides: "book" starts at the open book, "bible" at its first book, whatever is open.
  return resolvePassageViewAnchor('') ?? oneVerse(readReadingRangeSettings(bookStart).range.start);
}

/** @public */
export function resolvePassageViewLabel(text: string): string {
  const { scope, range } = readReadingRangeSettings(null);
  // Typed text is returned trimmed but not parsed, so it may be no reference at all.
  return text.trim() || (scope === 'custom' ? formatReadingRange(range) : '');
}

/** True when a book was named, but nothing tells which passage of it. @public */
export function needsChapterVerseSelection(text: string, currentBook: string): boolean {
  // This comes first because any passage found, even the mere beginning of the open book, makes
  // the question needless. Empty text therefore gives false.
  if (resolvePassageForReading(text, currentBook)) return false;
  // The name has to fill the whole normalized input. This also catches names with a digit, such as
  // "1 Samuel", which the digit test below would turn away.
  const isBookAlone = matchLeadingBookToken(text)?.token.length === normalizeReferenceInput(text).length;
  return isBookAlone || (!/\d/.test(text) && resolveBookName(text) !== null);
}
