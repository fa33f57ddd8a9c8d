/** In the order in which they are tried: longer ones first, but "에게서" always reads as "에게" and "서". */
export const KOREAN_PARTICLES: readonly string[] = (
  '으로서 로서 에서 에게 한테 부터 까지 보다 마저 조차 라고 니까 거나 이나 라서 으로 이라 이란 이며 이면 이니 이든 처럼 만큼 에게서 ' +
  '을 를 이 가 은 는 의 에 와 과 도 만 로 서 게 께 한 란 니 냐 라 듯 조 야 아 여 요 죠'
).split(' ');
const AFTER_FINAL_CONSONANT = new Set('을 이 은 과 으로 이라 이란 이며 이면 이니 이든 아 어'.split(' '));
const AFTER_VOWEL = new Set('를 가 는 와 로 나 야 여 라'.split(' '));

const HANGUL = /[가-힣]/;
const isHangul = (character: string) => HANGUL.test(character);
/** 0 for a vowel; in Unicode's order. */
const finalConsonant = (word: string) =>
  isHangul(word.slice(-1)) ? (word.charCodeAt(word.length - 1) - 0xac00) % 28 : 0;
const RIEUL = 8;

/** "빛을" but "나를": some particles depend on how the word before them ends. "물로" goes with "나로", not with "빛으로". */
export function particleFitsStem(stem: string, particle: string): boolean {
  const final = finalConsonant(stem);
  if (AFTER_FINAL_CONSONANT.has(particle)) return final > 0;
  return !AFTER_VOWEL.has(particle) || !final || (particle === '로' && final === RIEUL);
}

/** The length of the particle at a place; 0 when there is none, or none that fits the stem. */
export function koreanParticleLengthAt(text: string, position: number, stem?: string): number {
  const fits = (particle: string) => stem === undefined || particleFitsStem(stem, particle);
  return KOREAN_PARTICLES.find((particle) => text.startsWith(particle, position) && fits(particle))?.length ?? 0;
}

/** The length of all particles up to the end of the word; -1 when the word goes on with anything else. */
export function koreanParticleChainLength(text: string, position: number, stem: string): number {
  let end = position;
  while (isHangul(text.charAt(end))) {
    const length = koreanParticleLengthAt(text, end, end === position ? stem : undefined);
    if (!length) return -1;
    end += length;
  }
  return end - position;
}

/** "Is" behind a final consonant, up to the end of the word: "빛이다", "빛이시라", "양이로다", "빛입니다". */
const COPULA = /^(?:이(?:[다더로시신심십셨었오]|니이|므로)|입니)[가-힣]*/;

/** The same with the plural before them: "종들에게". A query isn't read so, or "아들" would be many of "아". */
function endingLength(text: string, position: number, stem: string): number {
  if (text.startsWith('들', position)) {
    const ending = endingLength(text, position + 1, '들');
    return ending < 0 ? -1 : 1 + ending;
  }
  const particles = koreanParticleChainLength(text, position, stem);
  const copula = particles < 0 && finalConsonant(stem) ? COPULA.exec(text.slice(position)) : null;
  return copula ? copula[0].length : particles;
}

/** True where the stem stands as a word of its own, with or without particles. */
export const matchesKoreanStemAt = (text: string, position: number, stem: string): boolean =>
  text.startsWith(stem, position) &&
  !isHangul(text.charAt(position - 1)) &&
  endingLength(text, position + stem.length, stem) >= 0;

export const withoutPunctuation = (text: string): string => text.replace(/[?!.,;:'"‘’“”「」『』()[\]{}~…·]+/g, '');

/** Greek and Hebrew as a keyboard types it: without accents and points. */
export const withoutAccents = (text: string): string =>
  /[\u0370-\u03ff\u0590-\u05ff\u1f00-\u1fff]/.test(text)
    ? text
        .normalize('NFD')
        .replace(/([\u0370-\u03ff\u05d0-\u05ea])\p{M}+/gu, '$1')
        .normalize('NFC')
    : text;

export const normalizeSearchText = (text: string): string =>
  withoutPunctuation(text).replace(/\s+/g, ' ').trim().toLowerCase();

/** The words of a query; none for an empty one. */
export const tokenizeQuery = (text: string): string[] => normalizeSearchText(text).split(' ').filter(Boolean);

export interface KoreanStem {
  stem: string;
  particleSuffix: string;
}

/** Reads a query of one syllable, with or without particles: "빛", "빛으로". Null for any other. */
export function splitKoreanStemAndParticles(query: string): KoreanStem | null {
  const word = normalizeSearchText(query);
  const stem = word.charAt(0);
  const particleSuffix = word.slice(1);
  if (!isHangul(stem) || koreanParticleChainLength(word, 1, stem) !== particleSuffix.length) return null;
  return { stem, particleSuffix };
}

export const isKoreanStemQuery = (query: string): boolean => splitKoreanStemAndParticles(query) !== null;

export interface MatchRange {
  start: number;
  end: number;
}

/** Where a text holds the word of a one-syllable query: with any particles, or with exactly those of the query. */
export function findKoreanWordMatches(text: string, query: string): MatchRange[] {
  const word = splitKoreanStemAndParticles(query);
  const matches: MatchRange[] = [];
  if (!word) return matches;
  const { stem, particleSuffix } = word;
  let start = text.indexOf(stem);
  while (start >= 0) {
    let end = start + 1;
    if (matchesKoreanStemAt(text, start, stem) && text.startsWith(particleSuffix, end)) {
      end += particleSuffix.length || endingLength(text, end, stem);
      matches.push({ start, end });
    }
    start = text.indexOf(stem, end);
  }
  return matches;
}

/** @public */
export const countKoreanStemMatches = (text: string, query: string): number =>
  findKoreanWordMatches(text, query).length;

/** For LIKE with the escape character "\". */
export const escapeLikePattern = (text: string): string => text.replace(/[\\%_]/g, '\\$&');

/** LIKE patterns that together select every verse which may hold the query. */
export function buildKoreanLikePatterns(query: string): string[] {
  const text = query.trim();
  const words = tokenizeQuery(text);
  const word = splitKoreanStemAndParticles(text);
  const patterns = [escapeLikePattern(word ? word.stem + word.particleSuffix : text)];
  // A bare syllable already selects its forms with particles.
  if (word?.particleSuffix) {
    const forms = [' ', ...KOREAN_PARTICLES.filter((particle) => particle.length <= 2)];
    patterns.push(...forms.map((form) => word.stem + form));
  }
  if (words.length > 1) {
    const escaped = words.map(escapeLikePattern);
    patterns.push(escaped.join('%'), ...escaped.filter((each) => each.length > 1));
  }
  const letters = text.replace(/[^가-힣ㄱ-ㆎ]/g, '');
  if (letters.length > 1 && !/\s/.test(text)) patterns.push(letters);
  return [...new Set(patterns)].filter(Boolean).map((pattern) => `%${pattern}%`);
}
