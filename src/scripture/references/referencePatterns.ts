import { KOREAN_BOOK_TOKENS } from './bookNames';

/** What people write between the first verse and the last, for a class of a pattern. Korean documents have several waves. */
export const RANGE_SIGNS = '-\u2010\u2011–—~∼〜～';

/** Pattern texts for references in running text, to be put into larger patterns. */
export const VERSE_REF_PATTERN = String.raw`\d{1,3}\s*[:：]\s*\d{1,3}(?:\s*[${RANGE_SIGNS}]\s*\d{1,3}(?!\d))?`;
export const KOREAN_VERSE_REF_PATTERN = String.raw`\d{1,3}\s*장\s*\d{1,3}\s*절`;

/** "(3:16, 4:1-5)", without a book name inside. */
export const PARENTHESIZED_REFS_PATTERN = new RegExp(
  String.raw`\(\s*${VERSE_REF_PATTERN}(?:\s*,\s*${VERSE_REF_PATTERN})*\s*\)`,
  'g',
);

/** Any Korean book name or abbreviation, even with spaces or line breaks between its letters. */
export const bookNamePattern: string = KOREAN_BOOK_TOKENS.map((name) => [...name].join(String.raw`\s*`)).join('|');
