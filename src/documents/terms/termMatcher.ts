import { collapseSpaces } from '../../platform';
import { getCorrectionDictionaryVersion, getUserExclusionWords, wordsShownAs } from '../../scripture/corrections';
import { particleFitsStem } from '../cleanup';
import { countKoreanTerm } from './koreanTerm';
import type { KrvVocabulary } from './krvVocabulary';

/** Finds a term where a text means it, not where its letters stand inside another word. */
export interface TermMatcher {
  readonly term: string;
  /** Texts must have gone through `normalizeForMatch`. */
  test(text: string): boolean;
  count(text: string, limit?: number): number;
}

type Count = (text: string, limit: number) => number;

export const normalizeForMatch = (value: string | null | undefined): string =>
  (value ?? '').normalize('NFKC').toLowerCase();

/** "john" in "st. john's", not in "johnson". */
function countLatinTerm(term: string): Count {
  const word = new RegExp(`(?<![a-z0-9])${term}(?![a-z0-9])`, 'g');
  return (text, limit) => Math.min(text.match(word)?.length ?? 0, limit);
}

/** Anything else, such as several words: also where the text leaves their spaces out. */
function countPlainTerm(term: string): Count {
  const count = (text: string, part: string) => text.split(part).length - 1;
  const joined = term.replace(/\s/g, '');
  const alsoJoined = joined !== term && joined.length >= 3;
  return (text, limit) =>
    Math.min(count(text, term) || (alsoJoined ? count(text.replace(/\s/g, ''), joined) : 0), limit);
}

/** The particles in a text still fit the word that the user has this one shown for: "이집트을" for "애굽을". */
const hasOthersParticles = (term: string): boolean =>
  wordsShownAs(term).some((other) =>
    ['을', '로'].some((particle) => particleFitsStem(other, particle) !== particleFitsStem(term, particle)),
  );

function countTerm(term: string, vocabulary: KrvVocabulary | null): Count {
  if (!term) return () => 0;
  if (/^[가-힣]+$/.test(term)) return countKoreanTerm(term, vocabulary, { withAnyParticle: hasOthersParticles(term) });
  return /^[a-z0-9][a-z0-9'-]*$/.test(term) ? countLatinTerm(term) : countPlainTerm(term);
}

/** Blanks out longer words that the user told not to count, without moving the letters around them. */
function withoutWords(text: string, words: readonly string[]): string {
  return words.reduce((rest, word) => rest.replaceAll(word, '\0'.repeat(word.length)), text);
}

function createTermMatcher(term: string, vocabulary: KrvVocabulary | null): TermMatcher {
  const countIn = countTerm(term, vocabulary);
  const excluded = [...getUserExclusionWords(term)].sort((a, b) => b.length - a.length);
  const count = (text: string, limit = Number.POSITIVE_INFINITY) => countIn(withoutWords(text, excluded), limit);
  return { term, count, test: (text) => count(text, 1) > 0 };
}

const MOST_MATCHERS = 500;
const withoutVocabulary = new Map<string, TermMatcher>();
let withVocabulary = new WeakMap<KrvVocabulary, Map<string, TermMatcher>>();
let correctionVersion: number | undefined;

function matchersFor(vocabulary: KrvVocabulary | null): Map<string, TermMatcher> {
  const version = getCorrectionDictionaryVersion();
  if (version !== correctionVersion) {
    correctionVersion = version;
    withoutVocabulary.clear();
    withVocabulary = new WeakMap();
  }
  if (!vocabulary) return withoutVocabulary;
  const matchers = withVocabulary.get(vocabulary) ?? new Map();
  withVocabulary.set(vocabulary, matchers);
  return matchers;
}

/** With the vocabulary of the Korean Bible a Korean term is also told apart from longer words around it. */
export function getTermMatcher(term: string, vocabulary: KrvVocabulary | null = null): TermMatcher {
  const key = collapseSpaces(normalizeForMatch(term));
  const matchers = matchersFor(vocabulary);
  const known = matchers.get(key);
  if (known) return known;
  const matcher = createTermMatcher(key, vocabulary);
  if (matchers === withoutVocabulary && matchers.size > MOST_MATCHERS) matchers.clear();
  matchers.set(key, matcher);
  return matcher;
}
