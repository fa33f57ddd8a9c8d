import { useMemo, useState, useSyncExternalStore } from 'react';
import { editVersionCode } from '../bibleOverrideCode';
import { correctionScopesOf } from '../bundles/coreBibles';
import type { ReadVersionOption, VersionPassage } from '../passages/versionPassages';
import { applyTextCorrections, hasCorrectionReplaceRules } from './applyCorrections';
import {
  getCorrectionDictionaryVersion,
  getCorrectionRules,
  subscribeCorrectionDictionary,
} from './correctionDictionary';

/** The user's rules, also when they change. */
export const useCorrectionRules = () => useSyncExternalStore(subscribeCorrectionDictionary, getCorrectionRules);

/** How often the rules have changed since the component was first shown. */
export function useCorrectionDictionaryVersion(): number {
  const [first] = useState(getCorrectionDictionaryVersion);
  return useSyncExternalStore(subscribeCorrectionDictionary, getCorrectionDictionaryVersion) - first;
}

/** The passages as the user's rules want them shown. */
export const correctPassages = (passages: readonly VersionPassage[], catalog: readonly ReadVersionOption[]) =>
  passages.map((passage) => {
    const option = catalog.find(({ title }) => title === passage.version);
    const scopes = correctionScopesOf(option ? editVersionCode(option) : '', passage.version);
    if (!hasCorrectionReplaceRules(scopes)) return passage;
    const verses = passage.verses.map((verse) => ({ ...verse, text: applyTextCorrections(verse.text, scopes) }));
    return { ...passage, verses };
  });

export function useCorrectedPassages(
  passages: readonly VersionPassage[],
  catalog: readonly ReadVersionOption[],
): readonly VersionPassage[] {
  const rules = useCorrectionRules();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the corrections follow the rules.
  return useMemo(() => correctPassages(passages, catalog), [passages, catalog, rules]);
}
