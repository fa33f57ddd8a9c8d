import { KOREAN_BOOK_NAMES } from './bookNames';
import {
  canonicalizeParenthesizedRefs,
  joinBrokenBookReferences,
  joinBrokenReferenceLists,
  normalizeLineEnds,
} from './brokenReferences';
import { PARENTHESIZED_REFS_PATTERN, RANGE_SIGNS } from './referencePatterns';

const HANGUL = '[가-힣]';

/**
 * When the spaced letters of a book name are that book and not other words:
 * short names only before a number ("사사 기간"), and a last syllable apart may begin the next word ("에베소 서머나").
 */
function splitNamePattern(name: string): string {
  const letters = [...name];
  const loose = letters.join('\\s*');
  const last = letters.pop();
  // "누가 복음을 전하랴" asks who will preach.
  if (name === '누가복음' || name.length < 3) return `${loose}(?=\\s*\\d)`;
  if (name.length === 3) return `${loose}(?=\\s*\\d)|${[...name].join('\\s+')}(?!${HANGUL})`;
  return /[기상하서]$/.test(name) ? `${letters.join('\\s*')}(?:${last}|\\s+${last}(?!${HANGUL}))` : loose;
}
const SPLIT_BOOK_NAME = new RegExp(`(?<!${HANGUL})(?:${KOREAN_BOOK_NAMES.map(splitNamePattern).join('|')})`, 'g');

/** Joins book names that a page had torn apart: "창 세 기 1:1". */
export const rejoinSplitBookNames = (text: string): string =>
  text.replace(SPLIT_BOOK_NAME, (name) => name.replace(/\s+/g, ''));

const LOOSE_COLON = /(?<=(?<!\d)\d{1,3})(?:\s+[:：]\s*|[:：]\s+|：)(?=\d{1,3}(?!\d))/g;
const LOOSE_RANGE = new RegExp(String.raw`(?<!\d)(\d{1,3}:\d{1,3})\s*[${RANGE_SIGNS}]\s*(\d{1,3})(?!\d)`, 'g');

/** "3 : 16 - 18" becomes "3:16-18". */
export const tightenVerseRanges = (text: string): string =>
  text.replace(LOOSE_COLON, ':').replace(LOOSE_RANGE, '$1-$2');

/** Mends the references in a text that was taken from a page. */
export function normalizeReferenceText(text: string): string {
  if (!text.trim()) return text;
  const named = rejoinSplitBookNames(normalizeLineEnds(text));
  const joined = joinBrokenBookReferences(joinBrokenReferenceLists(named));
  return tightenVerseRanges(rejoinSplitBookNames(joined));
}

const REF_PLACEHOLDER_START = '\uE000';
const REF_PLACEHOLDER_END = '\uE001';
export const placeholderFor = (index: number): string => `${REF_PLACEHOLDER_START}${index}${REF_PLACEHOLDER_END}`;
const PLACEHOLDER = new RegExp(`${REF_PLACEHOLDER_START}(\\d+)${REF_PLACEHOLDER_END}`, 'g');

export interface ProtectedText {
  text: string;
  /** What each placeholder stands for. */
  refs: string[];
}

/** Hides "(3:16, 4:1-5)" behind placeholders, so that nothing splits the text at its colons, commas and dashes. @public */
export function protectScriptureRefs(text: string): ProtectedText {
  const refs: string[] = [];
  const hidden = normalizeReferenceText(text).replace(PARENTHESIZED_REFS_PATTERN, (list) =>
    placeholderFor(refs.push(canonicalizeParenthesizedRefs(list)) - 1),
  );
  return { text: hidden, refs };
}

export const restoreScriptureRefs = (text: string, refs: readonly string[]): string =>
  refs.length ? text.replace(PLACEHOLDER, (_, index: string) => refs[Number(index)] ?? '') : text;
