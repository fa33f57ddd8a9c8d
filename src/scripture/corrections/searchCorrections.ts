import { getCorrectionRules } from './correctionDictionary';
import { type CorrectionKind, correctionCompareKey, correctionSynonymGroup } from './correctionRule';

const enabledRules = (kind: CorrectionKind) =>
  getCorrectionRules().filter((rule) => rule.enabled && rule.kind === kind);

/** Adds the words that the user groups with these search terms; the terms come first, as they were given. */
export function expandUserSynonyms(terms: readonly string[]): readonly string[] {
  const groups = enabledRules('synonym').map(correctionSynonymGroup);
  if (!groups.length) return terms;
  const expanded = new Set(terms);
  for (const key of terms.map(correctionCompareKey).filter(Boolean)) {
    for (const group of groups) {
      const inside = group.includes(key) ? null : group.find((word) => word.length >= 2 && key.includes(word));
      if (inside === undefined) continue;
      for (const word of group) {
        if (inside === null) expanded.add(word);
        else if (word !== inside) expanded.add(key.replaceAll(inside, word));
      }
    }
  }
  return [...expanded];
}

/** Longer words in which the term doesn't count as found. */
export function getUserExclusionWords(term: string): string[] {
  const key = correctionCompareKey(term);
  if (!key) return [];
  return enabledRules('exclude')
    .filter(({ from }) => correctionCompareKey(from) === key)
    .map(({ to }) => correctionCompareKey(to))
    .filter((word) => word.includes(key) && word !== key);
}

/** The words for which the user has this one shown. */
export const wordsShownAs = (word: string): string[] =>
  enabledRules('replace')
    .filter(({ to }) => correctionCompareKey(to).endsWith(word))
    .map(({ from }) => correctionCompareKey(from));
