import { BOOKS } from './bibleBooks';
import { KOREAN_BOOK_NAMES, KOREAN_BOOK_TOKEN_PATTERN } from './bookNames';
import { BREAK } from './brokenReferences';
import {
  KOREAN_VERSE_REF_PATTERN,
  PARENTHESIZED_REFS_PATTERN,
  RANGE_SIGNS,
  VERSE_REF_PATTERN,
} from './referencePatterns';
import { normalizeReferenceText, type ProtectedText, placeholderFor } from './referenceText';

const SHORT_ENGLISH_NAMES =
  'Chron Cor Thess Tim Pet Phil Eph Gal Col Phlm Heb Rev Gen Exod Ex Lev Num Deut Josh Judg Sam Neh Est Psalm Ps Prov ' +
  'Eccl Song Isa Jer Lam Ezek Dan Hos Obad Mic Nah Hab Zeph Hag Zech Mal Matt Mt Mk Lk Jn Rom Jas';

const englishNames = new Set([
  ...BOOKS.map(({ englishNames: [name] }) => name.replace(/^\d /, '')),
  ...SHORT_ENGLISH_NAMES.split(' '),
]);
export const ENGLISH_BOOK = `(?<![a-z])(?:[1-3]\\s*)?(?:${[...englishNames].sort((a, b) => b.length - a.length).join('|')})`;
export const KOREAN_BOOK = `(?<![가-힣])(?:${KOREAN_BOOK_TOKEN_PATTERN})`;

const FURTHER_VERSES = String.raw`(?:\s*,\s*\d{1,3}(?:\s*[${RANGE_SIGNS}]\s*\d{1,3})?(?!\s*[\d:：]))*`;
const KOREAN_REFERENCE = `${KOREAN_BOOK}\\s*${VERSE_REF_PATTERN}(?:\\s*;\\s*${VERSE_REF_PATTERN})*`;
const KOREAN_CHAPTER_AND_VERSE = `(?<![가-힣])(?:${KOREAN_BOOK_NAMES.join('|')})\\s*${KOREAN_VERSE_REF_PATTERN}`;
const ENGLISH_VERSES = `${VERSE_REF_PATTERN}${FURTHER_VERSES}`;
const ENGLISH_REFERENCE = `${ENGLISH_BOOK}\\.?\\s*${ENGLISH_VERSES}(?:\\s*;\\s*(?:${ENGLISH_BOOK}\\.?\\s*)?${ENGLISH_VERSES})*`;

/** The parentheses belong to the reference only when it fills them. */
const alsoInParentheses = (pattern: string) => `\\(\\s*(?:${pattern})\\s*\\)|${pattern}`;

const KOREAN_REFERENCES = new RegExp(alsoInParentheses(KOREAN_REFERENCE), 'g');
const ALL_REFERENCES = new RegExp(
  [KOREAN_CHAPTER_AND_VERSE, KOREAN_REFERENCE, ENGLISH_REFERENCE].map(alsoInParentheses).join('|'),
  'gi',
);

const BETWEEN_VERSES = new RegExp(String.raw`(?<=\d)\s*[${RANGE_SIGNS}]\s*(?=\d)`, 'g');

/** "( 요3 : 16 ~18;4:1 )" becomes "(요 3:16-18; 4:1)". */
export const normalizeScriptureReference = (reference: string): string =>
  reference
    .replace(/\s*[:：]\s*/g, ':')
    .replace(BETWEEN_VERSES, '-')
    .replace(/\s*;\s*/g, '; ')
    .replace(/\s+/g, ' ')
    .replace(/([가-힣]) ?(?=\d)/, '$1 ')
    .replace(/^\( | \)$/g, (edge) => edge.trim());

const TORN_PARENTHESES = new RegExp(
  `\\(\\s*(${KOREAN_BOOK}\\s*${VERSE_REF_PATTERN})\\s*\\)\\s*;\\s*(${VERSE_REF_PATTERN})\\s*\\)`,
  'g',
);
const BREAK_AFTER_ENGLISH_BOOK = new RegExp(`(${ENGLISH_BOOK})\\.?${BREAK}(?=${VERSE_REF_PATTERN})`, 'gi');

/** Mends references that were broken across lines, in both languages, and writes the Korean ones evenly. @public */
export const joinBrokenScriptureLineBreaks = (text: string): string =>
  normalizeReferenceText(text)
    .replace(TORN_PARENTHESES, '($1; $2)')
    .replace(BREAK_AFTER_ENGLISH_BOOK, '$1 ')
    .replace(KOREAN_REFERENCES, normalizeScriptureReference);

/** Hides every reference behind a placeholder, so that no rule for sentences cuts one; `restoreScriptureRefs` undoes it. */
export function protectWrittenReferences(text: string): ProtectedText {
  const refs: string[] = [];
  const hide = (reference: string) => placeholderFor(refs.push(reference.replace(/\s+/g, ' ')) - 1);
  return { text: text.replace(ALL_REFERENCES, hide).replace(PARENTHESIZED_REFS_PATTERN, hide), refs };
}
