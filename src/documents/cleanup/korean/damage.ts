/** What good Korean text never shows: a glyph for a lost syllable, words spaced letter by letter, a particle on its own. */
const DAMAGE = new RegExp(
  [
    '[가-힣][\uFFFD□■?][가-힣]',
    '公公',
    '(?<![가-힣])[가-힣](?:[ \\t][가-힣](?![가-힣])){5}',
    '(?<=[가-힣][ \\t])(?:을|를|는|습니다|입니다)(?![가-힣])',
  ].join('|'),
);

/** A dozen syllables without a blank have lost some. */
const LONG_RUN = /[가-힣]{12}/;

/**
 * Whole books are printed without blanks between their words. Guessing would put in some, many of them inside words, and
 * no search would find these again.
 */
function hasBlanks(text: string): boolean {
  const count = (pattern: RegExp) => text.match(pattern)?.length ?? 0;
  return 12 * count(/[가-힣]\s+(?=[가-힣])/g) >= count(/[가-힣]/g);
}

const SENTENCE_GAP = /((?=\s)(?<=[.!?。！？]["')\]]*)\s+|\s*\n\s*)/;

/**
 * The Korean repairs guess from word lists, which spoils good text: they read 제사 as 제자. So only sentences that show
 * damage go through them.
 */
export const repairDamagedSentences = (text: string, repair: (sentence: string) => string): string =>
  text
    .split(SENTENCE_GAP)
    .map((part) => (DAMAGE.test(part) || (LONG_RUN.test(part) && hasBlanks(text)) ? repair(part) : part))
    .join('');
