import { mapWithPauses, visitWithPauses } from '../../../platform';
import { breaksKoreanWord, wordsInsideLine } from '../../restore';

/** Two lines of one paragraph. */
export type Break = readonly [line: string, next: string];

/** Korean letters, or a number and its unit. */
const PAIR = /^[가-힣0][가-힣]$/;
const PAIRS = /[가-힣0](?=(\s?)([가-힣]))/g;
const withOneDigit = (text: string) => text.replace(/\d/g, '0');

class SyllablePairs {
  private readonly counts = new Map<string, number>();
  private total = 0;

  private keysOf([first = '', second = '']: string): string[] {
    return [first + second, `${first} `, ` ${second}`];
  }

  add(pair: string): void {
    this.total++;
    for (const key of this.keysOf(pair)) this.counts.set(key, (this.counts.get(key) ?? 0) + 1);
  }

  /** How often two syllables are to be expected beside each other, also where these two never met. */
  expected(pair: string): number {
    const [met = 0, first = 0, second = 0] = this.keysOf(pair).map((key) => this.counts.get(key) ?? 0);
    return met + ((first + 0.5) * (second + 0.5)) / (this.total + 1);
  }
}

const LEAST_SHARE = 0.35;

/**
 * Word processors break Korean lines inside words too, and no PDF tells where. The syllables that meet at a break are
 * judged by how such stand inside the lines: in one word, or with a blank between them.
 */
export async function koreanWordBreaks(
  lines: readonly string[],
  breaks: readonly Break[],
): Promise<(...lines: Break) => boolean> {
  const [inWord, apart] = [new SyllablePairs(), new SyllablePairs()];
  const words = new Set<string>();
  await visitWithPauses(lines, (line) => {
    for (const [first, blank, second = ''] of withOneDigit(line).matchAll(PAIRS))
      (blank ? apart : inWord).add(first + second);
    for (const word of wordsInsideLine(line)) words.add(word);
  });
  const pairAt = (...[line, next]: Break) => withOneDigit(line.slice(-1)) + next.charAt(0);
  const isInWord = (...lines: Break) => {
    const pair = pairAt(...lines);
    if (!PAIR.test(pair)) return false;
    return breaksKoreanWord(...lines, words) || inWord.expected(pair) > apart.expected(pair);
  };
  const korean = breaks.filter((lines) => PAIR.test(pairAt(...lines)));
  // Where words are kept whole, a few look as if they weren't.
  const areInWord = await mapWithPauses(korean, (lines) => isInWord(...lines));
  return areInWord.filter(Boolean).length > LEAST_SHARE * korean.length ? isInWord : () => false;
}
