// The choices of each filter with their counts, and the chips of the filters that are set.
import { sermonListTexts, sermonTexts } from '../../i18n';
import { fillTextPlaceholders, getAppLocale, pickTexts, textOf } from '../../platform';
import { KOREAN_BOOKS, localizeBookName } from '../../scripture/references';
import { SERMON_COMPLETION_STATUSES } from '../records';
import { activeFilterKeys, type FilterKey, monthOf, type SermonListFilters } from './filters';
import type { SermonFacts } from './sermonFacts';

export interface FacetOption {
  value: string;
  label: string;
  count: number;
}

type Series = readonly { id: string; title: string }[];

export const englishMonthName = (month: string): string =>
  /^(?:[1-9]|1[0-2])$/.test(month)
    ? new Date(2000, Number(month) - 1).toLocaleString('en-US', { month: 'long' })
    : month;

function labelOf(key: FilterKey, value: string, series: Series): string {
  const locale = getAppLocale();
  const { sermonTypes, serviceTypes, completion } = pickTexts(sermonTexts);
  const from = (table: Readonly<Record<string, string>>) => table[value];
  const labels: Partial<Record<FilterKey, () => string | undefined>> = {
    year: () => (locale === 'en' ? value : `${value}년`),
    month: () => (locale === 'en' ? englishMonthName(value) : `${value}월`),
    book: () => localizeBookName(value, locale),
    sermonType: () => sermonTypes[value === 'one-point' ? value : 'multi-point'].name,
    serviceType: () => from(serviceTypes),
    // Sermons keep the id of a series that was deleted.
    series: () => series.find(({ id }) => id === value)?.title ?? '',
    completion: () => from(completion),
    saveStatus: () => from(pickTexts(sermonListTexts).status),
  };
  return labels[key]?.() ?? value;
}

type Order = (a: FacetOption, b: FacetOption) => number;

const byLabel: Order = (a, b) => a.label.localeCompare(b.label, 'ko');
const byValue: Order = (a, b) => a.value.localeCompare(b.value, 'en', { numeric: true });
const asIn =
  (list: readonly string[]): Order =>
  (a, b) =>
    list.indexOf(a.value) - list.indexOf(b.value);

export function sermonFacetCounts(sermons: readonly SermonFacts[], series: Series) {
  function facet(
    key: FilterKey,
    valuesOf: (facts: SermonFacts) => unknown,
    order: Order,
    always: string[] = [],
  ): FacetOption[] {
    const counts = new Map(always.map((value) => [value, 0]));
    const count = (value: unknown) => value && counts.set(textOf(value), (counts.get(textOf(value)) ?? 0) + 1);
    for (const facts of sermons) {
      const values = valuesOf(facts);
      if (Array.isArray(values)) new Set(values).forEach(count);
      else count(values);
    }
    return [...counts]
      .map(([value, count]) => ({ value, count, label: labelOf(key, value, series) }))
      .filter(({ label }) => label)
      .sort(order);
  }
  return {
    years: facet(
      'year',
      ({ day }) => day.slice(0, 4),
      (a, b) => byValue(b, a),
    ),
    months: facet('month', monthOf, byValue),
    books: facet('book', ({ passages }) => passages.map(({ book }) => book), asIn(KOREAN_BOOKS)),
    topics: facet(
      'topic',
      ({ categoryLabel, tags }) => [categoryLabel, ...tags],
      (a, b) => b.count - a.count || byLabel(a, b),
    ),
    sermonTypes: facet('sermonType', ({ type }) => type, byValue),
    serviceTypes: facet('serviceType', ({ serviceType }) => serviceType, byValue),
    series: facet('series', ({ sermon }) => sermon.series_id, byLabel),
    completions: facet('completion', ({ completion }) => completion, asIn(SERMON_COMPLETION_STATUSES)),
    saveStatuses: facet('saveStatus', ({ isDraft }) => (isDraft ? 'draft' : 'final'), byValue, ['draft', 'final']),
  };
}

export type SermonFacets = ReturnType<typeof sermonFacetCounts>;

export function activeFilterChips(filters: SermonListFilters, series: Series): { key: FilterKey; label: string }[] {
  const forms: Partial<Record<FilterKey, string>> = pickTexts(sermonListTexts).chips;
  return activeFilterKeys(filters).map((key) => ({
    key,
    label: fillTextPlaceholders(forms[key] ?? '{value}', { value: labelOf(key, filters[key].trim(), series) }).trim(),
  }));
}
