import { KOREAN_BOOK_SET } from './bibleBooks';
import {
  bookNamePattern,
  KOREAN_VERSE_REF_PATTERN,
  PARENTHESIZED_REFS_PATTERN,
  RANGE_SIGNS,
  VERSE_REF_PATTERN,
} from './referencePatterns';

// Spaces are told from line ends, so that a long run of empty lines is tried once and not from each of its places.
export const BREAK = String.raw`[^\S\n]*\n\s*`;
const pattern = (text: string) => new RegExp(text, 'g');

export const normalizeLineEnds = (text: string): string => text.replace(/\r\n?/g, '\n');

const RANGE_SIGN = pattern(String.raw`\s*[${RANGE_SIGNS}]\s*`);

/** "( 3 ： 16 ~ 18 ,4:1 )" becomes "(3:16-18, 4:1)". */
export const canonicalizeParenthesizedRefs = (list: string): string =>
  `(${list
    .slice(1, -1)
    .replace(/\s*[:：]\s*/g, ':')
    .replace(RANGE_SIGN, '-')
    .replace(/\s*,\s*/g, ', ')
    .replace(/\s+/g, ' ')
    .trim()})`;

const BROKEN_LIST = pattern(`(${VERSE_REF_PATTERN})\\s*,${BREAK}(?=${VERSE_REF_PATTERN})`);
const BREAK_AFTER_OPENING = pattern(`\\(${BREAK}(?=${VERSE_REF_PATTERN})`);
const BREAK_BEFORE_CLOSING = pattern(`(${VERSE_REF_PATTERN})${BREAK}\\)`);

/** Puts references back on one line that a page had broken at a comma or a parenthesis. */
export function joinBrokenReferenceLists(text: string): string {
  if (!text.trim()) return text;
  return normalizeLineEnds(text)
    .replace(BROKEN_LIST, '$1, ')
    .replace(BREAK_AFTER_OPENING, '(')
    .replace(BREAK_BEFORE_CLOSING, '$1)')
    .replace(PARENTHESIZED_REFS_PATTERN, canonicalizeParenthesizedRefs);
}

const BROKEN_NAME = pattern(`(누가|마가|마태|요한|베드로|사도)${BREAK}(복음|일서|이서|삼서|전서|후서|행전)\\s*(?=\\d)`);
const BREAK_AFTER_BOOK = pattern(
  `(${bookNamePattern})(?:(?:\\s*,)?${BREAK}(?=${VERSE_REF_PATTERN})|${BREAK}(?=${KOREAN_VERSE_REF_PATTERN}))`,
);
const BREAK_BEFORE_BOOK = pattern(`,${BREAK}(${bookNamePattern})\\s*(?=${VERSE_REF_PATTERN})`);
const BREAK_AFTER_MARK = pattern(`([(,，])${BREAK}(?=${VERSE_REF_PATTERN})`);
const BREAK_BEFORE_COLON = pattern(`(\\d{1,3})${BREAK}[:：]\\s*(?=\\d)`);

/** Puts a book name and its chapter and verse back on one line. */
export function joinBrokenBookReferences(text: string): string {
  if (!text.trim()) return text;
  return normalizeLineEnds(text)
    .replace(BROKEN_NAME, (found, start: string, end: string) =>
      KOREAN_BOOK_SET.has(start + end) ? `${start}${end} ` : found,
    )
    .replace(BREAK_AFTER_BOOK, '$1 ')
    .replace(BREAK_BEFORE_BOOK, ', $1 ')
    .replace(BREAK_AFTER_MARK, '$1 ')
    .replace(BREAK_BEFORE_CLOSING, '$1)')
    .replace(BREAK_BEFORE_COLON, '$1:');
}
