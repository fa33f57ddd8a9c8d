import {
  cosineSimilarity,
  createLocalEmbedding,
  expandNaturalSearchTerms,
  intentTags,
  type NaturalSearchIntent,
} from '../../documents/engine';
import { normalizeForMatch } from '../../documents/terms';
import type { Cancelable } from '../../platform';
import { searchInstalledDictionaries } from '../../scripture';
import { applyTextCorrections } from '../../scripture/corrections';
import { bestHits, ENTRIES_EACH, hitKey, SEEDS_USED, understandQuestion, withOneBaptismTerm } from './hits';

/** An entry of a dictionary that answers a question. */
export interface DictionaryIntentHit {
  code: string;
  /** What the dictionary is called. */
  name: string;
  headword: string;
  snippet: string;
  score: number;
}

const MOST_HITS = 40;

/** Rates entries by how close they are to the question; 0 for one that it excludes. */
function dictionaryScore(intent: NaturalSearchIntent, names: readonly string[]) {
  const query = createLocalEmbedding(intent.normalizedQuery);
  const tags = intentTags(intent).map(normalizeForMatch);
  const focus = [...tags, ...expandNaturalSearchTerms(intent).map(normalizeForMatch)].filter(
    (term) => term.length >= 2 && term.split(' ').length <= 2,
  );
  return (headword: string, snippet: string): number => {
    const text = normalizeForMatch(`${headword} ${snippet}`);
    const has = (term: string) => text.includes(term);
    if (intent.excludedTerms.some(has) || !intent.requiredTerms.every(has)) return 0;
    const title = normalizeForMatch(headword);
    const terms = intent.optionalTerms.length ? intent.optionalTerms : [intent.normalizedQuery];
    const coverage = terms.filter(has).length / terms.length;
    return (
      0.5 * cosineSimilarity(query, createLocalEmbedding(`${headword} ${snippet}`)) +
      0.28 * coverage +
      0.4 * Number(focus.some((term) => title.includes(term))) +
      // "Covenant" before "Works, Covenant of", and the name that was asked for before all others.
      0.3 * Number(focus.includes(title)) +
      2 * Number(names.includes(title)) +
      0.15 * Number(intent.exactPhrases.some(has)) +
      0.12 * Number(tags.some(has))
    );
  };
}

/** Asks dictionaries a question in everyday words. */
export async function searchDictionaryModulesByIntent(
  query: string,
  codes: readonly string[],
  names: ReadonlyMap<string, string>,
  { signal }: Cancelable = {},
): Promise<DictionaryIntentHit[]> {
  const { intent, names: subjectNames, seeds } = await understandQuestion(query, codes);
  const scoreOf = dictionaryScore(intent, subjectNames);
  const hits = new Map<string, DictionaryIntentHit>();
  for (const code of codes) {
    for (const seed of seeds.slice(0, SEEDS_USED)) {
      const entries = await searchInstalledDictionaries(seed, code, ENTRIES_EACH);
      signal?.throwIfAborted();
      for (const entry of entries) {
        const key = hitKey(code, entry.headword, entry.snippet);
        if (hits.has(key)) continue;
        const headword = applyTextCorrections(entry.headword, code);
        const snippet = applyTextCorrections(entry.snippet, code);
        const score = scoreOf(withOneBaptismTerm(headword), withOneBaptismTerm(snippet));
        hits.set(key, { code, name: names.get(code) ?? code, headword, snippet, score });
      }
    }
  }
  return bestHits(hits.values(), MOST_HITS);
}
