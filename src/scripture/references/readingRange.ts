/*
 * Works out which verses of a chapter are to be read and which chapter follows, for a range that
 * may cross books. A range is normalized wherever it is used, so callers may pass ends that are
 * reversed or out of bounds. A chapter is first cut to the range and then, if it is the one on
 * screen, to the passage shown there. The choice of the next chapter compares these two windows,
 * to tell a passage being read from a full chapter. All functions are pure and keep no state
 * between calls.
 */
import { bookIndexOf, chapterCountOfBook, KOREAN_BOOKS, versesInChapter } from './bibleBooks';
import { type PassageReference, passageEndChapter, type VerseRange, verseRangeInChapter } from './passageReference';

/**
 * Chapter and verse count from 1. Values outside the book are tolerated here and pulled in by
 * `clampPosition`.
 */
export interface ReadingPosition {
  book: string;
  chapter: number;
  verse: number;
}

/** A stretch of the Bible to read in, chapter after chapter. */
export interface ReadingRange {
  start: ReadingPosition;
  /**
   * Inclusive: the verse at the end is still read.
   */
  end: ReadingPosition;
}

/** "custom" is the range that the user has chosen. */
export type ReadingScope = 'book' | 'bible' | 'custom';
/** At the end of the range: begin again, or stop. */
export type ReadingMode = 'continuous' | 'once';

export interface ReadingView {
  /** The passage on screen; it narrows the reading of its own chapter. */
  viewPassage?: PassageReference | null;
  /** The range alone decides, whatever is on screen. */
  useCustomRangeOnly?: boolean;
}

/**
 * The start of the "bible" scope, and the fallback when no book can be found for the others.
 */
const FIRST_BOOK = '창세기';

/**
 * Cuts off fractions and forces the value into 1 to `most`. `|| 1` catches NaN, which would
 * otherwise pass through both `Math.max` and `Math.min`; so NaN and 0 give 1, and 99 with a `most`
 * of 26 gives 26.
 */
const within = (value: number, most: number) => Math.min(most, Math.max(1, Math.trunc(value) || 1));

function clampPosition({ book, chapter, verse }: ReadingPosition): ReadingPosition {
  // The chapter has to be settled first, because the verse limit depends on it: 창세기 60:99 becomes
  // chapter 50 and then verse 26.
  const inBook = within(chapter, chapterCountOfBook(book));
  return { book, chapter: inBook, verse: within(verse, versesInChapter(book, inBook)) };
}

/**
 * Sorts by book order, then chapter, then verse; `||` moves on only when the difference so far is
 * 0. Negative means that `a` comes first.
 */
const comparePositions = (a: ReadingPosition, b: ReadingPosition) =>
  bookIndexOf(a.book) - bookIndexOf(b.book) || a.chapter - b.chapter || a.verse - b.verse;

/** Both ends inside the Bible, the earlier one first. */
export function normalizeReadingRange(range: ReadingRange): ReadingRange {
  const start = clampPosition(range.start);
  const end = clampPosition(range.end);
  // Swapping comes after clamping, since clamping can change which end is earlier.
  return comparePositions(start, end) > 0 ? { start: end, end: start } : { start, end };
}

/**
 * `endVerse` counts in the last chapter of the passage, so 1:30-2:3 ends at 2:3. A list of verses
 * gives only its first range.
 */
export function readingRangeFromPassage(passage: PassageReference): ReadingRange {
  const { book, chapter, startVerse, endVerse } = passage;
  return normalizeReadingRange({
    start: { book, chapter, verse: startVerse },
    end: { book, chapter: passageEndChapter(passage), verse: endVerse },
  });
}

function readingRangeOfBooks(first: string, last: string): ReadingRange {
  const chapter = chapterCountOfBook(last);
  return {
    start: { book: first, chapter: 1, verse: 1 },
    end: { book: last, chapter, verse: versesInChapter(last, chapter) },
  };
}

export function defaultReadingRange(
  scope: ReadingScope,
  { parsed, custom }: { parsed?: PassageReference | null; custom?: ReadingRange | null } = {},
): ReadingRange {
  // `at(-1)` may be undefined for the type checker, hence the second fallback.
  if (scope === 'bible') return readingRangeOfBooks(FIRST_BOOK, KOREAN_BOOKS.at(-1) ?? FIRST_BOOK);
  // The stored range wins over the parsed passage; the passage serves only when no range is
  // stored.
  if (scope === 'custom' && custom) return normalizeReadingRange(custom);
  if (scope === 'custom' && parsed) return readingRangeFromPassage(parsed);
  // For the "book" scope a parsed passage decides before the custom range does. The custom scope
  // arrives here only when it has neither, and then the parenthesis is false and the first book is
  // taken.
  const book = (scope === 'book' && (parsed?.book ?? custom?.start.book)) || FIRST_BOOK;
  return readingRangeOfBooks(book, book);
}

const isChapter = (place: { book: string; chapter: number }, book: string, chapter: number) =>
  place.book === book && place.chapter === chapter;

