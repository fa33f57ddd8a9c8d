import { ChevronLeft, ChevronRight, Search } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { calendarTexts } from '../../i18n';
import { formatDay, formatIsoDate } from '../days';
import { useI18n, useTexts } from '../language';
import { classNames } from '../widgets';
import { Button, Switch } from '../widgets/ui';
import { CALENDAR_VIEWS, type Calendar } from './useCalendar';

interface CalendarBarProps {
  calendar: Calendar;
  heading: Intl.DateTimeFormatOptions;
  /** What the screen calls its arrows, its views and its search. */
  names: { previous: string; next: string; views: string; search: string };
  search: string;
  onSearch(text: string): void;
  /** More choices of what is shown. */
  children?: ReactNode;
}

export function CalendarBar({ calendar, heading, names, search, onSearch, children }: CalendarBarProps) {
  const t = useTexts(calendarTexts);
  const { locale } = useI18n();
  const [isSearchOpen, setSearchOpen] = useState(false);
  const showsSearch = isSearchOpen || search !== '';
  return (
    <div className="hv-calendar-bar">
      <div className="hv-line">
        <h2 aria-live="polite">{formatDay(calendar.month, locale, heading)}</h2>
        <Button variant="ghost" icon aria-label={names.previous} onClick={() => calendar.step(-1)}>
          <ChevronLeft className="hvi-flip" size={18} aria-hidden />
        </Button>
        <Button variant="ghost" icon aria-label={names.next} onClick={() => calendar.step(1)}>
          <ChevronRight className="hvi-flip" size={18} aria-hidden />
        </Button>
        <Button variant="secondary" size="sm" onClick={() => calendar.select(formatIsoDate(new Date()))}>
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
        label={names.views}
        value={calendar.view}
        options={CALENDAR_VIEWS.map((value) => ({ value, label: t.views[value] }))}
        onChange={calendar.show}
      />
      {children}
      <label className={classNames('hvi-search', !showsSearch && 'hv-wide')}>
        <Search size={16} aria-hidden />
        <input
          type="search"
          placeholder={names.search}
          aria-label={names.search}
          value={search}
          onChange={(event) => onSearch(event.target.value)}
        />
      </label>
    </div>
  );
}
