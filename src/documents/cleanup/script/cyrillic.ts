import { tidyPunctuation } from '../punctuation';
import { joinSpacedCyrillic } from '../spacedLetters';
import { longestWordFinder, words } from '../wordList';

const longestRussianWord = longestWordFinder(
  words(`
предисловие культура общество страница введение русском господь церковь история человек библия
любовь текст жизнь слово книга глава вера это бог мир
`),
);

/** Splits a run at its known words; one alone may be part of a longer word. */
function splitCyrillicRun(run: string): string {
  const lower = run.toLowerCase();
  const pieces: string[] = [];
  let leftover = '';
  let known = 0;
  for (let at = 0; at < run.length; ) {
    const length = longestRussianWord(lower, at)?.length;
    if (length) {
      if (leftover) pieces.push(leftover);
      leftover = '';
      pieces.push(run.slice(at, at + length));
      known++;
    } else leftover += run.charAt(at);
    at += length ?? 1;
  }
  if (leftover) pieces.push(leftover);
  return known >= 2 ? pieces.join(' ') : run;
}

export const repairCyrillicOcrText = (text: string): string =>
  tidyPunctuation(joinSpacedCyrillic(text).replace(/\p{Script=Cyrillic}{6,}/gu, splitCyrillicRun))
    .replace(/[ \t]{2,}/g, ' ')
    .trim();
