import { getTermMatcher, loadKrvVocabulary, normalizeForMatch } from '../../documents/terms';
import { containsHangul } from '../../platform';

export interface WholeWordFilter {
  /** The text has one of the terms as a word of its own: 요나가, not 요나단. */
  hasWord(text: string): boolean;
  /** The same, or it was found by something other than its letters. */
  keeps(text: string): boolean;
}

export const KEEP_ALL: WholeWordFilter = { hasWord: () => true, keeps: () => true };

/** Single letters and phrases are not judged. */
export async function buildWholeWordHitFilter(terms: readonly string[]): Promise<WholeWordFilter> {
  const words = terms.map((term) => normalizeForMatch(term).trim()).filter((term) => /^\S{2,}$/.test(term));
  if (!words.length) return KEEP_ALL;
  const vocabulary = words.some(containsHangul) ? await loadKrvVocabulary() : null;
  const matchers = words.map((word) => getTermMatcher(word, vocabulary));
  const hasWord = (text: string) => matchers.some((matcher) => matcher.test(normalizeForMatch(text)));
  const keeps = (text: string) => hasWord(text) || !words.some((word) => normalizeForMatch(text).includes(word));
  return { hasWord: words.length === terms.length ? hasWord : keeps, keeps };
}
