import { toNfc } from '../../platform';
import {
  type BibleBook,
  BOOKS,
  bookIndexOf,
  bookNameFromNumber,
  bookNameFromUsfmCode,
  KOREAN_BOOKS,
} from './bibleBooks';
import { isOutsideCanon } from './booksOutsideCanon';

/** One way to write a book. */
export interface BookToken {
  readonly book: string;
  readonly token: string;
}

export interface BookNameResolution {
  canonical: string | null;
  /** The input with tidy spaces; decimal text for a number. */
  raw: string;
  /** Says what was taken for what; absent when the input was canonical already. */
  repair?: string;
}

const tokensOf = (names: (book: BibleBook) => readonly string[]): BookToken[] =>
  BOOKS.flatMap((book) => names(book).map((token) => ({ book: book.name, token })));
const longestFirst = (tokens: BookToken[]) => tokens.sort((a, b) => b.token.length - a.token.length);

/** Understood before a chapter, but too short to name a book by itself. */
const SHORT_LUKE = { book: '누가복음', token: '누' };

/** Longest first, so that a pattern made of them never stops at a shorter name. */
export const KOREAN_BOOK_NAMES: readonly string[] = [...KOREAN_BOOKS].sort((a, b) => b.length - a.length);
export const KOREAN_BOOK_TOKENS: readonly string[] = longestFirst([
  ...tokensOf((book) => [...book.koreanAbbreviations, book.name]),
  SHORT_LUKE,
]).map(({ token }) => token);
export const KOREAN_BOOK_TOKEN_PATTERN = KOREAN_BOOK_TOKENS.join('|');

const BOOK_MATCH_TOKENS = longestFirst([
  ...tokensOf((book) => [book.name]),
  ...tokensOf((book) => book.englishNames),
  ...tokensOf((book) => book.koreanAbbreviations),
  ...tokensOf((book) => book.englishAbbreviations),
  ...tokensOf((book) => [book.code]),
]);
export const buildBookTokenList = (): BookToken[] => [...BOOK_MATCH_TOKENS];

const LONGEST_TOKEN = BOOK_MATCH_TOKENS[0]?.token.length ?? 0;
const TOKEN_BY_TEXT = new Map([...BOOK_MATCH_TOKENS, SHORT_LUKE].map((entry) => [entry.token.toLowerCase(), entry]));

/** The longest way to write a book with which the text begins, when the text ends there or `next` follows. */
export function leadingBookToken(text: string, next: RegExp): BookToken | null {
  const start = text.slice(0, LONGEST_TOKEN).toLowerCase();
  for (let end = start.length; end > 0; end--) {
    if (end < text.length && !next.test(text.charAt(end))) continue;
    const found = TOKEN_BY_TEXT.get(start.slice(0, end));
    if (found) return found;
  }
  return null;
}

/** "II Kings", "2 Kings" and "2kings" are one name. */
export const englishKey = (text: string): string =>
  text
    .replace(/^(i{1,3})\s+/i, (_, roman: string) => String(roman.length))
    .toLowerCase()
    .replace(/[.\s]/g, '');

export const KOREAN_BOOK_ABBREVIATIONS: Readonly<Record<string, string>> = Object.fromEntries(
  tokensOf((book) => book.koreanAbbreviations).map(({ token, book }) => [token, book]),
);

const BOOK_BY_KOREAN = new Map(
  tokensOf((book) => [book.name, ...book.koreanAbbreviations]).map(({ token, book }) => [token, book]),
);
const BOOK_BY_ENGLISH = new Map(
  tokensOf((book) => [...book.englishNames, ...book.englishAbbreviations]).map(({ token, book }) => [
    englishKey(token),
    book,
  ]),
);

/** Foreign names often begin with the book's code: Exode, Matthieu, Romanos. */
function bookByCodePrefix(text: string): string | null {
  const book = bookNameFromUsfmCode(text.slice(0, 3).toUpperCase());
  if (!book || isOutsideCanon(text)) return null;
  // "Judges 4" begins like Jude.
  return leadingBookToken(text, /[\s\d]/)?.book ?? book;
}

const SHORT_CODE = /^[1-3]?[a-z]{2,3}$/i;

/** Without `allowCodePrefix` only short words such as "1Jn" may stand for a code, so "Prologue" isn't Proverbs. */
export function canonicalBookName(text: string, allowCodePrefix = true): string | null {
  const known = BOOK_BY_KOREAN.get(text) ?? BOOK_BY_ENGLISH.get(englishKey(text));
  if (known) return known;
  if (/^\d+$/.test(text)) return bookNameFromNumber(Number(text));
  return allowCodePrefix || SHORT_CODE.test(text) ? bookByCodePrefix(text) : null;
}

const tidy = (value: unknown) => toNfc(value).replace(/\s+/g, ' ').trim();

export function resolveCanonicalBookName(value: unknown): BookNameResolution {
  const raw = tidy(value);
  if (typeof value === 'number') {
    const canonical = bookNameFromNumber(value);
    return canonical ? { canonical, raw, repair: `${raw} → ${canonical}` } : { canonical, raw };
  }
  const canonical = raw ? canonicalBookName(raw) : null;
  return canonical && canonical !== raw ? { canonical, raw, repair: `"${raw}" → ${canonical}` } : { canonical, raw };
}

/** The book that a text names or begins with: "창세기3", "Song of Solomon 2". */
export function resolveBookName(text: string): string | null {
  const { canonical, raw } = resolveCanonicalBookName(text);
  if (canonical || !raw || isOutsideCanon(raw)) return canonical;
  return leadingBookToken(raw, /[\s\d]/)?.book ?? null;
}

/** The book that a heading line names; null for lines that hold a reference or a number. */
export function resolveBookHeading(line: string | null | undefined): string | null {
  const heading = tidy(line)
    .replace(/^#+\s*/, '')
    .replace(/^book\s+(of\s+)?/i, '')
    .replace(/[.:;,]+$/, '')
    .trim();
  if (!heading || /\d\s*[:장절]/.test(heading) || /^\d+$/.test(heading)) return null;
  return canonicalBookName(heading, false);
}

/** The names under which foreign sources store a book, the canonical one first. */
export function bookNameVariants(name: string): string[] {
  const canonical = resolveCanonicalBookName(name).canonical ?? name.normalize('NFC');
  return [canonical, ...(BOOKS[bookIndexOf(canonical)]?.koreanAbbreviations ?? [])];
}
