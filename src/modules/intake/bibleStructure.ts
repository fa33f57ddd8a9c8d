/*
 * Measures a Bible against the verse table of the 66 books and words the result for display. A
 * full bundle is checked verse by verse in validateBookStructure, while ready counts go straight
 * through countedBook; both paths end in validationOf, which adds up the books, sets the status
 * and sorts them. The filters for cut-off books and the one-line summary read only the finished
 * report.
 */
import { chooseParticles, pickLocaleText } from '../../platform';
import {
  BIBLE_BOOK_VERSE_COUNTS,
  type BibleBundle,
  type BibleChapter,
  bookIndexOf,
  KOREAN_BOOK_SET,
  KOREAN_BOOKS,
  normalizeBookValue,
} from '../../scripture/references';
import type { BookStats } from '../engine/sqlite/sqliteModuleConvert';

/**
 * versesFound counts distinct verse numbers above 0. versesExpected stays the table's count even
 * where the chapter was measured by another division.
 */
export interface ChapterIssue {
  chapter: number;
  versesFound: number;
  versesExpected: number;
  missingVerses: number[];
  extraVerses: number[];
}

export interface BookValidation {
  rawName: string;
  /**
   * Null exactly when recognized is false; validationOf relies on this to keep unknown books out
   * of its matched totals.
   */
  canonicalName: string | null;
  recognized: boolean;
  chaptersFound: number;
  chaptersExpected: number;
  versesFound: number;
  versesExpected: number;
  missingChapters: number[];
  chapterIssues: ChapterIssue[];
}

/** How a Bible compares with the 66 books, their chapters and verses. */
export interface BibleValidation {
  /**
   * Counts entries, so unrecognized books and two names for one book all add to it, while
   * canonicalBooksMatched counts a book once.
   */
  booksFound: number;
  booksExpected: number;
  canonicalBooksMatched: number;
  missingBooks: string[];
  unrecognizedBooks: string[];
  totalVerses: number;
  /**
   * Built from leastVersesOf, which takes the smaller count where a chapter has two accepted
   * divisions, so it can be below the sum of versesExpected.
   */
  expectedVersesInMatchedBooks: number;
  /** How many verses of the books that it has are there; 100 only when none is missing. */
  completenessPercent: number;
  structureStatus: 'complete' | 'partial' | 'minimal' | 'empty';
  books: BookValidation[];
  warnings: string[];
}

/**
 * Caps on the lists in a report; the length of a capped list is therefore no total. The cap on
 * verses applies to missing and extra ones separately.
 */
const MOST = { missingChapters: 20, chapterIssues: 8, verses: 12 };

/** Where sound Bibles divide a chapter otherwise than our table does: the first two English, the others Korean. */
const OTHER_LAST_VERSES: Readonly<Record<string, number>> = {
  '고린도후서 13': 14,
  '요한삼서 1': 14,
  '사무엘상 30': 30,
  '아가 6': 14,
};

const sum = (numbers: readonly number[]) => numbers.reduce((total, each) => total + each, 0);
/**
 * An unknown book gets an empty list, which makes its expected counts 0 and yields no chapter
 * issues.
 */
const verseCountsOf = (book: string) => BIBLE_BOOK_VERSE_COUNTS.get(book) ?? [];

/** How many verses a sound Bible has at least in a book. */
const leastVersesOf = (book: string) =>
  sum(verseCountsOf(book).map((count, at) => Math.min(count, OTHER_LAST_VERSES[`${book} ${at + 1}`] ?? count)));

/**
 * Counts cannot tell which chapters or verses are absent, so both lists start empty and
 * validateBookStructure fills them in. Call it through an arrow in map, since the index would
 * otherwise land in name.
 */
function countedBook(
  { book: rawName, chapterCount, verseCount }: BookStats,
  name = normalizeBookValue(rawName),
): BookValidation {
  const recognized = KOREAN_BOOK_SET.has(name);
  return {
    rawName,
    canonicalName: recognized ? name : null,
    recognized,
    chaptersFound: chapterCount,
    chaptersExpected: verseCountsOf(name).length,
    versesFound: verseCount,
    versesExpected: sum(verseCountsOf(name)),
    missingChapters: [],
    chapterIssues: [],
  };
}

