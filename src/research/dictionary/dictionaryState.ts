import { create } from 'zustand';
import { jsonReader, storedValue } from '../../platform';
import { isSameTerm, type SavedRecord } from './savedStudies';
import type { Study } from './study';

export type DictionaryTab = 'result' | 'chat' | 'history';
export type SavedOrNew = 'cancel' | 'saved' | 'refresh';

const MOST_RECENT = 6;

const storedDraft = storedValue({ key: 'halvenmoor.dictionary.searchDraft', read: (text) => text, fallback: '' });
const storedRecentTerms = storedValue<readonly string[]>({
  key: 'halvenmoor.dictionary.recentTerms',
  read: jsonReader((value) =>
    Array.isArray(value) ? value.filter((term) => typeof term === 'string').slice(0, MOST_RECENT) : undefined,
  ),
  write: JSON.stringify,
  fallback: [],
});

interface DictionaryState {
  searchText: string;
  recentTerms: readonly string[];
  view: DictionaryTab;
  study: Study | null;
  error: string;
  /** The running search, comparison and picture; each ends when it is aborted. */
  search: AbortController | null;
  comparison: AbortController | null;
  drawing: { study: Study; controller: AbortController } | null;
  compared: Study | null;
  compareError: string;
  /** A term has a saved entry, and the user is asked what to do. */
  question: { term: string; answer(choice: SavedOrNew): void } | null;
  /** A saved conversation for the chat view. */
  conversation: SavedRecord | null;
}

export const useDictionary = create<DictionaryState>()(() => ({
  searchText: storedDraft.get(),
  recentTerms: storedRecentTerms.get(),
  view: 'result',
  study: null,
  error: '',
  search: null,
  comparison: null,
  drawing: null,
  compared: null,
  compareError: '',
  question: null,
  conversation: null,
}));
const { getState, setState } = useDictionary;

/** Ends a running comparison, and forgets the last one. */
export function endComparison(): void {
  getState().comparison?.abort();
  setState({ comparison: null, compared: null, compareError: '' });
}

// A comparison belongs to the entry that it was asked for.
useDictionary.subscribe(({ study }, before) => study !== before.study && endComparison());

export function setSearchText(searchText: string): void {
  setState({ searchText });
  storedDraft.set(searchText);
}

export function pushRecentTerm(term: string): void {
  const recentTerms = [term.trim(), ...getState().recentTerms.filter((other) => !isSameTerm(other, term))].slice(
    0,
    MOST_RECENT,
  );
  setState({ recentTerms });
  storedRecentTerms.set(recentTerms);
}

export function clearRecentTerms(): void {
  setState({ recentTerms: [] });
  storedRecentTerms.remove();
}

export const askSavedOrNewSearch = (term: string, signal: AbortSignal): Promise<SavedOrNew> =>
  new Promise((resolve) => {
    if (signal.aborted) return resolve('cancel');
    getState().question?.answer('cancel');
    const question = {
      term,
      answer(choice: SavedOrNew) {
        if (getState().question === question) setState({ question: null });
        resolve(choice);
      },
    };
    signal.addEventListener('abort', () => question.answer('cancel'));
    setState({ question });
  });
