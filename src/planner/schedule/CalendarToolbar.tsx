import { ChevronLeft, ChevronRight, Search } from 'lucide-react';
import { useState } from 'react';
import { calendarTexts } from '../../i18n';
import { classNames, useI18n, useTexts } from '../../platform';
import { formatDay, formatIsoDate } from '../../platform/days';
import { Button, Switch } from '../../platform/ui';
import { CALENDAR_KINDS, type KindFilter } from './calendarItems';
import { CALENDAR_VIEWS, type CalendarPlace, type CalendarViewId, placeOfDay } from './calendarState';

interface CalendarToolbarProps {
  view: CalendarViewId;
  place: CalendarPlace;
  filter: KindFilter;
  search: string;
  onView(view: CalendarViewId): void;
  onPlace(place: CalendarPlace): void;
  onFilter(filter: KindFilter): void;
  onSearch(text: string): void;
}

const VIEW_IDS = Object.keys(CALENDAR_VIEWS) as CalendarViewId[];

export function CalendarToolbar({
  view,
  place,
  filter,
  search,
  onView,
  onPlace,
  onFilter,
  onSearch,
}: CalendarToolbarProps) {
  const t = useTexts(calendarTexts);
  const { locale } = useI18n();
  const [isSearchOpen, setSearchOpen] = useState(false);
  const step = (way: 1 | -1) => () => onPlace(CALENDAR_VIEWS[view].step(place, way));
  const showsSearch = isSearchOpen || search !== '';
  return (
    <div className="hv-calendar-bar">
      <div className="hv-line">
        <h2 aria-live="polite">
          {formatDay(place.month, locale, { year: 'numeric', month: view === 'year' ? undefined : 'long' })}
        </h2>
        <Button variant="ghost" icon aria-label={t.previous} onClick={step(-1)}>
          <ChevronLeft className="hvi-flip" size={18} aria-hidden />
        </Button>
        <Button variant="ghost" icon aria-label={t.next} onClick={step(1)}>
          <ChevronRight className="hvi-flip" size={18} aria-hidden />
        </Button>
        <Button variant="secondary" size="sm" onClick={() => onPlace(placeOfDay(formatIsoDate(new Date())))}>
          {t.today}
        </Button>
        <Button
          className="hv-narrow"
          variant="ghost"
          icon
          aria-label={t.search}
          aria-expanded={showsSearch}
          onClick={() => setSearchOpen(!isSearchOpen || search !== '')}
        >
          <Search size={16} aria-hidden />
        </Button>
      </div>
      <Switch
        label={t.view}
        value={view}
        options={VIEW_IDS.map((value) => ({ value, label: t.views[value] }))}
        onChange={onView}
      />
      <Switch<KindFilter>
        label={t.show}
        value={filter}
        options={(['all', ...CALENDAR_KINDS] as const).map((value) => ({ value, label: t.filters[value] }))}
        onChange={onFilter}
      />
      <label className={classNames('hvi-search', !showsSearch && 'hv-wide')}>
        <Search size={16} aria-hidden />
        <input
          type="search"
          placeholder={t.searchField}
          aria-label={t.searchField}
          value={search}
          onChange={(event) => onSearch(event.target.value)}
        />
      </label>
    </div>
  );
}