export function validateBookStructure(
  rawName: string,
  canonicalName: string,
  chapters: readonly BibleChapter[],
): BookValidation {
  const placed = chapters.filter(({ chapter }) => chapter >= 1);
  const numbers = new Set(placed.map(({ chapter }) => chapter));
  // Walks the table, not the input, so a chapter that is absent also becomes an issue, with no
  // verses present. missingChapters below is drawn from these issues, and must be taken before
  // they are cut to 8.
  const issues = verseCountsOf(canonicalName).flatMap((versesExpected, index): ChapterIssue[] => {
    const chapter = index + 1;
    const present = new Set(
      placed
        .find((each) => each.chapter === chapter)
        ?.verses.map(({ verse }) => verse)
        .filter((verse) => verse > 0),
    );
    const otherLast = OTHER_LAST_VERSES[`${canonicalName} ${chapter}`];
    // The other division counts only if the chapter ends exactly on its last verse: 고린도후서 13
    // ending at 14 is measured against 14. An empty chapter has a maximum of -Infinity and falls
    // back to the table.
    const last = otherLast === Math.max(...present) ? otherLast : versesExpected;
    const missingVerses = Array.from({ length: last }, (_, verse) => verse + 1)
      .filter((verse) => !present.has(verse))
      .slice(0, MOST.verses);
    const extraVerses = [...present].filter((verse) => verse > last).slice(0, MOST.verses);
    // Both tests are needed: extra verses alone leave nothing missing but raise the size, and a
    // gap offset by one extra verse leaves the size equal.
    return present.size === last && !missingVerses.length
      ? []
      : [{ chapter, versesFound: present.size, versesExpected, missingVerses, extraVerses }];
  });
  return {
    ...countedBook(
      { book: rawName, chapterCount: numbers.size, verseCount: sum(placed.map(({ verses }) => verses.length)) },
      canonicalName,
    ),
    missingChapters: issues
      .map(({ chapter }) => chapter)
      .filter((chapter) => !numbers.has(chapter))
      .slice(0, MOST.missingChapters),
    chapterIssues: issues.slice(0, MOST.chapterIssues),
  };
}

function validationOf(books: readonly BookValidation[], remarks: readonly string[]): BibleValidation {
  const matched = new Set(books.flatMap(({ canonicalName }) => canonicalName ?? []));
  const missingBooks = KOREAN_BOOKS.filter((book) => !matched.has(book));
  const unrecognizedBooks = books.filter(({ recognized }) => !recognized).map(({ rawName }) => rawName);
  const totalVerses = sum(books.map(({ versesFound }) => versesFound));
  // Goes over the set, so a book entered under two names is expected once. Its entries are each
  // capped in present, which is why the percentage is held to 100.
  const expected = sum([...matched].map(leastVersesOf));
  // What one book has too many stands for none that another lacks.
  const present = sum(
    books.map(({ canonicalName, versesFound }) =>
      canonicalName ? Math.min(versesFound, leastVersesOf(canonicalName)) : 0,
    ),
  );
  // From counts alone chapterIssues is always empty, so there this tells only that all 66 books
  // are named and no other.
  const isWhole =
    !missingBooks.length && !unrecognizedBooks.length && books.every(({ chapterIssues }) => !chapterIssues.length);
  // Tested before isWhole, so one or two books are minimal even when each is whole.
  const isMinimal = matched.size < 3 || totalVerses < 100;
  // Unrecognized books go behind the last canonical one, sorted among themselves by name; entries
  // for the same book keep their input order.
  const place = ({ canonicalName }: BookValidation) =>
    canonicalName ? bookIndexOf(canonicalName) : KOREAN_BOOKS.length;
  const [missing, unknown] = [missingBooks.length, unrecognizedBooks.length];
  // The percentage is rounded down to one decimal, so 1999 of 2000 verses gives 99.9 and not 100.
  // With no matched book, expected is 0 and is returned itself, which avoids dividing by zero.
  return {
    booksFound: books.length,
    booksExpected: KOREAN_BOOKS.length,
    canonicalBooksMatched: matched.size,
    missingBooks,
    unrecognizedBooks,
    totalVerses,
    expectedVersesInMatchedBooks: expected,
    completenessPercent: expected && Math.min(100, Math.floor((present / expected) * 1000) / 10),
    structureStatus: !totalVerses ? 'empty' : isMinimal ? 'minimal' : isWhole ? 'complete' : 'partial',
    books: [...books].sort(
      (a, b) => place(a) - place(b) || (a.recognized ? 0 : a.rawName.localeCompare(b.rawName, 'ko')),
    ),
    warnings: [
      ...remarks,
      ...(missing
        ? [
            pickLocaleText(
              `정본 66권 중 ${missing}권이 누락되었습니다.`,
              `${missing} of the 66 canonical books are missing.`,
            ),
          ]
        : []),
      ...(unknown
        ? [
            pickLocaleText(
              `인식되지 않은 책 이름 ${unknown}개가 있습니다.`,
              `${unknown} book names were not recognized.`,
            ),
          ]
        : []),
    ],
  };
}

