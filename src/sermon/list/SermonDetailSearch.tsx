import { ChevronDown, ChevronUp, ListFilter, Search, X } from 'lucide-react';
import { type KeyboardEvent, memo, useEffect, useRef, useState } from 'react';
import { sermonListTexts } from '../../i18n';
import { classNames, fillTextPlaceholders as fill, getUiTheme, storedValue, useTexts } from '../../platform';
import { LAST_DAY } from '../../platform/days';
import { Button, ChoiceSelect } from '../../platform/ui';
import { activeFilterChips, type FacetOption, type SermonFacets } from './facets';
import { EMPTY_SERMON_FILTERS, type FilterKey, type SermonListFilters } from './filters';
import { useSeries } from './sermonList';

/** In groups, as they are shown. */
const FIELDS = [
  ['year', 'month', 'dateFrom', 'dateTo'],
  ['book', 'passage', 'topic'],
  ['sermonType', 'serviceType', 'series'],
  ['completion', 'saveStatus'],
] as const;

const FACETS = {
  year: 'years',
  month: 'months',
  book: 'books',
  topic: 'topics',
  sermonType: 'sermonTypes',
  serviceType: 'serviceTypes',
  series: 'series',
  completion: 'completions',
  saveStatus: 'saveStatuses',
} as const satisfies Partial<Record<FilterKey, keyof SermonFacets>>;

const storedOpen = storedValue<boolean | null>({
  key: 'halvenmoor.sermonDb.detailSearchOpen.v1',
  read: (text) => (text === '1' ? true : text === '0' ? false : undefined),
  write: (isOpen) => (isOpen ? '1' : '0'),
  fallback: null,
});

/**
 * Whether the form is open. Beside the list the user's last choice holds; above it the form would push the sermons out
 * of sight, so there it opens only when pressed.
 */
export function useDetailSearchOpen(isBesideList: boolean) {
  const [isOpenBeside, setOpenBeside] = useState(() => storedOpen.get() ?? getUiTheme() !== 'quiet');
  const [isOpenAbove, setOpenAbove] = useState(false);
  const [wasPressed, setPressed] = useState(false);
  const isOpen = isBesideList ? isOpenBeside : isOpenAbove;
  const toggle = () => {
    setPressed(true);
    if (!isBesideList) return setOpenAbove(!isOpen);
    storedOpen.set(!isOpen);
    setOpenBeside(!isOpen);
  };
  return { isOpen, wasPressed, toggle, isAboveList: !isBesideList };
}

interface SermonDetailSearchProps {
  filters: SermonListFilters;
  onChange(changes: Partial<SermonListFilters>): void;
  facets: SermonFacets;
  resultCount: number;
  totalCount: number;
  /** Manuscripts are still being read. */
  isSearching: boolean;
  fold: ReturnType<typeof useDetailSearchOpen>;
}

