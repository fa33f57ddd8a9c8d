import { collapseSpaces } from '../../platform';

export interface OcrCorrectionPair {
  original: string;
  corrected: string;
}

const LONGEST = 120;
const SENTENCE_CUT = /(?<=[.!?。]\s|\n)/;
const wordsOf = (text: string) => text.split(/\s+/).filter(Boolean);

function differingMiddles(a: string, b: string): [string, string] {
  const shorter = Math.min(a.length, b.length);
  let [start, end] = [0, 0];
  while (start < shorter && a[start] === b[start]) start++;
  while (end < shorter - start && a.at(-1 - end) === b.at(-1 - end)) end++;
  const middle = (text: string) => collapseSpaces(text.slice(start, text.length - end));
  return [middle(a), middle(b)];
}

const isLearnable = (original: string, corrected: string): boolean =>
  original.length >= 2 &&
  corrected !== '' &&
  corrected !== original &&
  Math.max(original.length, corrected.length) <= LONGEST &&
  /[\p{L}\p{N}]/u.test(original);

function compare(read: string, mended: string): OcrCorrectionPair[] {
  if (!read || !mended || read === mended) return [];
  const [readWords, mendedWords] = [wordsOf(read), wordsOf(mended)];
  if (readWords.length === 1 && mendedWords.length > 1 && mendedWords.join('') === readWords[0])
    return [{ original: readWords[0], corrected: mendedWords.join(' ') }];
  const [original, corrected] = differingMiddles(read, mended);
  if (isLearnable(original, corrected)) return [{ original, corrected }];
  if (original.length <= 2 && corrected.length <= 2) return [];
  const cuts: [string[], string[]][] = [
    [read.split(SENTENCE_CUT), mended.split(SENTENCE_CUT)],
    [readWords, mendedWords],
  ];
  const [before = [], after = []] = cuts.find(([a, b]) => a.length > 1 && a.length === b.length) ?? [];
  return before.flatMap((piece, index) => compare(piece, after[index] ?? ''));
}

const LONGEST_CHANGE = 40;

/** Where a change ends: when only blanks differed, or both texts go on with the same two words; one comes by chance. */
function nextAlike(before: readonly string[], after: readonly string[]): [before: number, after: number] {
  for (let words = 1; words <= LONGEST_CHANGE; words++)
    for (let at = 0; at <= words; at++) {
      const other = words - at;
      const isParted = at > 0 && other > 0 && before.slice(0, at).join('') === after.slice(0, other).join('');
      if (isParted || (before[at] === after[other] && before[at + 1] === after[other + 1])) return [at, other];
    }
  return [before.length, after.length];
}

/** Both texts in their order, cut where the words that changed begin and end. */
function alignedWords(before: string, after: string): OcrCorrectionPair[] {
  const pairs: OcrCorrectionPair[] = [];
  let [left, right] = [wordsOf(before), wordsOf(after)];
  while (left.length || right.length) {
    const same = left.findIndex((word, at) => word !== right[at]);
    const alike = same < 0 ? left.length : same;
    const words = left.slice(0, alike).join(' ');
    if (words) pairs.push({ original: words, corrected: words });
    [left, right] = [left.slice(alike), right.slice(alike)];
    if (!left.length && !right.length) break;
    const [mine, other] = nextAlike(left, right);
    pairs.push({ original: left.slice(0, mine).join(' '), corrected: right.slice(0, other).join(' ') });
    [left, right] = [left.slice(mine), right.slice(other)];
  }
  return pairs;
}

/** Every place where the words of a text changed, in their order. */
export const changedWords = (before: string, after: string): OcrCorrectionPair[] =>
  alignedWords(before, after).filter(({ original, corrected }) => original !== corrected);

/** The text before, with only those of its changes that are accepted. */
export const withAcceptedChanges = (
  before: string,
  after: string,
  accepts: (change: OcrCorrectionPair) => boolean,
): string =>
  alignedWords(before, after)
    .map((pair) => (pair.original === pair.corrected || accepts(pair) ? pair.corrected : pair.original))
    .filter(Boolean)
    .join(' ');

/** The short pairs that explain how a person corrected a text, each once. @public */
export function extractOcrCorrectionPairs(ocrText: string, correctedText: string): OcrCorrectionPair[] {
  const pairs = ocrText.trim() && correctedText.trim() ? compare(ocrText, correctedText) : [];
  return [...new Map(pairs.map((pair) => [JSON.stringify(pair), pair])).values()];
}
