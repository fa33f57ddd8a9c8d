/**
 * What good Korean text never shows: a glyph for a lost syllable, a dozen syllables without a blank, words spaced letter
 * by letter, a particle or ending on its own.
 */
const DAMAGE = new RegExp(
  [
    '[가-힣][\uFFFD□■?][가-힣]',
    '公公',
    '[가-힣]{12}',
    '(?<![가-힣])[가-힣](?:[ \\t][가-힣](?![가-힣])){5}',
    '(?<=[가-힣][ \\t])(?:을|를|는|습니다|입니다)(?![가-힣])',
  ].join('|'),
);

const SENTENCE_GAP = /((?=\s)(?<=[.!?。！？]["')\]]*)\s+|\s*\n\s*)/;

/**
 * The Korean repairs guess from word lists, which spoils good text: they read 제사 as 제자. So only sentences that show
 * damage go through them.
 */
export const repairDamagedSentences = (text: string, repair: (sentence: string) => string): string =>
  text
    .split(SENTENCE_GAP)
    .map((part) => (DAMAGE.test(part) ? repair(part) : part))
    .join('');
