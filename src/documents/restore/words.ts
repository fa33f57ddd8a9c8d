import { collapseSpaces } from '../../platform';

const listOf = (words: string) => words.split(' ');

export const KOREAN_PARTICLES = listOf('은 는 이 가 을 를 에 에서 에게 께 로 으로 와 과 도 만 까지 부터 보다 처럼');
export const KOREAN_ENDINGS = listOf(
  '습니다 였습니다 했습니다 합니다 됩니다 하였다 했다 된다 이다 였다 하며 하고 하여 하게 되는 되었다',
);

export const isHangulOnly = (text: string): boolean => /^\p{Script=Hangul}+$/u.test(text);

export const endsWithSentencePunctuation = (text: string): boolean =>
  /[.!?。！？؟؛…]["')\]}」』»]*$/.test(text.trimEnd().slice(-12));

export function splitWordCoreAndSuffix(word: string): { core: string; suffix: string } {
  const suffix = /[,.!?;:。！？؟؛،)"'\]}」』»]*$/.exec(word.slice(1))?.[0] ?? '';
  return { core: word.slice(0, word.length - suffix.length), suffix };
}

const LONGEST_HEADING = 32;
const HEADING =
  /(?:머리말|서문|서론|개요|소개|추천사|감사의 ?글|(?:들어가는|감수자의|저자의|편집자의) ?말)$|^(?:제 ?\d+ ?[장부편]|chapter \d+|foreword|preface|introduction|acknowledge?ments?)$/i;

export function isFrontMatterHeading(text: string): boolean {
  const line = collapseSpaces(text);
  return line.length <= LONGEST_HEADING && HEADING.test(line);
}

/** The Korean words that a book prints inside its lines, where no line break can have cut them. */
export type BookWords = ReadonlySet<string>;

export const wordsInsideLine = (line: string): string[] => line.match(/(?<=[^가-힣])[가-힣]+(?=[^가-힣])/g) ?? [];

/** Left on their own they would count as damage, and the repairs would guess at a good sentence. */
const NEVER_ALONE = /^(?:을|를|는|습니다|입니다)$/;

/** Korean is broken anywhere, without a hyphen: whether the break between these lines lies inside a word. */
export function breaksKoreanWord(line: string, nextLine: string, words?: BookWords): boolean {
  const start = /[가-힣]+$/.exec(line.slice(-40))?.[0];
  const end = /^[가-힣]+/.exec(nextLine)?.[0];
  if (!start || !end) return false;
  if (words) return words.has(start + end) || NEVER_ALONE.test(end);
  const { core } = splitWordCoreAndSuffix(nextLine.split(' ', 1)[0] ?? '');
  return (
    isHangulOnly(core) && (KOREAN_PARTICLES.includes(core) || KOREAN_ENDINGS.some((ending) => core.startsWith(ending)))
  );
}
