import { words } from '../wordList';

const KOREAN_JOIN_ENDINGS = words(`
으므로 지만 이며 이고 이라 이나 에서 으로 에게 하며 하고 하면 하여 되었 되어 였던 였다 겠다
어서 아서 으나 으니 도록 라서 니까 들이 들은 들을 들의 는가 습니 려고 거든 거나
`);

const KNOWN_JOINED_WORDS = new Set(
  words(`
성경 성서 하나님 예수 그리스도 프로그램 사람들이 기록했지만 기적이며 수세기 수세기에 사람들
사람들에게 끝날까지 단한권 단한권의 세상 인간 한민족 말씀 복음 교회 성령 구약 신약 십자가 권의
놀라운 페이지 페이지로 핸드북 단위 단위로 고고학 고고학적 교회사 교회사의 수집 수집하기 충심 충심을
다하여 대하여 하고 증가시킬
`),
);

const SHORT_PARTICLE = /^[을를은는이가에의로와과도만]$/;
const LINE_BREAK = /\r\n|[\r\n\u2028\u2029]/;
const SENTENCE_END = /[.!?。！？]["')\]]*$/;

const SPLIT_ENDINGS = KOREAN_JOIN_ENDINGS.map((ending) => new RegExp(`([가-힣])[ \\t]+(${ending})`, 'g'));
// The second branch steps over a word that no short word follows.
const SHORT_WORD_AFTER = /([가-힣]+)[ \t]+([가-힣]{1,3})(?=[ \t.,!?。！？]|$)|[가-힣]+/g;

export const shouldJoinKoreanFragments = (left: string, right: string): boolean =>
  /[가-힣]$/.test(left) &&
  /^[가-힣]/.test(right) &&
  (KNOWN_JOINED_WORDS.has(left + right) || KOREAN_JOIN_ENDINGS.some((ending) => right.startsWith(ending)));

/** How much of the next word belongs to the word before the break. */
export function mergeSplitKoreanPrefix(word: string, next: string): { merged: string; remainder: string } | null {
  for (let length = next.length; length > 0; length--) {
    const prefix = next.slice(0, length);
    if (shouldJoinKoreanFragments(word, prefix)) return { merged: word + prefix, remainder: next.slice(length) };
  }
  return null;
}

/** Two lines as parts of one. A word that the break cut in two ends the first part. */
function joinTwoLines(previous: string, next: string): string[] {
  const [, head = '', lastWord = ''] = /^(.*\s)?(\S+)$/s.exec(previous) ?? [];
  const [, firstWord = '', rest = ''] = /^(\S+)(.*)$/s.exec(next) ?? [];
  const split = mergeSplitKoreanPrefix(lastWord, firstWord);
  if (!split) return [previous, next];
  const particle = SHORT_PARTICLE.test(split.remainder) ? split.remainder : '';
  const remainder = particle ? rest : split.remainder + rest;
  return [head + split.merged + particle, remainder.trimStart()].filter(Boolean);
}

/** Joins lines that were broken inside a sentence, also inside a Korean word. Blank lines and sentence ends stay. */
export function joinBrokenLines(text: string): string {
  const lines: string[][] = [];
  for (const line of text.split(LINE_BREAK)) {
    const parts = lines.at(-1);
    const last = parts?.pop()?.trimEnd();
    if (parts && last && line.trim() && !SENTENCE_END.test(last)) {
      parts.push(...joinTwoLines(last, line.trimStart()));
    } else {
      parts?.push(last ?? '');
      lines.push([line.trim() && line]);
    }
  }
  return lines.map((parts) => parts.join(' ')).join('\n');
}

/** Puts endings and short words back on the word that a blank cut them from: 사람 들이. */
export function attachKoreanParticles(text: string): string {
  const joined = SPLIT_ENDINGS.reduce((result, gap) => result.replace(gap, '$1$2'), text);
  return joined.replace(SHORT_WORD_AFTER, (place, word?: string, short?: string) =>
    word && short && shouldJoinKoreanFragments(word, short) ? word + short : place,
  );
}
