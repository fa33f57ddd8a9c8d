import { useEffect, useState } from 'react';
import { create } from 'zustand';
import { api } from '../../api';
import {
  formatLocalizedDay,
  getAppLocale,
  inBackground,
  isModernUi,
  safeJsonStringify,
  textOf,
  wait,
} from '../../platform';
import { localizeReference } from '../open/displayForm';
import {
  EMPTY_SERMON_FILTERS,
  loadSermonFilters,
  type SermonListFilters,
  saveSermonFilters,
  searchWords,
  type TextHit,
} from './filters';
import { type SermonFacts, searchForm } from './sermonFacts';

const dates = ({ sermon }: SermonFacts) =>
  [sermon.sermon_date, sermon.created_at].flatMap((day) => [
    textOf(day).slice(0, 10),
    formatLocalizedDay(day, getAppLocale(), ''),
  ]);
const events = ({ sermon }: SermonFacts) =>
  typeof sermon.events === 'string' ? sermon.events : safeJsonStringify(sermon.events);

/** What each choice of the search looks at in a row. */
const FIELD_TEXTS = {
  date: dates,
  bible: (facts) => [
    facts.reference,
    localizeReference(facts.reference, getAppLocale()),
    facts.sermon.bible_text,
    events(facts),
  ],
  title: ({ sermon }) => [sermon.title],
  content: (facts) => [facts.excerpt, events(facts)],
  topic: ({ sermon }) => [sermon.topic],
  category: ({ category, categoryLabel }) => [category, categoryLabel],
} satisfies Record<string, (facts: SermonFacts) => unknown[]>;

export type SearchField = 'all' | keyof typeof FIELD_TEXTS;

export const SEARCH_FIELDS = ['all', ...Object.keys(FIELD_TEXTS)] as SearchField[];

/** Each word counts by itself, in the row or anywhere in the stored manuscript. */
export function matchesSearch(
  facts: SermonFacts,
  { query, field }: { query: string; field: SearchField },
  textHit?: TextHit,
): boolean {
  const readers = field === 'all' ? Object.values(FIELD_TEXTS) : [FIELD_TEXTS[field]];
  const isInRow = (word: string) =>
    readers.some((read) => read(facts).some((text) => searchForm(textOf(text)).includes(word)));
  return searchWords(query).every((word) => textHit?.(facts.sermon.id, word) || isInRow(word));
}

export const useListSearch = create<{ query: string; field: SearchField; filters: SermonListFilters }>(() => ({
  query: '',
  field: 'all',
  filters: isModernUi() ? loadSermonFilters() : EMPTY_SERMON_FILTERS,
}));

export function setListFilters(filters: SermonListFilters): void {
  useListSearch.setState({ filters });
  if (isModernUi()) saveSermonFilters(filters);
}

const PAUSE_MS = 250;
/** The store knows only these. */
const STORED_FIELDS: readonly SearchField[] = ['all', 'title', 'topic', 'content'];

/** Asks the store for each word after a pause in typing. `isSearching` until it has answered. */
export function useStoreHits(text: string, field: SearchField): { textHit?: TextHit; isSearching: boolean } {
  const [found, setFound] = useState<{ question: string; textHit?: TextHit }>({ question: '' });
  const question = text.trim() && STORED_FIELDS.includes(field) ? `${field} ${searchWords(text).join(' ')}` : '';
  useEffect(() => {
    const [asked, ...words] = question.split(' ');
    if (!asked) return;
    const search = new AbortController();
    inBackground('sermon search', async () => {
      await wait(PAUSE_MS, search);
      const hits = new Map<string, Set<string>>();
      try {
        for (const word of words)
          if (!search.signal.aborted)
            hits.set(word, new Set((await api.searchSermons(word, asked)).data.map(({ id }) => id)));
      } finally {
        if (!search.signal.aborted) setFound({ question, textHit: (id, word) => hits.get(word)?.has(id) ?? false });
      }
    });
    return () => search.abort();
  }, [question]);
  return found.question === question
    ? { textHit: found.textHit, isSearching: false }
    : { isSearching: question !== '' };
}
