import { countedIn } from './runningVerses';

const FIRST_NUMBER = /^\s*(\d{1,3})(?=\s*["“'‘(]?\p{L})/u;

/** "2 Thou therefore … 2 And the things": many print the number of a chapter in place of its first verse's. */
export function withFirstVerses(lines: readonly string[]): readonly string[] {
  const begins = new Set<number>();
  let chapter = 0;
  for (const [at, line] of lines.entries()) {
    const [all = '', number] = FIRST_NUMBER.exec(line) ?? [];
    const isNext = Number(number) === 1 || Number(number) === chapter + 1;
    if (!isNext || countedIn(line.slice(all.length), 1) < 3) continue;
    chapter = Number(number);
    begins.add(at);
  }
  // In any other text each of them is 1.
  const isChapter = [...begins].some((at) => !/^\s*1\D/.test(lines[at] ?? ''));
  return isChapter ? lines.map((line, at) => (begins.has(at) ? line.replace(FIRST_NUMBER, '$1:1 ') : line)) : lines;
}
