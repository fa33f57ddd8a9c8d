import { HANDBOOK_SAMPLE_PHRASES, HANDBOOK_SAMPLE_WORDS } from './books/handbookWords';
import { KOREAN_NUMBER_WORDS } from './knownWordSpacing';
import {
  KOREAN_CONJUNCTIONS,
  SEGMENT_BASE_WORDS,
  SEGMENT_ENDINGS,
  SEGMENT_EXTRA_WORDS,
  SEGMENT_PARTICLES,
} from './segmentWords';

const LONGEST_PIECE = 12;
let dictionary: ReadonlySet<string> | undefined;

/** The listed words, and what is left of them without their particles. */
export function segmentWords(): ReadonlySet<string> {
  if (dictionary) return dictionary;
  const words = new Set([
    ...SEGMENT_BASE_WORDS,
    ...HANDBOOK_SAMPLE_WORDS,
    ...HANDBOOK_SAMPLE_PHRASES,
    ...SEGMENT_EXTRA_WORDS,
    ...SEGMENT_PARTICLES,
    ...SEGMENT_ENDINGS,
    ...KOREAN_CONJUNCTIONS,
  ]);
  // The loop also visits the stems that it adds.
  for (const word of words)
    for (const particle of SEGMENT_PARTICLES)
      if (word.endsWith(particle) && word.length >= particle.length + 2) words.add(word.slice(0, -particle.length));
  dictionary = words;
  return words;
}

const isKnownKoreanWord = (word: string): boolean =>
  segmentWords().has(word) ||
  SEGMENT_ENDINGS.some(
    (ending) =>
      word.endsWith(ending) && word.length >= ending.length + 2 && segmentWords().has(word.slice(0, -ending.length)),
  );

function scoreKoreanSegment(piece: string): number {
  if (segmentWords().has(piece)) return piece.length + 2;
  if (SEGMENT_ENDINGS.some((ending) => piece.endsWith(ending))) return 3;
  return KOREAN_NUMBER_WORDS.includes(piece) ? 2 : -1;
}

/** The run split into its likeliest words; null when it is a word itself or holds too little that is known. */
export function segmentKoreanWord(run: string): string | null {
  if (run.length < 4 || isKnownKoreanWord(run)) return null;
  // The best split from each position on, found from the end backwards.
  const best: ({ score: number; piece: string } | undefined)[] = Array(run.length);
  const scoreFrom = (at: number) => (at === run.length ? 0 : best[at]?.score);
  for (let start = run.length - 1; start >= 0; start--) {
    for (let length = 1; length <= Math.min(LONGEST_PIECE, run.length - start); length++) {
      const piece = run.slice(start, start + length);
      const pieceScore = scoreKoreanSegment(piece);
      const rest = scoreFrom(start + length);
      const isUnknownInside = pieceScore <= 0 && start + length < run.length;
      if (rest === undefined || (isUnknownInside && (length < 2 || length > 4))) continue;
      const score = pieceScore + rest;
      if (score > (best[start]?.score ?? Number.NEGATIVE_INFINITY)) best[start] = { score, piece };
    }
  }
  if ((scoreFrom(0) ?? 0) < 0.45 * run.length) return null;
  const pieces: string[] = [];
  for (let at = 0; at < run.length; at += pieces.at(-1)?.length ?? run.length) pieces.push(best[at]?.piece ?? '');
  return pieces.length >= 2 ? pieces.join(' ') : null;
}