export function validateBibleBundleStructure(bundle: Pick<BibleBundle, 'books'>): BibleValidation {
  const books = Object.entries(bundle.books).map(([name, chapters]) =>
    validateBookStructure(name, normalizeBookValue(name), chapters),
  );
  // Unknown names are left out here because validationOf reports them in a warning of its own.
  const renamed = books
    .filter(({ rawName, canonicalName }) => canonicalName && canonicalName !== rawName)
    .map(({ rawName, canonicalName }) =>
      pickLocaleText(
        chooseParticles(`책 이름 '${rawName}' → '${canonicalName}'(으)로 인식했습니다.`),
        `Recognized book name '${rawName}' as '${canonicalName}'.`,
      ),
    );
  return validationOf(books, renamed);
}

/** The same from counts alone, without a look at single chapters. */
export const validateBibleBookSummaries = (summaries: readonly BookStats[]): BibleValidation =>
  validationOf(
    summaries.map((summary) => countedBook(summary)),
    [],
  );

/** The books that lack chapters, as the last one does in a file that was cut off. Another division of a book lacks no verse. */
export const booksLackingChapters = ({ books }: BibleValidation): BookValidation[] =>
  books.filter((book) => book.chaptersFound < book.chaptersExpected && book.versesFound < book.versesExpected);

/** Sound Bibles leave out a few verses of a book; more are gone where a file was cut off in a last chapter. */
const MOST_ABSENT = 8;

/**
 * Takes only books with enough chapters, so none is listed by booksLackingChapters as well. Of 100
 * expected verses, 92 found still pass and 91 do not.
 */
export const booksLackingVerses = ({ books }: BibleValidation): BookValidation[] =>
  books.filter(
    (book) => book.chaptersFound >= book.chaptersExpected && book.versesFound + MOST_ABSENT < book.versesExpected,
  );

const STATUS_LABELS = new Map([
  ['complete', ['정본 구조 일치', 'Canonical structure complete']],
  ['partial', ['일부 누락·불일치', 'Partial / mismatched']],
  ['minimal', ['최소 분량', 'Minimal content']],
  ['empty', ['구절 없음', 'No verses']],
]);

/**
 * A status without a label is returned unchanged.
 */
export const bibleStructureStatusLabel = (status: string, korean = true): string =>
  STATUS_LABELS.get(status)?.[korean ? 0 : 1] ?? status;

/** One line on a Bible's report; null when it has no verses to tell of. */
export function summarizeBibleValidation(
  report: { bibleValidation?: BibleValidation; indexedVerseCount?: number; verseCount?: number },
  korean = true,
): string | null {
  // A validation takes precedence over the plain counts, and its percentage covers only the
  // matched books, not all 66.
  if (report.bibleValidation) {
    const { canonicalBooksMatched, booksExpected, totalVerses, completenessPercent: percent } = report.bibleValidation;
    const [books, verses] = [`${canonicalBooksMatched}/${booksExpected}`, Number(totalVerses).toLocaleString()];
    return korean
      ? `책 ${books}권 · 구절 ${verses}개 (그 책들의 ${percent}%)`
      : `Books ${books} · ${verses} verses (${percent}% of those books)`;
  }
  // An indexed count of 0 is kept, since ?? skips only null and undefined: 0 indexed with a
  // verseCount of 50 gives null.
  const count = report.indexedVerseCount ?? report.verseCount ?? 0;
  if (count <= 0) return null;
  return korean ? `구절 ${count.toLocaleString()}개 저장됨` : `${count.toLocaleString()} verses indexed`;
}
