import { Search, X } from 'lucide-react';
import { useMemo } from 'react';
import { sermonListTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Button, ChoiceSelect } from '../../platform/ui';
import { activeFilterChips, sermonFacetCounts } from './facets';
import { EMPTY_SERMON_FILTERS } from './filters';
import { SEARCH_FIELDS, setListFilters, useListSearch } from './listSearch';
import type { SermonFacts } from './sermonFacts';
import { useSeries } from './sermonList';

const PICKS = [
  ['topic', 'topics'],
  ['serviceType', 'serviceTypes'],
  ['completion', 'completions'],
  ['sermonType', 'sermonTypes'],
] as const;

export function ListSearchBar({ all, isSearching }: { all: readonly SermonFacts[]; isSearching: boolean }) {
  const t = useTexts(sermonListTexts);
  const { query, field, filters } = useListSearch();
  const { series } = useSeries();
  const facets = useMemo(() => sermonFacetCounts(all, series), [all, series]);
  const chips = activeFilterChips(filters, series);
  return (
    <>
      <div className="hv-line hv-list-search">
        <label className="hvi-search">
          {isSearching ? <span className="hvi-spinner" /> : <Search size={16} aria-hidden />}
          <input
            type="search"
            aria-label={t.search}
            placeholder={t.search}
            value={query}
            onChange={({ target }) => useListSearch.setState({ query: target.value })}
          />
        </label>
        <ChoiceSelect
          unboxed
          label={t.searchIn}
          value={field}
          options={SEARCH_FIELDS.map((value) => ({ value, label: t.fields[value] }))}
          onChange={(value) =>
            useListSearch.setState({ field: SEARCH_FIELDS.find((known) => known === value) ?? 'all' })
          }
        />
        {PICKS.map(([key, facet]) => (
          <ChoiceSelect
            key={key}
            unboxed
            className="hv-wide"
            label={t.picks[key]}
            value={filters[key]}
            options={[
              { value: '', label: t.picks[key] },
              ...facets[facet].map(({ value, label, count }) => ({ value, label: `${label} (${count})` })),
            ]}
            onChange={(value) => setListFilters({ ...filters, [key]: value })}
          />
        ))}
      </div>
      {chips.length > 0 && (
        <div className="hv-line hv-chips">
          {chips.map(({ key, label }) => (
            <button
              key={key}
              type="button"
              className="hvi-badge hvi-badge--ok"
              onClick={() => setListFilters({ ...filters, [key]: '' })}
            >
              {label}
              <X size={12} aria-hidden />
            </button>
          ))}
          <Button variant="ghost" size="sm" onClick={() => setListFilters(EMPTY_SERMON_FILTERS)}>
            {t.clearFilters}
          </Button>
        </div>
      )}
    </>
  );
}
