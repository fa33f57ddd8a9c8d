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

/** The short pairs that explain how a person corrected a text, each once. */
export function extractOcrCorrectionPairs(ocrText: string, correctedText: string): OcrCorrectionPair[] {
  const pairs = ocrText.trim() && correctedText.trim() ? compare(ocrText, correctedText) : [];
  return [...new Map(pairs.map((pair) => [JSON.stringify(pair), pair])).values()];
}
