import { longestWordFinder, words } from '../wordList';

const longestRussianWord = longestWordFinder(
  words(`
предисловие культура общество страница введение русском господь церковь история человек библия
любовь текст жизнь слово книга глава вера это бог мир
`),
);

/** Splits a run that consists of known words; any other may be a word that begins like one of them. */
function splitCyrillicRun(run: string): string {
  const lower = run.toLowerCase();
  const pieces: string[] = [];
  for (let at = 0; at < run.length; at += pieces.at(-1)?.length ?? 0) {
    const word = longestRussianWord(lower, at);
    if (!word) return run;
    pieces.push(run.slice(at, at + word.length));
  }
  return pieces.join(' ');
}

export const splitCyrillicRuns = (text: string): string => text.replace(/\p{Script=Cyrillic}{6,}/gu, splitCyrillicRun);
