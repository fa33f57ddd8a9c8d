import { Search } from 'lucide-react';
import { sermonListTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { ChoiceSelect } from '../../platform/ui';
import type { SermonFacets } from './facets';
import { changeListFilters, SEARCH_FIELDS, useListSearch } from './listSearch';

const PICKS = [
  ['topic', 'topics'],
  ['serviceType', 'serviceTypes'],
  ['completion', 'completions'],
  ['sermonType', 'sermonTypes'],
] as const;

interface ClassicFilterRowProps {
  facets: SermonFacets;
  isSearching: boolean;
}

/** The filters of the classic chrome, which has no column beside the list. */
export function ClassicFilterRow({ facets, isSearching }: ClassicFilterRowProps) {
  const t = useTexts(sermonListTexts);
  const { query, field, filters } = useListSearch();
  return (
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
        onChange={(value) => useListSearch.setState({ field: SEARCH_FIELDS.find((known) => known === value) ?? 'all' })}
      />
      {PICKS.map(([key, facet]) => (
        <ChoiceSelect
          key={key}
          unboxed
          label={t.picks[key]}
          value={filters[key]}
          options={[
            { value: '', label: t.picks[key] },
            ...facets[facet].map(({ value, label, count }) => ({ value, label: `${label} (${count})` })),
          ]}
          onChange={(value) => changeListFilters({ [key]: value })}
        />
      ))}
    </div>
  );
}
