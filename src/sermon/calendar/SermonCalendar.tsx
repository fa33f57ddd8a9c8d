import { addDays, formatIsoDate, parseIsoDate, startOfMonth } from '../../platform/days';
import '../../styles/calendar.css';
import './calendar.css';
import { ChevronLeft, ChevronRight, Search } from 'lucide-react';
import { useMemo, useState } from 'react';
import { sermonCalendarTexts } from '../../i18n';
import { fillTextPlaceholders as fill, formatDateParts, useI18n, useTexts } from '../../platform';
import { Button, Switch } from '../../platform/ui';
import { sermonMonthOccurrences, sermonMonthSummary } from '../records';
import { type CalendarActions, detailsOf, pressOccurrence, titleOf } from './calendarContext';
import { HourView } from './HourView';
import { MonthView } from './MonthView';
import { type CalendarSermon, countsOfYear, type Occurrence } from './occurrences';

const VIEWS = ['month', 'week', 'day', 'list', 'year'] as const;
type CalendarView = (typeof VIEWS)[number];

interface SermonCalendarProps extends CalendarActions {
  sermons: readonly CalendarSermon[];
}

/** The listed sermons by date, with every repetition. It changes none of them. */
export function SermonCalendar({ sermons, ...actions }: SermonCalendarProps) {
  const t = useTexts(sermonCalendarTexts);
  const { locale } = useI18n();
  const [month, setMonth] = useState(() => startOfMonth(new Date()));
  const [view, setView] = useState<CalendarView>('month');
  const [query, setQuery] = useState('');
  const [selected, setSelected] = useState(() => formatIsoDate(new Date()));
  const wanted = query.trim().toLocaleLowerCase(locale);
  const searched = useMemo(
    () => (wanted ? sermons.filter(({ title }) => title.toLocaleLowerCase(locale).includes(wanted)) : sermons),
    [sermons, wanted, locale],
  );
  const byDate = useMemo(() => sermonMonthOccurrences(searched, month), [searched, month]);
  // The arrows may leave the chosen day months behind.
  const aroundSelected = useMemo(
    () => sermonMonthOccurrences(searched, parseIsoDate(selected) ?? new Date()),
    [searched, selected],
  );

  const selectedDay = parseIsoDate(selected) ?? new Date();
  const select = (date: string) => {
    setSelected(date);
    setMonth(startOfMonth(parseIsoDate(date) ?? new Date()));
  };
  const step = view === 'week' || view === 'day' || view === 'year' ? view : 'month';
  function move(direction: 1 | -1) {
    if (step === 'week' || step === 'day')
      return select(formatIsoDate(addDays(selectedDay, direction * (step === 'week' ? 7 : 1))));
    setMonth(new Date(month.getFullYear(), month.getMonth() + direction * (step === 'year' ? 12 : 1), 1, 12));
  }
  const sunday = addDays(selectedDay, -selectedDay.getDay());

  return (
    <div className="hv-schedule hv-sermon-calendar">
      <header className="hv-calendar-bar">
        <div className="hv-line">
          <h2>{formatDateParts(month, locale, { year: 'numeric', month: 'long' })}</h2>
          <Button variant="ghost" icon aria-label={t.previous[step]} onClick={() => move(-1)}>
            <ChevronLeft className="hvi-flip" size={18} aria-hidden />
          </Button>
          <Button variant="ghost" icon aria-label={t.next[step]} onClick={() => move(1)}>
            <ChevronRight className="hvi-flip" size={18} aria-hidden />
          </Button>
          <Button variant="secondary" size="sm" onClick={() => select(formatIsoDate(new Date()))}>
            {t.today}
          </Button>
        </div>
        <Switch
          label={t.viewName}
          value={view}
          options={VIEWS.map((value) => ({ value, label: t.views[value] }))}
          onChange={(next) => {
            // The heading names the month that is shown.
            if (next === 'week' || next === 'day') select(selected);
            setView(next);
          }}
        />
        <label className="hvi-search">
          <Search size={16} aria-hidden />
          <input
            type="search"
            aria-label={t.search}
            placeholder={t.search}
            value={query}
            onChange={({ target }) => setQuery(target.value)}
          />
        </label>
      </header>
      <MonthSummary sermons={sermons} month={month} />
      {view === 'month' && (
        <MonthView
          {...{ month, selected, byDate, sermons, actions }}
          ofSelected={aroundSelected.get(selected) ?? []}
          onSelect={select}
        />
      )}
      {(view === 'week' || view === 'day') && (
        <HourView
          days={view === 'day' ? [selectedDay] : Array.from({ length: 7 }, (_, day) => addDays(sunday, day))}
          byDate={aroundSelected}
          actions={actions}
        />
      )}
      {view === 'list' && <MonthList {...{ month, byDate, actions }} emptyText={wanted ? t.noMatch : t.emptyMonth} />}
      {view === 'year' && (
        <YearView
          year={month.getFullYear()}
          sermons={searched}
          onPick={(first) => {
            select(formatIsoDate(first));
            setView('month');
          }}
        />
      )}
    </div>
  );
}

function MonthSummary({ sermons, month }: { sermons: readonly CalendarSermon[]; month: Date }) {
  const { summary: t } = useTexts(sermonCalendarTexts);
  const counts = useMemo(() => sermonMonthSummary(sermons, month), [sermons, month]);
  return (
    <p className="hv-line hv-sermon-summary">
      <span>
        {t.title} <b>{fill(t.total, { count: counts.total })}</b>
      </span>
      {(['preparing', 'ready', 'preached'] as const).map((status) => (
        <span key={status}>
          <i className={`hv-dot hv-dot--${status}`} /> {fill(t[status], { count: counts[status] })}
        </span>
      ))}
      <span>{fill(t.missingDate, { count: counts.missingDate })}</span>
    </p>
  );
}

interface MonthListProps {
  month: Date;
  byDate: ReadonlyMap<string, readonly Occurrence[]>;
  actions: CalendarActions;
  emptyText: string;
}

function MonthList({ month, byDate, actions, emptyText }: MonthListProps) {
  const prefix = formatIsoDate(month).slice(0, 7);
  const dates = [...byDate].filter(([date]) => date.startsWith(prefix)).sort(([a], [b]) => a.localeCompare(b));
  if (!dates.length) return <p className="hvi-empty">{emptyText}</p>;
  return (
    <div className="hv-card">
      {dates.map(([date, occurrences]) => (
        <section key={date} className="hv-day-group">
          <h3>{date}</h3>
          {occurrences.map((occurrence) => (
            <button key={occurrence.sermon.id} type="button" onClick={() => pressOccurrence(actions, occurrence)}>
              <b>{titleOf(occurrence)}</b>
              <small>{detailsOf(occurrence)}</small>
            </button>
          ))}
        </section>
      ))}
    </div>
  );
}

interface YearViewProps {
  year: number;
  sermons: readonly CalendarSermon[];
  onPick(firstOfMonth: Date): void;
}

function YearView({ year, sermons, onPick }: YearViewProps) {
  const { locale } = useI18n();
  const counts = useMemo(() => countsOfYear(sermons, year), [sermons, year]);
  return (
    <div className="hv-year">
      {counts.map((count, at) => {
        const first = new Date(year, at, 1, 12);
        return (
          <button key={first.getMonth()} type="button" className="hv-card" onClick={() => onPick(first)}>
            <span>
              <b>{formatDateParts(first, locale, { month: 'long' })}</b> · {count}
            </span>
          </button>
        );
      })}
    </div>
  );
}
