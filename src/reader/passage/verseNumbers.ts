import type { VersionPassage } from '../../scripture';

/** "03", or "3:36" in a passage over several chapters. */
export const paddedVerseNumber = (num: string): string => num.padStart(2, '0');

/** Chapter and verse as one number to sort by. */
const position = (num: string) => num.split(':').reduce((chapters, part) => chapters * 1000 + Number(part), 0);

/** The verses that any of the translations has, in their order. */
export const comparedVerseNumbers = (passages: readonly VersionPassage[]): string[] =>
  [...new Set(passages.flatMap(({ verses }) => verses.map(({ num }) => num)))].sort(
    (a, b) => position(a) - position(b),
  );
