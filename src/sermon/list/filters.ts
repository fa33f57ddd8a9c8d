import { escapeRegExp, isPlainObject, jsonReader, searchForm, storedValue, textOf } from '../../platform';
import { type NamedPassage, passageEndChapter, passagesMeet, readPassages } from '../../scripture/references';
import type { Manuscripts } from './manuscripts';
import type { SermonFacts } from './sermonFacts';

export const searchWords = (text: string): string[] => searchForm(text).split(/\s+/).filter(Boolean);

/** Every sermon is tested with the same text: it is read once. */
function keepingLast<T>(read: (text: string) => T) {
  let last: { text: string; value: T } | undefined;
  return (text: string): T => {
    if (last?.text !== text) last = { text, value: read(text) };
    return last.value;
  };
}

const typedWords = keepingLast(searchWords);
const typedPassages = keepingLast((text: string) => readPassages(text).passages);
/** What names a book alone is any word. */
const typedVerses = keepingLast((text: string) => {
  const { passages, unread } = readPassages(text);
  return { verses: passages.filter(({ whole }) => whole !== 'book'), words: searchWords(unread) };
});
export const namesVerses = (text: string): boolean => typedVerses(text).verses.length > 0;

/** Who looks for a chapter doesn't mean a sermon on the whole book. */
const isWanted = (passage: NamedPassage, wanted: NamedPassage) =>
  passage.book === wanted.book &&
  (wanted.whole === 'book' ||
    (passage.whole !== 'book' &&
      passage.chapter <= passageEndChapter(wanted) &&
      wanted.chapter <= passageEndChapter(passage)));

export function matchesPassageFilter({ passages, reference }: SermonFacts, text: string): boolean {
  const wanted = typedPassages(text);
  if (!wanted.length) return searchForm(reference).includes(searchForm(text.trim()));
  return passages.some((passage) => wanted.some((each) => isWanted(passage, each)));
}

/** The numbers of a reference are found from their first digit on: "요 3:16" isn't 13:16. */
const hasNumber = (text: string, number: string) =>
  text.includes(number) && new RegExp(String.raw`(?<!\d)${escapeRegExp(number)}`).test(text);

/** Each word counts by itself. A sermon on a passage has every verse of it: "요 3:14-18" is found by "요 3:16". */
export function matchesWords({ passages }: SermonFacts, text: string, texts: readonly string[]): boolean {
  const { verses, words } = typedVerses(text);
  const hasWord = (word: string) =>
    texts.some((each) => (verses.length && /^\d/.test(word) ? hasNumber(each, word) : each.includes(word)));
  if (typedWords(text).every(hasWord)) return true;
  const isOnVerses = passages.some(
    (passage) => passage.whole !== 'book' && verses.some((each) => passagesMeet(each, passage)),
  );
  return isOnVerses && words.every(hasWord);
}

/** In the fields or anywhere in the manuscript. */
export const matchesText = (facts: SermonFacts, text: string, manuscripts: Manuscripts): boolean =>
  matchesWords(facts, text, [facts.searchText, manuscripts.get(facts.sermon.id)?.text ?? '']);

export const monthOf = ({ day }: SermonFacts): string => day && String(Number(day.slice(5, 7)));

/** The thirteen fields, each with its test. */
const TESTS = {
  text: matchesText,
  year: ({ day }, year) => day.slice(0, 4) === year,
  month: (facts, month) => monthOf(facts) === month,
  dateFrom: ({ day }, from) => day >= from,
  dateTo: ({ day }, to) => day !== '' && day <= to,
  book: ({ passages }, wanted) => passages.some(({ book }) => book === wanted),
  passage: matchesPassageFilter,
  topic: ({ categoryLabel, tags, sermon }, topic) => [categoryLabel, sermon.topic.trim(), ...tags].includes(topic),
  sermonType: ({ type }, wanted) => type === wanted,
  serviceType: ({ serviceType }, wanted) => serviceType === wanted,
  series: ({ sermon }, id) => textOf(sermon.series_id) === id,
  completion: ({ completion }, wanted) => completion === wanted,
  saveStatus: ({ isDraft }, status) => status !== (isDraft ? 'final' : 'draft'),
} satisfies Record<string, (facts: SermonFacts, value: string, manuscripts: Manuscripts) => boolean>;

export type FilterKey = keyof typeof TESTS;
export type SermonListFilters = Readonly<Record<FilterKey, string>>;

const KEYS = Object.keys(TESTS) as FilterKey[];

const filtersFrom = (values: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(KEYS.map((key) => [key, typeof values[key] === 'string' ? values[key] : ''])) as SermonListFilters;

export const EMPTY_SERMON_FILTERS = filtersFrom({});

export const activeFilterKeys = (filters: SermonListFilters): FilterKey[] => KEYS.filter((key) => filters[key].trim());

export const hasActiveSermonFilters = (filters: SermonListFilters): boolean => activeFilterKeys(filters).length > 0;

export function filterSermonList(
  sermons: readonly SermonFacts[],
  filters: SermonListFilters,
  manuscripts: Manuscripts,
): readonly SermonFacts[] {
  const active = activeFilterKeys(filters);
  return active.length
    ? sermons.filter((facts) => active.every((key) => TESTS[key](facts, filters[key].trim(), manuscripts)))
    : sermons;
}

const stored = storedValue<SermonListFilters>({
  key: 'halvenmoor.sermonDb.filters.v1',
  read: jsonReader((value) => (isPlainObject(value) ? filtersFrom(value) : undefined)),
  write: JSON.stringify,
  fallback: EMPTY_SERMON_FILTERS,
});

export const loadSermonFilters = (): SermonListFilters => stored.get();

export const saveSermonFilters = (filters: SermonListFilters): void =>
  hasActiveSermonFilters(filters) ? void stored.set(filters) : stored.remove();
