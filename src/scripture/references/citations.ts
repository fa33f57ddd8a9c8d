import { buildBookTokenList, KOREAN_BOOK_NAMES, KOREAN_BOOK_TOKEN_PATTERN } from './bookNames';
import { canonicalizeParenthesizedRefs } from './brokenReferences';
import { KOREAN_VERSE_REF_PATTERN, PARENTHESIZED_REFS_PATTERN, VERSE_REF_PATTERN } from './referencePatterns';
import { normalizeReferenceText, type ProtectedText } from './referenceText';

const ENGLISH_BOOK = [
  ...new Set(
    buildBookTokenList()
      .map(({ token }) => token.replace(/^\d\s*/, ''))
      .filter((token) => /^[A-Z][A-Za-z ]+$/.test(token)),
  ),
].join('|');
const ENGLISH_NAME = `(?<![A-Za-z])(?:[1-3]\\s*)?(?:${ENGLISH_BOOK})`;
const MORE_VERSES = '(?:\\s*,\\s*\\d{1,3}(?:\\s*[-–—~]\\s*\\d{1,3})?(?!\\s*[:：]|\\d))*';
const ENGLISH_ONE = `${ENGLISH_NAME}\\.?\\s*${VERSE_REF_PATTERN}${MORE_VERSES}`;

const KOREAN_COLON_FORM = `${VERSE_REF_PATTERN}(?:\\s*;\\s*${VERSE_REF_PATTERN})*`;
const KOREAN_CITATION = `(?:${KOREAN_BOOK_TOKEN_PATTERN})\\s*${KOREAN_COLON_FORM}`;
const KOREAN_FULL_CITATION = `(?:${KOREAN_BOOK_NAMES.join('|')})\\s*${KOREAN_VERSE_REF_PATTERN}`;
const ENGLISH_CITATION = `${ENGLISH_ONE}(?:\\s*;\\s*(?:${VERSE_REF_PATTERN}${MORE_VERSES}|${ENGLISH_ONE}))*`;

/** Only both parentheses belong to a citation; "(see John 3:16)" keeps its own. */
const withParentheses = (citation: string, flags = 'g') =>
  new RegExp(`\\(\\s*(?:${citation})\\s*\\)|${citation}`, flags);
const KOREAN_CITATIONS = withParentheses(KOREAN_CITATION);
const ALL_CITATIONS = withParentheses(`(?:${KOREAN_FULL_CITATION}|${KOREAN_CITATION}|${ENGLISH_CITATION})`, 'gi');

const STRAY_CLOSING = new RegExp(
  `(\\((?:${KOREAN_BOOK_TOKEN_PATTERN})\\s*${VERSE_REF_PATTERN})\\s*\\)\\s*;\\s*(${VERSE_REF_PATTERN}\\s*\\))`,
  'g',
);
const BREAK_INSIDE = new RegExp(
  `(?:(${KOREAN_BOOK_TOKEN_PATTERN})|(${ENGLISH_NAME})\\.?)[^\\S\\n]*\\n\\s*(?=${VERSE_REF_PATTERN})`,
  'gi',
);
const LEADING_KOREAN_BOOK = new RegExp(`^(\\(?)(${KOREAN_BOOK_TOKEN_PATTERN})\\s*(?=\\d)`);

/** "( 요3 : 16 ~ 18 ;4:1 )" becomes "(요 3:16-18; 4:1)". */
export const normalizeScriptureReference = (citation: string): string =>
  citation
    .replace(/\s*[:：]\s*/g, ':')
    .replace(/\s*[-–—~]\s*/g, '-')
    .replace(/\s*;\s*/g, '; ')
    .replace(/\s+/g, ' ')
    .replace(/^\( | \)$/g, (edge) => edge.trim())
    .replace(LEADING_KOREAN_BOOK, '$1$2 ')
    .trim();

/** Joins references that a page had broken, with their book, and writes Korean ones in one way. */
export const joinBrokenScriptureLineBreaks = (text: string): string =>
  normalizeReferenceText(text)
    .replace(STRAY_CLOSING, '$1; $2')
    .replace(BREAK_INSIDE, (_, korean?: string, english?: string) => `${korean ?? english} `)
    .replace(KOREAN_CITATIONS, normalizeScriptureReference);

/** Hides every reference behind a placeholder, until `restoreScriptureRefs`, so that nothing splits the text inside it. */
export function protectCitations(text: string): ProtectedText {
  const refs: string[] = [];
  const hide = (citation: string) => {
    refs.push(citation);
    return `\uE000${refs.length - 1}\uE001`;
  };
  const hidden = joinBrokenScriptureLineBreaks(text)
    .replace(ALL_CITATIONS, (citation) => hide(normalizeScriptureReference(citation)))
    .replace(PARENTHESIZED_REFS_PATTERN, (list) => hide(canonicalizeParenthesizedRefs(list)));
  return { text: hidden, refs };
}