export function SermonDetailSearch({ filters, onChange, facets, fold, ...props }: SermonDetailSearchProps) {
  const { detail: t, clearFilters } = useTexts(sermonListTexts);
  const { series } = useSeries();
  const chips = activeFilterChips(filters, series);
  const counts = { shown: props.resultCount, total: props.totalCount };
  const summary = chips.map(({ label }) => label).join(' · ');
  const Chevron = fold.isOpen ? ChevronUp : ChevronDown;
  const button = useRef<HTMLButtonElement>(null);
  // The press has moved the form to the side of the list, or back above it.
  useEffect(() => {
    if (fold.wasPressed) button.current?.focus();
  }, [fold.wasPressed]);
  /** A form above the list makes room for what it found. */
  function showFound() {
    button.current?.focus();
    fold.toggle();
  }
  const onKeyDown = (event: KeyboardEvent) => {
    if (fold.isAboveList && event.key === 'Enter' && !event.nativeEvent.isComposing) showFound();
  };
  return (
    <section className={classNames('hv-filters kv-scroll', !fold.isOpen && 'is-folded')} aria-label={t.title}>
      <header className="hv-line">
        <button
          type="button"
          className="hv-line hv-filters__toggle"
          aria-expanded={fold.isOpen}
          ref={button}
          onClick={fold.toggle}
        >
          <ListFilter size={16} aria-hidden />
          <b>{t.title}</b>
          {fold.isOpen && chips.length > 0 && <span className="hvi-badge hvi-badge--chosen">{chips.length}</span>}
          {!fold.isOpen && summary && (
            <span className="truncate" title={summary}>
              {summary}
            </span>
          )}
        </button>
        <span className="hv-end" role="status">
          {fill(chips.length ? t.status : t.statusAll, counts)}
        </span>
        <Chevron size={14} aria-hidden />
      </header>
      {fold.isOpen && (
        <>
          <label className="hvi-search" title={t.text}>
            {props.isSearching ? <span className="hvi-spinner" /> : <Search size={16} aria-hidden />}
            <input
              type="search"
              aria-label={t.text}
              placeholder={t.textExample}
              value={filters.text}
              onChange={({ target }) => onChange({ text: target.value })}
              onKeyDown={onKeyDown}
            />
          </label>
          {chips.length > 0 && (
            <div className="hv-line hv-chips" role="group" aria-label={t.active}>
              {chips.map(({ key, label }) => (
                <button
                  key={key}
                  type="button"
                  className="hvi-badge hvi-badge--chosen"
                  aria-label={fill(t.clearOne, { name: label })}
                  onClick={() => onChange({ [key]: '' })}
                >
                  {label}
                  <X size={12} aria-hidden />
                </button>
              ))}
              <Button variant="ghost" size="sm" className="hv-end" onClick={() => onChange(EMPTY_SERMON_FILTERS)}>
                {clearFilters}
              </Button>
            </div>
          )}
          {FIELDS.map((group) => (
            <fieldset key={group[0]}>
              {group.map((key) =>
                key === 'passage' ? (
                  <label key={key} className="hv-filter">
                    {t.fields.passage}
                    <input
                      placeholder={t.passageExample}
                      value={filters.passage}
                      onChange={({ target }) => onChange({ passage: target.value })}
                      onKeyDown={onKeyDown}
                    />
                  </label>
                ) : key === 'dateFrom' || key === 'dateTo' ? (
                  <DateField key={key} field={key} {...{ filters, onChange }} />
                ) : (
                  <ChoiceField
                    key={key}
                    field={key}
                    value={filters[key]}
                    facet={facets[FACETS[key]]}
                    {...{ onChange }}
                  />
                ),
              )}
            </fieldset>
          ))}
          {fold.isAboveList && (
            <Button variant="secondary" className="hv-filters__show" onClick={showFound}>
              {fill(t.showFound, counts)}
            </Button>
          )}
        </>
      )}
    </section>
  );
}

interface ChoiceFieldProps {
  field: keyof typeof FACETS;
  value: string;
  facet: readonly FacetOption[];
  onChange(changes: Partial<SermonListFilters>): void;
}

/** Kept as it is while words are typed: drawing all nine would hold each letter up. */
const ChoiceField = memo(function ChoiceField({ field, value, facet, onChange }: ChoiceFieldProps) {
  const { detail: t } = useTexts(sermonListTexts);
  const label = t.fields[field];
  return (
    <div className="hv-filter">
      <span aria-hidden>{label}</span>
      <ChoiceSelect
        unboxed
        className={value ? 'is-set' : undefined}
        label={label}
        value={value}
        options={[
          { value: '', label: t.all },
          ...facet.map((option) => ({ value: option.value, label: `${option.label} (${option.count})` })),
        ]}
        onChange={(chosen) => onChange({ [field]: chosen })}
      />
    </div>
  );
});

interface DateFieldProps extends Pick<SermonDetailSearchProps, 'filters' | 'onChange'> {
  field: 'dateFrom' | 'dateTo';
}

function DateField({ field, filters, onChange }: DateFieldProps) {
  const { detail: t } = useTexts(sermonListTexts);
  const value = filters[field];
  return (
    <label className="hv-filter">
      {t.fields[field]}
      <span className={classNames('hv-filter__date', value && 'is-set')}>
        <span aria-hidden>{t.noDate}</span>
        <input
          type="date"
          max={(field === 'dateFrom' && filters.dateTo) || LAST_DAY}
          min={(field === 'dateTo' && filters.dateFrom) || undefined}
          value={value}
          onClick={({ currentTarget }) => {
            try {
              currentTarget.showPicker?.();
            } catch {
              // The day can be typed.
            }
          }}
          onChange={({ target }) => onChange({ [field]: target.value })}
        />
      </span>
    </label>
  );
}
