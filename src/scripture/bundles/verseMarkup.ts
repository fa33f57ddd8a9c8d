import { OT_BOOK_COUNT } from '../references';

const steps = (first: number, last: number) =>
  Array.from({ length: (last - first) / 10 + 1 }, (_, index) => first + index * 10);

/** The book numbers of MyBible modules, in canonical order. The gaps are books outside the canon. */
const MYBIBLE_BOOK_NUMBERS = [...steps(10, 160), 190, ...steps(220, 260), ...steps(290, 310), ...steps(330, 730)];

/** The place of a book among the 66, from 1. */
export function bookIndexFromMyBibleNumber(number: number): number | null {
  return MYBIBLE_BOOK_NUMBERS.indexOf(number) + 1 || null;
}

/** @public */
export const isMyBibleNewTestamentNumber = (number: number): boolean =>
  MYBIBLE_BOOK_NUMBERS.indexOf(number) >= OT_BOOK_COUNT;

/**
 * Whether the distinct values of a book column are MyBible numbers and not 1 to 66.
 * `forced`: the database has the format's own table of books, so a few small values are enough.
 */
export function looksLikeMyBibleBookNumbers(numbers: readonly number[], forced = false): boolean {
  const positive = numbers.filter((number) => Number.isFinite(number) && number > 0);
  if (!positive.length || !positive.every(Number.isInteger)) return false;
  const tens = positive.filter((number) => number % 10 === 0).length / positive.length;
  return Math.max(...positive) > 66 ? tens >= 0.75 : forced && tens === 1;
}

// Two characters that Unicode reserves for use inside a program stand for the signs of our own tokens meanwhile.
const TOKEN_START = '\uFDD0';
const TOKEN_END = '\uFDD1';

/** "H0430, 7225" in an Old Testament verse are two Hebrew numbers. */
const strongTokens = (content: string, testament: 'ot' | 'nt') =>
  content
    .split(/[\s,;]+/)
    .map((piece) => piece.match(/^([HG]?)0*(\d{1,5})$/i))
    .filter((match) => match !== null)
    .map(([, letter, number]) => {
      const language = letter?.toUpperCase() || (testament === 'nt' ? 'G' : 'H');
      return TOKEN_START + language + number + TOKEN_END;
    })
    .join('');

/** The marks for a word's Strong's numbers, which files write as "H430", "strong:G1063" or "1063". */
export const strongsMarks = (numbers: string, testament: 'ot' | 'nt'): string =>
  asMarks(strongTokens(numbers.replaceAll('strong:', ''), testament));

const asMarks = (text: string) => text.replaceAll(TOKEN_START, '<W').replaceAll(TOKEN_END, '>');

const STRONGS = /\s*<W([GH])0*(\d{1,5})>/g;

const STRONGS_IN_A_ROW = /(?:\s*<W[GH]\d{1,5}>)+(?=([\p{L}\p{N}\p{Ps}\p{Pi}]?))/gu;

/** The words of a verse alone. The number of a word that has no translation may stand right before the next word. */
export const withoutStrongs = (text: string): string =>
  text.includes('<W')
    ? text.replace(STRONGS_IN_A_ROW, (marks, next: string) => (next && /\s/.test(marks) ? ' ' : '')).trimStart()
    : text;

/** The Hebrew sign of the object and the Greek article. They stand before the number of the word that they are with. */
const IS_WITH_ANOTHER = /^(?:H853|G3588)$/;

/** The words before each of a verse's Strong's numbers; the last may have none. */
export function wordsWithStrongs(text: string): { word: string; strong?: string }[] {
  const words: { word: string; strong?: string }[] = [];
  let from = 0;
  for (const { 0: mark, 1: letter, 2: number, index } of text.matchAll(STRONGS)) {
    const stretch = text.slice(from, index).trim();
    from = index + mark.length;
    // A number names the word before it, not all that stands since the last one.
    const [, before = '', word = ''] = /^(.*?)([\p{L}\p{M}\d'’-]*)[^\p{L}\p{M}\d]*$/su.exec(stretch) ?? [];
    if (before.trim()) words.push({ word: before.trim() });
    const last = words.at(-1);
    if (word) words.push({ word, strong: `${letter}${number}` });
    else if (last && IS_WITH_ANOTHER.test(last.strong ?? '')) last.strong = `${letter}${number}`;
  }
  const rest = text.slice(from).trim();
  return rest ? [...words, { word: rest }] : words;
}

/** HTML has the same tag for words that are struck through. */
export const hasStrongsTags = (text: string): boolean => /<S>\s*[GH]?\d/i.test(text);

/** The plain text of a MyBible verse, its Strong's numbers as <WG3056> or <WH430>. */
export function stripVerseMarkup(text: string, testament: 'ot' | 'nt'): string {
  const plain = text
    .replace(/<S>([^<]*)<\/S>/gi, (_, content: string) => strongTokens(content, testament))
    .replace(/<([fnhm])(?:\s[^>]*)?>.*?<\/\1>/gis, '')
    .replace(/<\/?(?:pb|br|p)(?:[\s/][^>]*)?>/gi, ' ')
    // "<셀라>" is a word of the verse.
    .replace(/<(?!\p{Lo})[^>]*>/gu, '')
    .replace(/&nbsp;/gi, ' ')
    .replace(/&amp;/gi, '&')
    .replace(/&lt;/gi, '<')
    .replace(/&gt;/gi, '>');
  return asMarks(plain).replace(/\s+/g, ' ').trim();
}
