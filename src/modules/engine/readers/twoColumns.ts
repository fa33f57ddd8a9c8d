import { CodedError, pickLocaleText } from '../../../platform';
import { columnsOf } from './wrappedLines';

const FEWEST_LINES = 10;
const NARROWEST = 20;

/** Where the last wide gap of a line ends, counted as it is shown, and how much of the room before it is filled. */
function gapIn(line: string, lengthOf: (text: string) => number): { end: number; filled: number } | null {
  const [before, left = ''] = /^(.*\S)?\s{2,}(?=\S)/.exec(line) ?? [];
  const end = lengthOf(before ?? '');
  return end < NARROWEST ? null : { end, filled: lengthOf(left) / end };
}

/** Two columns side by side: most lines have a gap that ends at the same place, and text that fills the room before it. */
function areInColumns(lines: readonly string[], lengthOf: (text: string) => number): boolean {
  const gaps = new Map<number, { lines: number; full: number }>();
  for (const line of lines) {
    const gap = gapIn(line, lengthOf);
    if (!gap) continue;
    const alike = gaps.get(gap.end) ?? { lines: 0, full: 0 };
    alike.lines++;
    if (gap.filled > 0.7) alike.full++;
    gaps.set(gap.end, alike);
  }
  const fewest = Math.max(FEWEST_LINES, lines.length / 2);
  return [...gaps.values()].some((alike) => alike.lines >= fewest && alike.full * 2 > alike.lines);
}

/** Read from left to right, the lines of two columns would be nobody's text. */
export function inOneColumn(lines: readonly string[]): readonly string[] {
  const filled = lines.filter((line) => line.trim());
  const gapped = filled.filter((line) => line.includes('  ', NARROWEST));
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
