import { atFirstUse } from '../atFirstUse';
import { misreadWordOf } from './brokenHangul';
import { SPACING_WORDS, splitKnownWords } from './knownWordSpacing';
import { KOREAN_REPAIR_WORDS, REPAIR_PARTICLES } from './repairWords';

const knownWords = atFirstUse(() => new Set(KOREAN_REPAIR_WORDS));

/** The word without its particle, and the particle. */
function* stemsOf(word: string): Generator<readonly [stem: string, particle: string]> {
  yield [word, ''];
  for (const particle of REPAIR_PARTICLES)
    if (word.endsWith(particle) && word.length >= particle.length + 2)
      yield [word.slice(0, -particle.length), particle];
}

/** The listed word that has any syllable, or none, where the glyph stands; of these a lost syllable is likelier. */
function wordWithLostSyllable(stem: string, glyph: string): string | undefined {
  const [before = '', after = ''] = stem.split(glyph);
  const fits = (word: string) => word.startsWith(before) && word.endsWith(after);
  // Of two syllables one alone is no proof: "죄□인" may be a list.
  const least = glyph === '?' ? 3 : 2;
  return (
    KOREAN_REPAIR_WORDS.find(
      (word) => word.length === stem.length && word.length >= Math.max(least, 3) && fits(word),
    ) ?? (knownWords().has(before + after) ? before + after : undefined)
  );
}

const LOST_SYLLABLE = /(?<![가-힣])[가-힣]+([\uFFFD□■?])[가-힣]+(?![\uFFFD□■?])/g;

/** Finds the words again that lost a syllable to a glyph: 하□님, 그리?도. "왜?라는" and "찬송□기도" are no such words. */
export const mendLostSyllables = (text: string): string =>
  text.replace(LOST_SYLLABLE, (found, glyph: string) => {
    for (const [stem, particle] of stemsOf(found)) {
      const word = stem.includes(glyph) && wordWithLostSyllable(stem, glyph);
      if (word) return word + particle;
    }
    return found;
  });

/** 한밀족: only in longer words, for 제사 is a word as good as 제자. */
const mendMisreadSyllables = (text: string): string =>
  text.replace(/[가-힣]{3,}/g, (found) => {
    for (const [stem, particle] of stemsOf(found)) {
      const word = stem.length >= 3 && !knownWords().has(stem) && misreadWordOf(stem);
      if (word) return word + particle;
    }
    return found;
  });

/** A page that lost syllables was also read badly elsewhere. */
export function mendKoreanWords(page: string): string {
  const found = mendLostSyllables(page);
  return found === page ? page : mendMisreadSyllables(found);
}

const LONG_RUN = /[가-힣]{8,}/g;
const LEAST_WORDS = 3;

/** Puts the blanks back into 성서는가장놀라운기적이며. A long name holds no particles: 대한예수교장로회총회. */
export const splitGluedKorean = (text: string): string =>
  text.replace(LONG_RUN, (run) => {
    const words = splitKnownWords(run) ?? [];
    const hasParticle = words.slice(0, -1).some((word) => !SPACING_WORDS.has(word));
    return words.length >= LEAST_WORDS && hasParticle ? words.join(' ') : run;
  });

const LONE_PARTICLE = /(?<=[가-힣])[ \t]+(?=(?:을|를|는|은|습니다|입니다)(?![가-힣]))/g;
const LEAST_LONE_PARTICLES = 3;

/** Puts particles back on their words where a page lost many: 말씀 을. */
export function attachLoneParticles(page: string): string {
  const count = page.match(LONE_PARTICLE)?.length ?? 0;
  const attached = page.match(/[가-힣](?:을|를|는|은|습니다|입니다)(?![가-힣])/g)?.length ?? 0;
  return count >= LEAST_LONE_PARTICLES && count > attached ? page.replace(LONE_PARTICLE, '') : page;
}
