import { breaksKoreanWord, wordsInsideLine } from '../../restore';

/** Two lines of one paragraph. */
export type Break = readonly [line: string, next: string];

const PAIRS = /[가-힣](?=(\s?)([가-힣]))/g;

/** How often two syllables are to be expected beside each other, also where these two never met. */
function expectationOf(pairs: readonly string[]): (pair: string) => number {
  const counts = new Map<string, number>();
  const keysOf = ([first = '', second = '']: string) => [first + second, `${first} `, ` ${second}`];
  for (const key of pairs.flatMap(keysOf)) counts.set(key, (counts.get(key) ?? 0) + 1);
  return (pair) => {
    const [met = 0, first = 0, second = 0] = keysOf(pair).map((key) => counts.get(key) ?? 0);
    return met + ((first + 0.5) * (second + 0.5)) / (pairs.length + 1);
  };
}

const LEAST_SHARE = 0.35;

/**
 * Word processors break Korean lines inside words too, and no PDF tells where. The syllables that meet at a break are
 * judged by how such stand inside the lines: in one word, or with a blank between them.
 */
export function koreanWordBreaks(lines: readonly string[], breaks: readonly Break[]): (...lines: Break) => boolean {
  const pairs = lines.flatMap((line) =>
    Array.from(line.matchAll(PAIRS), ([first, blank = '', second = '']) => ({ pair: first + second, blank })),
  );
  const [inWord, apart] = [false, true].map((hasBlank) =>
    expectationOf(pairs.filter(({ blank }) => (blank !== '') === hasBlank).map(({ pair }) => pair)),
  );
  const words = new Set(lines.flatMap(wordsInsideLine));
  const pairAt = (...[line, next]: Break) => line.slice(-1) + next.charAt(0);
  const isInWord = (...lines: Break) => {
    const pair = pairAt(...lines);
    if (!/^[가-힣]{2}$/.test(pair)) return false;
    return breaksKoreanWord(...lines, words) || (inWord?.(pair) ?? 0) > (apart?.(pair) ?? 0);
  };
  const korean = breaks.filter((lines) => /^[가-힣]{2}$/.test(pairAt(...lines)));
  // Where words are kept whole, a few look as if they weren't.
  return korean.filter((lines) => isInWord(...lines)).length > LEAST_SHARE * korean.length ? isInWord : () => false;
}
