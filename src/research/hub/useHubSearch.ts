import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type Cancelable, errorMessage, getAppLocale, inBackground, isAbortError, untilAborted } from '../../platform';
import { useCorrectionDictionaryVersion } from '../../scripture/corrections';
import {
  canonicalBookName,
  endWithinBook,
  formatPassageReferenceForLanguage,
  type PassageReference,
  readPassages,
  readTypedReference,
  wholeChapter,
} from '../../scripture/references';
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
async function searchTyped(
  query: string,
  mode: ResearchMode,
  { signal, showSoFar }: Cancelable & { showSoFar?(result: ReferenceSearchResult): void } = {},
): Promise<ReferenceSearchResult> {
  const onProgress = (result: ReferenceSearchResult) => showSoFar?.({ ...result, query });
  const search = async (passage: PassageReference | null) => {
    const asked = passage ? formatPassageReferenceForLanguage(endWithinBook(passage), getAppLocale()) : query;
    const inLexicon = mode === 'original_dict';
    return { ...(await searchReferenceLibrary(asked, { signal, onProgress, inLexicon })), query };
  };
  // "45" names no book here.
  const book = /[가-힣]{2}|[a-z]{4}/i.test(query) && canonicalBookName(query, false);
  const beginning = book ? wholeChapter(book, 1) : null;
  // "1 John" and "요한1서" are no words: John is in many verses, and not the letter's.
  const found = await search(readTypedReference(query) ?? (/\d/.test(query) ? beginning : null));
  // No verse has the word "로마서": it gives the beginning of the book.
  return beginning && !found.hits.length ? search(beginning) : found;
}

/** A dictionary may cite some "3:16", which is no answer to a misspelt book. In "요 3:16; 롬 5:8" none is misspelt. */
const needsSuggestions = ({ hits, passageRef, query }: ReferenceSearchResult) =>
  !hits.length || (!passageRef && /\d:\d/.test(readPassages(query).unread));

interface HubSearch {
  loading: boolean;
  result: ReferenceSearchResult | null;
  /** More hits may come, or would have come if the user had not stopped the search. */
  isPartial: boolean;
  suggestions: readonly ReferenceSuggestion[];
  failure: { query: string; message: string } | null;
}

const NOTHING: HubSearch = { loading: false, result: null, isPartial: false, suggestions: [], failure: null };

/** Only the newest search shows. History, usage log and suggestions may fail: the result stays. */
export function useHubSearch(offlineOnly: boolean) {
  const [state, setState] = useState(NOTHING);
  const newest = useRef<AbortController>(null);
  const searchedMode = useRef<ResearchMode>('encyclopedia');

  function begin() {
    newest.current?.abort();
    const own = new AbortController();
    newest.current = own;
    const show = (change: Partial<HubSearch>): boolean => {
      if (own === newest.current) setState((before) => ({ ...before, ...change }));
      return own === newest.current;
    };
    return { signal: own.signal, show };
  }

  async function search(text: string, mode: ResearchMode): Promise<void> {
    const query = text.trim();
    searchedMode.current = mode;
    const { signal, show } = begin();
    if (!query) return void show(NOTHING);
    show({ loading: true, suggestions: [], failure: null });
    inBackground('research query', () => pushReferenceLibraryQuery(query, `research-${mode}`));
    const record = ({ hits }: ReferenceSearchResult) => {
      inBackground('search history', () =>
        addResearchSearchHistory({ source: 'hub', query, researchMode: mode, resultCount: hits.length }),
      );
      inBackground('usage log', () => recordLocalResearchSearch(mode, query));
    };
    let soFar: ReferenceSearchResult | undefined;
    const showSoFar = (result: ReferenceSearchResult) => {
      if (signal.aborted) return;
      soFar = result;
      show({ result, isPartial: true });
    };
    try {
      const result = await untilAborted(searchTyped(query, mode, { signal, showSoFar }), signal);
      if (!show({ result, isPartial: false, loading: false })) return;
      record(result);
      if (!needsSuggestions(result)) return;
      const options = offlineOnly ? ({ scope: 'passage', limit: 6 } as const) : ({ scope: 'unified' } as const);
      inBackground('suggestions', async () => show({ suggestions: await suggestReferenceSearchTerms(query, options) }));
    } catch (error) {
      if (!isAbortError(error)) show({ ...NOTHING, failure: { query, message: errorMessage(error) } });
      else if (show({ loading: false }) && soFar) record(soFar);
    }
  }
  /** What was found so far stays. */
  const stop = () => newest.current?.abort();

  const corrections = useCorrectionDictionaryVersion();
  const searchAgain = useEffectEvent(() => {
    const shown = state.result;
    // The search that still runs is what the user asked for last.
    if (!shown || state.loading) return;
    const { show } = begin();
    void searchTyped(shown.query, searchedMode.current)
      .then((result) => show({ result, isPartial: false }))
      .catch(() => {});
  });
  useEffect(() => {
    if (corrections > 0) searchAgain();
  }, [corrections]);

  return { ...state, search, stop };
}
