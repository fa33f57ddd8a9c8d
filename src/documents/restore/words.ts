import { collapseSpaces } from '../../platform';

export const endsWithSentencePunctuation = (text: string): boolean =>
  /[.!?。！？؟؛…]["')\]}」』»]*$/.test(text.trimEnd().slice(-12));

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
  return start !== undefined && end !== undefined && (NEVER_ALONE.test(end) || words?.has(start + end) === true);
}