/** The verses of a chapter that lie in the range; null when none does. */
export function chapterWindowInRange(range: ReadingRange, book: string, chapter: number): VerseRange | null {
  const { start, end } = normalizeReadingRange(range);
  const lastVerse = versesInChapter(book, chapter);
  // The chapter is outside if its last verse comes before the start or its first verse after the
  // end. With 창세기 1:5 to 3:10, chapter 4 fails the second test, as 4:1 comes after 3:10.
  if (comparePositions({ book, chapter, verse: lastVerse }, start) < 0) return null;
  if (comparePositions({ book, chapter, verse: 1 }, end) > 0) return null;
  return {
    startVerse: isChapter(start, book, chapter) ? start.verse : 1,
    endVerse: isChapter(end, book, chapter) ? end.verse : lastVerse,
  };
}

export const rangeContainsChapter = (range: ReadingRange, book: string, chapter: number): boolean =>
  chapterWindowInRange(range, book, chapter) !== null;

/** The verses to read of a chapter: those in the range, and on screen when the chapter is the one on screen. */
export function readingWindowInChapter(
  range: ReadingRange,
  book: string,
  chapter: number,
  viewPassage: PassageReference | null,
  { useCustomRangeOnly = false }: Pick<ReadingView, 'useCustomRangeOnly'> = {},
): VerseRange | null {
  const window = chapterWindowInRange(range, book, chapter);
  // Null here means that the screen has no say: nothing is shown, another chapter is shown, or the
  // range alone decides. A passage running over several chapters narrows only the chapter in which
  // it begins.
  const seen =
    viewPassage && !useCustomRangeOnly && isChapter(viewPassage, book, chapter)
      ? verseRangeInChapter(viewPassage, chapter)
      : null;
  if (!window || !seen) return window;
  // Takes the overlap of both windows. An open end from `verseRangeInChapter` is harmless, because
  // the smaller end wins.
  const startVerse = Math.max(window.startVerse, seen.startVerse);
  const endVerse = Math.min(window.endVerse, seen.endVerse);
  // Without a common verse the result is null, not a window whose end lies before its start.
  return startVerse <= endVerse ? { startVerse, endVerse } : null;
}

export function readingPassageInChapter(
  ...[range, book, chapter, viewPassage, options]: Parameters<typeof readingWindowInChapter>
): PassageReference | null {
  const window = readingWindowInChapter(range, book, chapter, viewPassage, options);
  return window && { book, chapter, ...window };
}

export interface BookChapter {
  book: string;
  chapter: number;
}

function chapterAfter(book: string, chapter: number): BookChapter | null {
  // An unknown book has index -1, and adding 1 below would wrongly lead to the first book.
  if (bookIndexOf(book) < 0) return null;
  if (chapter < chapterCountOfBook(book)) return { book, chapter: chapter + 1 };
  const nextBook = KOREAN_BOOKS[bookIndexOf(book) + 1];
  return nextBook ? { book: nextBook, chapter: 1 } : null;
}

/**
 * Checks only the chapter that follows, not the given one. So the chapter just before a range
 * leads into it.
 */
export function nextChapterInRange(range: ReadingRange, book: string, chapter: number): BookChapter | null {
  const next = chapterAfter(book, chapter);
  return next && rangeContainsChapter(range, next.book, next.chapter) ? next : null;
}

/** What to read after this chapter; null to stop. */
export function nextReadingChapter(
  range: ReadingRange,
  book: string,
  chapter: number,
  mode: ReadingMode,
  { viewPassage = null, useCustomRangeOnly }: ReadingView = {},
): BookChapter | null {
  const inRange = chapterWindowInRange(range, book, chapter);
  const onScreen = readingWindowInChapter(range, book, chapter, viewPassage, { useCustomRangeOnly });
  // True only when the screen leaves out verses that the range includes. With chapter 2 of 창세기
  // fully in range, 1 to 25, a view of 4 to 7 narrows it; a view of the whole chapter does not,
  // and reading goes on.
  const narrowed =
    inRange && onScreen && (onScreen.startVerse > inRange.startVerse || onScreen.endVerse < inRange.endVerse);
  // A narrowed passage is a unit of its own: it is repeated or reading stops, and the range does
  // not move on.
  if (narrowed) return mode === 'once' ? null : { book, chapter };
  const { start, end } = normalizeReadingRange(range);
  // Only the chapter holding the end of the range gets to the mode below. Elsewhere a null means
  // that the next chapter lies outside the range.
  if (!isChapter(end, book, chapter)) return nextChapterInRange(range, book, chapter);
  return mode === 'once' ? null : { book: start.book, chapter: start.chapter };
}

const positionText = ({ book, chapter, verse }: ReadingPosition) => `${book} ${chapter}:${verse}`;

export function formatReadingRange(range: ReadingRange): string {
  const { start, end } = normalizeReadingRange(range);
  // A range of one verse prints as a single position, without the tilde.
  return comparePositions(start, end) === 0 ? positionText(start) : `${positionText(start)} ~ ${positionText(end)}`;
}
