import { matchesKoreanStemAt } from '../koreanWordMatch';

/** Words that the user mended by hand, with what they became. */
export type LearnedCorrections = ReadonlyMap<string, string>;

const LEARNABLE = /^(?:[가-힣]{2,}|(?=(?: ?[가-힣]){3})[가-힣]+(?: [가-힣]+)+|(?![가-힣]+$)[\p{L}\p{N}]{4,})$/u;

/** Only whole words of some length can be corrected everywhere: 주, 1 and 이 것 stand in too many others. */
export const isLearnableWord = (text: string): boolean => LEARNABLE.test(text);

const LETTER = /[\p{L}\p{N}]/u;

/** Whether a word stands here by itself; particles may follow it. */
const standsAt = (text: string, at: number, word: string): boolean =>
  !LETTER.test(text.charAt(at - 1)) &&
  (/[가-힣]$/.test(word) ? matchesKoreanStemAt(text, at, word) : !LETTER.test(text.charAt(at + word.length)));

/** A text can pass through here again: 예수님 → 주 예수님 must leave 주 예수님 alone. */
function correct(text: string, original: string, corrected: string): string {
  const stretches = corrected.includes(original) ? text.split(corrected) : [text];
  return stretches
    .map((stretch) =>
      stretch.replaceAll(original, (found, at: number) => (standsAt(stretch, at, original) ? corrected : found)),
    )
    .join(corrected);
}

/** Longer words go first, so that a short one doesn't spoil them. */
export const applyOcrLearnedCorrections = (text: string, corrections: LearnedCorrections): string =>
  [...corrections]
    .filter(([original]) => isLearnableWord(original))
    .sort(([a], [b]) => b.length - a.length)
    .reduce((result, [original, corrected]) => correct(result, original, corrected), text);
