import { create } from 'zustand';
import { formatLocalizedDay, getAppLocale, isModernUi, searchForm, textOf } from '../../platform';
import {
  EMPTY_SERMON_FILTERS,
  filterSermonList,
  hasActiveSermonFilters,
  loadSermonFilters,
  matchesWords,
  namesVerses,
  type SermonListFilters,
  saveSermonFilters,
  searchWords,
} from './filters';
import type { Manuscripts } from './manuscripts';
import type { SermonFacts } from './sermonFacts';

const dates = ({ sermon }: SermonFacts) =>
  [sermon.sermon_date, sermon.created_at].flatMap((day) => [
    textOf(day).slice(0, 10),
    formatLocalizedDay(day, getAppLocale(), ''),
  ]);

/** What each choice of the classic chrome's search looks at. */
const FIELD_TEXTS = {
  date: dates,
  bible: ({ reference, passageNames, sermon }) => [reference, passageNames, sermon.bible_text],
  title: ({ sermon }) => [sermon.title],
  content: ({ sermon }, manuscripts) => [manuscripts.get(sermon.id)?.text],
  topic: ({ sermon }) => [sermon.topic],
  category: ({ category, categoryLabel }) => [category, categoryLabel],
} satisfies Record<string, (facts: SermonFacts, manuscripts: Manuscripts) => unknown[]>;

export type SermonSearchField = 'all' | keyof typeof FIELD_TEXTS;

export const SEARCH_FIELDS = ['all', ...Object.keys(FIELD_TEXTS)] as SermonSearchField[];

/** Each word counts by itself. */
function matchesSearch(
  facts: SermonFacts,
  { query, field }: { query: string; field: SermonSearchField },
  manuscripts: Manuscripts,
): boolean {
  const words = searchWords(query);
  if (!words.length) return true;
  const texts =
    field === 'all'
      ? [facts.searchText, manuscripts.get(facts.sermon.id)?.text ?? '', ...dates(facts)]
      : FIELD_TEXTS[field](facts, manuscripts).map((text) => searchForm(textOf(text)));
  return field === 'all' || field === 'bible'
    ? matchesWords(facts, query, texts)
    : words.every((word) => texts.some((text) => text.includes(word)));
}

export const LIST_VIEWS = ['timeline', 'card', 'list', 'calendar'] as const;
export type ListView = (typeof LIST_VIEWS)[number];

interface ListSearch {
  /** The classic chrome's search. The others have the field `text` of the filters. */
  query: string;
  field: SermonSearchField;
  filters: SermonListFilters;
  /** The search was typed elsewhere: it isn't stored, and the next way in from the menu shows all sermons again. */
  isPassing: boolean;
  view: ListView;
}

interface Searched {
  all: readonly SermonFacts[];
  manuscripts: Manuscripts;
}

let last: (Searched & { search: ListSearch; found: readonly SermonFacts[] }) | null = null;

/** Whether these filters can only find what those found: more was typed, nothing else was changed. */
const isNarrower = (filters: SermonListFilters, before: SermonListFilters) =>
  // A sermon on 3:14-18 is none on 3:1, but one on 3:16; and "요 3" is looked for more strictly than "요 3대".
  ![filters, before].some(({ text }) => namesVerses(text)) &&
  searchForm(filters.text).includes(searchForm(before.text)) &&
  Object.entries(filters).every(([key, value]) => key === 'text' || value === before[key as keyof SermonListFilters]);

export function searchSermonList({ all, manuscripts }: Searched, search: ListSearch): readonly SermonFacts[] {
  const { query, field, filters } = search;
  const isNext =
    last?.all === all &&
    last.manuscripts === manuscripts &&
    last.search.query === query &&
    last.search.field === field &&
    isNarrower(filters, last.search.filters);
  const found = filterSermonList(isNext && last ? last.found : all, filters, manuscripts).filter((facts) =>
    matchesSearch(facts, search, manuscripts),
  );
  last = { all, manuscripts, search, found };
  return found;
}

export const useListSearch = create<ListSearch>(() => ({
  query: '',
  field: 'all',
  filters: isModernUi() ? loadSermonFilters() : EMPTY_SERMON_FILTERS,
  isPassing: false,
  view: 'list',
}));

export function setListFilters(filters: SermonListFilters): void {
  const isPassing = useListSearch.getState().isPassing && hasActiveSermonFilters(filters);
  useListSearch.setState({ filters, isPassing });
  if (isModernUi() && !isPassing) saveSermonFilters(filters);
}

export const changeListFilters = (changes: Partial<SermonListFilters>): void =>
  setListFilters({ ...useListSearch.getState().filters, ...changes });

/** The list stays held to a category that gets another name, and is let go with one that is deleted. */
export function followCategory(before: string, after = ''): void {
  if (useListSearch.getState().filters.topic === before) changeListFilters({ topic: after });
}

/** A search from elsewhere looks among all sermons, and shows what it finds of any month. */
export function searchList(text: string): void {
  setListFilters(EMPTY_SERMON_FILTERS);
  useListSearch.setState(({ view }) => ({
    ...(isModernUi() ? { filters: { ...EMPTY_SERMON_FILTERS, text } } : { query: text }),
    field: 'all',
    isPassing: true,
    view: view === 'calendar' ? 'list' : view,
  }));
}

export function endPassingSearch(): void {
  if (useListSearch.getState().isPassing)
    useListSearch.setState({ filters: EMPTY_SERMON_FILTERS, query: '', isPassing: false });
}
