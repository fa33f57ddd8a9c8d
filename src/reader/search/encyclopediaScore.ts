import {
  cosineSimilarity,
  createLocalEmbedding,
  expandNaturalSearchTerms,
  intentTags,
  type NaturalSearchIntent,
} from '../../documents/engine';
import { getTermMatcher, type KrvVocabulary, normalizeForMatch } from '../../documents/terms';

interface Rated {
  headword: string;
  snippet: string;
  /** A page that was found by its text, not by an index, certainly speaks of the subject. */
  isPageMatch?: boolean;
}

const HEAD_LINES = 3;
const COUNTED_MENTIONS = 20;

/** Rates articles by how much they speak of what a question asks for; 0 for those that only seem to. */
export function encyclopediaScore(
  intent: NaturalSearchIntent,
  names: readonly string[],
  seeds: readonly string[],
  vocabulary: KrvVocabulary | null,
): (article: Rated) => number {
  const matchers = (terms: readonly string[]) =>
    [...new Set(terms.map((term) => normalizeForMatch(term).trim()))]
      .filter((term) => term.length >= 2 && term.split(/\s+/).length <= 3)
      .map((term) => getTermMatcher(term, vocabulary));
  const query = createLocalEmbedding(intent.normalizedQuery);
  const tags = matchers(intentTags(intent));
  const focus = matchers([...intentTags(intent), ...expandNaturalSearchTerms(intent)]);
  const others = matchers(seeds).filter((seed) => !focus.some(({ term }) => term === seed.term));

  return ({ headword, snippet, isPageMatch = false }) => {
    const text = normalizeForMatch(`${headword} ${snippet}`);
    const speaksOf = (term: string) => getTermMatcher(term, vocabulary).test(text);
    if (intent.excludedTerms.some(speaksOf) || !intent.requiredTerms.every(speaksOf)) return 0;
    const matched = focus.filter((matcher) => matcher.test(text));
    const isNamed = names.includes(normalizeForMatch(headword));
    // The words stand only inside other words.
    if (!isNamed && focus.length && !matched.length && focus.some(({ term }) => text.includes(term))) return 0;

    const hasSeed = others.some((matcher) => matcher.test(text));
    const coverage = focus.length
      ? Math.min(1, matched.length / Math.min(focus.length, 6))
      : Number(speaksOf(intent.normalizedQuery));
    const lines = snippet.split('\n').filter((line) => line.trim());
    const head = normalizeForMatch([headword, ...lines.slice(0, HEAD_LINES)].join('\n'));
    const mentions = matched.reduce((sum, matcher) => sum + matcher.count(text, COUNTED_MENTIONS), 0);
    const score =
      2 * Number(isNamed) +
      0.5 * cosineSimilarity(query, createLocalEmbedding(`${headword} ${snippet}`)) +
      0.28 * coverage +
      0.45 * Number(matched.some((matcher) => matcher.test(head))) +
      Math.min(0.3, 0.04 * mentions) +
      0.15 * Number(intent.exactPhrases.some(speaksOf)) +
      0.12 * Number(tags.some((matcher) => matcher.test(text))) +
      0.05 * Number(hasSeed);
    if (!isNamed && focus.length && !matched.length) return Math.min(0.35 * score, 0.2);
    return Math.max(score, matched.length || hasSeed ? 0.28 : 0, isPageMatch ? 0.5 : 0);
  };
}
