import { countedIn } from './runningVerses';

const FIRST_NUMBER = /^\s*(\d{1,3})(?=\s*["“'‘(]?\p{L})/u;

/** "2 Thou therefore … 2 And the things": many print the number of a chapter in place of its first verse's. */
export const withFirstVerses = (lines: readonly string[]): readonly string[] =>
  lines.map((line) => {
    const [all = '', number] = FIRST_NUMBER.exec(line) ?? [];
    return Number(number) > 1 && countedIn(line.slice(all.length), 1) > 2 ? line.replace(all, `${number}:1`) : line;
  });
