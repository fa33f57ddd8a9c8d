import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { errorMessage, getAppLocale, inBackground } from '../../platform';
import { useCorrectionDictionaryVersion } from '../../reader';
import { endWithinBook, formatPassageReferenceForLanguage, readTypedReference } from '../../scripture/references';
import { addResearchSearchHistory, recordLocalResearchSearch } from '../history';
import type { ResearchMode } from '../researchModes';
import {
  pushReferenceLibraryQuery,
  type ReferenceSearchResult,
  type ReferenceSuggestion,
  searchReferenceLibrary,
  suggestReferenceSearchTerms,
} from '../search';

/** "시편 23" means the whole psalm; the search wants its first and last verse. */
async function searchTyped(query: string): Promise<ReferenceSearchResult> {
  const passage = readTypedReference(query);
  const asked = passage ? formatPassageReferenceForLanguage(endWithinBook(passage), getAppLocale()) : query;
  return { ...(await searchReferenceLibrary(asked)), query };
}

/** A dictionary may cite some "3:16", which is no answer to a misspelt book. */
const needsSuggestions = ({ hits, passageRef, query }: ReferenceSearchResult) =>
  !hits.length || (!passageRef && /\d:\d/.test(query));

interface HubSearch {
  loading: boolean;
  result: ReferenceSearchResult | null;
  suggestions: readonly ReferenceSuggestion[];
  failure: { query: string; message: string } | null;
}

const NOTHING: HubSearch = { loading: false, result: null, suggestions: [], failure: null };

/** Only the newest search shows. History, usage log and suggestions may fail: the result stays. */
export function useHubSearch(offlineOnly: boolean) {
  const [state, setState] = useState(NOTHING);
  const newest = useRef(0);

  function begin() {
    const own = ++newest.current;
    return (change: Partial<HubSearch>): boolean => {
      if (own === newest.current) setState((before) => ({ ...before, ...change }));
      return own === newest.current;
    };
  }

  async function search(text: string, mode: ResearchMode): Promise<void> {
    const query = text.trim();
    const show = begin();
    if (!query) return void show(NOTHING);
    show({ loading: true, suggestions: [], failure: null });
    inBackground('research query', () => pushReferenceLibraryQuery(query, `research-${mode}`));
    try {
      const result = await searchTyped(query);
      if (!show({ result, loading: false })) return;
      const resultCount = result.hits.length;
      inBackground('search history', () =>
        addResearchSearchHistory({ source: 'hub', query, researchMode: mode, resultCount }),
      );
      inBackground('usage log', () => recordLocalResearchSearch(mode, query));
      if (!needsSuggestions(result)) return;
      const options = offlineOnly ? ({ scope: 'passage', limit: 6 } as const) : ({ scope: 'unified' } as const);
      inBackground('suggestions', async () => show({ suggestions: await suggestReferenceSearchTerms(query, options) }));
    } catch (error) {
      show({ ...NOTHING, failure: { query, message: errorMessage(error) } });
    }
  }

  const corrections = useCorrectionDictionaryVersion();
  const searchAgain = useEffectEvent(() => {
    const shown = state.result;
    // The search that still runs is what the user asked for last.
    if (!shown || state.loading) return;
    const show = begin();
    void searchTyped(shown.query)
      .catch(() => shown)
      .then((result) => show({ result, loading: false }));
  });
  useEffect(() => {
    if (corrections > 0) searchAgain();
  }, [corrections]);

  return { ...state, search };
}
