import { CodedError, pickLocaleText } from '../../../platform';
import { columnsOf } from './wrappedLines';

const FEWEST_LINES = 10;
const NARROWEST = 16;

interface Pair {
  left: number;
  right: number;
}

const most = (pairs: readonly Pair[], is: (pair: Pair) => boolean) => pairs.filter(is).length * 2 > pairs.length;

/**
 * Two columns side by side: most lines have a gap that ends at the same place, between texts that fill their columns. The
 * terms of a list are shorter, and their texts longer.
 */
function areInColumns(lines: readonly string[], lengthOf: (text: string) => number): boolean {
  const gaps = new Map<number, Pair[]>();
  for (const line of lines) {
    const [before = '', left = ''] = /^(.*\S)?\s{2,}(?=\S)/.exec(line) ?? [];
    const end = lengthOf(before);
    if (end < NARROWEST) continue;
    const alike = gaps.get(end) ?? [];
    alike.push({ left: lengthOf(left), right: lengthOf(line.slice(before.length)) });
    gaps.set(end, alike);
  }
  const fewest = Math.max(FEWEST_LINES, lines.length / 2);
  return [...gaps].some(([end, pairs]) => {
    const widest = Math.max(...pairs.map(({ left }) => left));
    return pairs.length >= fewest && most(pairs, ({ left, right }) => left > widest * 0.7 && right <= end * 1.2);
  });
}

/** Read from left to right, the lines of two columns would be nobody's text. */
export function inOneColumn(lines: readonly string[]): readonly string[] {
  const filled = lines.filter((line) => line.trim());
  const gapped = filled.filter((line) => line.trimStart().includes('  '));
  if (gapped.length * 2 < filled.length) return lines;
  if (!areInColumns(filled, (text) => text.length) && !areInColumns(filled, columnsOf)) return lines;
  throw new CodedError(
    'TWO_COLUMNS',
    pickLocaleText(
      '글이 두 단으로 나란히 놓여 있어 차례대로 읽을 수 없습니다. 한 단으로 바꾸어 저장한 뒤 다시 가져와 주세요.',
      'The text stands in two columns side by side and cannot be read in order. Save it in one column and import it again.',
    ),
  );
}
