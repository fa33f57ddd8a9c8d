import { longestWordFinder, words } from '../wordList';
import { KOREAN_SPACING_WORDS } from './knownWords';
import { splitRun } from './splitRun';

const KOREAN_PARTICLES_ALL = words(`
으로부터 에서부터 에게는 이라고 에게서 으로써 으로서 이라는 라는 라고 으로 에게 에서 부터 까지
처럼 보다 마다 이나 한테 께서 이라 나 은 는 이 가 을 를 에 의 로 와 과 도 만 께
`);
const KOREAN_COPULA_ENDINGS = words('이십니다 입니다 이었다 였으며 이라고 이라는 이며 이고 이다');
export const KOREAN_NUMBER_WORDS = words('하나 한 두 세 네 다섯 여섯 일곱 여덟 아홉 열');

/** Split off the run they lead, longest first. */
const KOREAN_LEADING_WORDS = words(`
그러므로 그리고 그러나 그런데 그래서 하지만 그러면 니므롯 따라서 이것은 급속히 특이한 또한 많은
모든 가장 이런 저런 그런 고대 그는 그후 번성 언어 분산 바벨 함의 홍수 야생 매우
`);
const KOREAN_PARTICLES_NO_SPLIT = words(`
으로부터 에서부터 에게서 이라고 이라는 으로 에게 에서 부터 까지 처럼 보다 마다 이나 은 는 이 가
을 를 에 의 로 와 과 도 만
`);

export const SPACING_WORDS = new Set(KOREAN_SPACING_WORDS);
const longestSpacingWord = longestWordFinder(KOREAN_SPACING_WORDS.filter((word) => word.length > 1));
const copulaAt = (run: string, at: number) => KOREAN_COPULA_ENDINGS.find((ending) => run.startsWith(ending, at));

/** The known word at a position, with the ending or particle that belongs to it. */
function matchSpacingWordAt(run: string, at: number): string | undefined {
  // One syllable alone is a word only at either end of the run.
  const isAtEnd = at === 0 || at === run.length - 1;
  const syllable = run.charAt(at);
  const word = longestSpacingWord(run, at) ?? (isAtEnd && SPACING_WORDS.has(syllable) ? syllable : undefined);
  if (!word) return undefined;
  const end = at + word.length;
  const copula = copulaAt(run, end);
  if (copula) return word + copula;
  const isNumber = KOREAN_NUMBER_WORDS.includes(word);
  const particle = KOREAN_PARTICLES_ALL.find(
    (particle) => run.startsWith(particle, end) && !(particle === '이' && (isNumber || copulaAt(run, end + 1))),
  );
  return word + (particle ?? '');
}

/** The words of a run that consists of known ones, with their particles; null for any other. */
export function splitKnownWords(run: string): string[] | null {
  const pieces: string[] = [];
  for (let at = 0; at < run.length; at += pieces.at(-1)?.length ?? 0) {
    const piece = matchSpacingWordAt(run, at);
    if (!piece) return null;
    pieces.push(piece);
  }
  return pieces;
}

const segmentHangulRun = (run: string): string =>
  SPACING_WORDS.has(run) ? run : splitRun(run, matchSpacingWordAt, '이그저');

/** Puts the blanks back into Korean that lost them: 성서는가장놀라운. */
export const segmentLongHangulRuns = (text: string): string => text.replace(/[가-힣]{4,}/g, segmentHangulRun);

const NUMBER_WORD_BEFORE_THIS = new RegExp(`(${KOREAN_NUMBER_WORDS.join('|')})이(?=[가-힣])`, 'g');

export const splitNumberWordDemonstrative = (text: string): string => text.replace(NUMBER_WORD_BEFORE_THIS, '$1 이');

/** Puts a blank after words that lead a run, unless the run is whole as it stands. */
export function leadingWordSplitter(
  leadingWords: readonly string[],
  isWhole: (run: string, rest: string) => boolean,
): (text: string) => string {
  const patterns = leadingWords.map((word) => new RegExp(`(?<![가-힣])(${word})([가-힣]{2,})`, 'g'));
  const split = (run: string, word: string, rest: string) => (isWhole(run, rest) ? run : `${word} ${rest}`);
  return (text) => patterns.reduce((result, pattern) => result.replace(pattern, split), text);
}

export const splitLeadingConjunctions = leadingWordSplitter(
  KOREAN_LEADING_WORDS,
  (run, rest) => SPACING_WORDS.has(run) || KOREAN_PARTICLES_NO_SPLIT.some((particle) => rest.startsWith(particle)),
);
