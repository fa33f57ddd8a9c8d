import { GripVertical, Plus } from 'lucide-react';
import { type DragEvent, useEffect, useMemo, useRef, useState } from 'react';
import { sermonCalendarTexts, sermonTexts } from '../../i18n';
import { classNames, fillTextPlaceholders as fill, formatDateParts, useI18n, useTexts } from '../../platform';
import { addDays, formatIsoDate, getCalendarHolidays, monthGridDates, parseIsoDate } from '../../platform/days';
import { Button } from '../../platform/ui';
import { type CalendarActions, completionOf, detailsOf, pressOccurrence, serviceOf, titleOf } from './calendarContext';
import type { CalendarSermon, Occurrence } from './occurrences';

const DRAG_TYPE = 'application/x-halvenmoor-sermon';

interface MonthViewProps {
  month: Date;
  selected: string;
  byDate: ReadonlyMap<string, readonly Occurrence[]>;
  /** The chosen day may lie in another month. */
  ofSelected: readonly Occurrence[];
  /** Also those that the search hides. */
  sermons: readonly CalendarSermon[];
  actions: CalendarActions;
  onSelect(isoDate: string): void;
}

/** Only Koreans keep these days. */
function useSpecialDays(year: number) {
  const { locale } = useI18n();
  return useMemo(
    () => new Map(locale === 'ko' ? [year - 1, year, year + 1].flatMap((each) => [...getCalendarHolidays(each)]) : []),
    [year, locale],
  );
}

export function MonthView({ month, selected, byDate, ofSelected, sermons, actions, onSelect }: MonthViewProps) {
  const { locale } = useI18n();
  const specialDays = useSpecialDays(month.getFullYear());
  const dragged = useRef('');
  const [target, setTarget] = useState('');
  const [presses, setPresses] = useState(0);
  const grid = monthGridDates(month);
  const [today, shownMonth] = [formatIsoDate(new Date()), formatIsoDate(month).slice(0, 7)];

  function drop(event: DragEvent, date: string) {
    event.preventDefault();
    const id = event.dataTransfer.getData(DRAG_TYPE) || dragged.current;
    const sermon = sermons.find((each) => each.id === id);
    dragged.current = '';
    setTarget('');
    if (!sermon) return;
    onSelect(date);
    actions.onCreateOnDate(date, sermon);
  }
  const dayButton = (day: Date) => {
    const date = formatIsoDate(day);
    const special = specialDays.get(date) ?? [];
    return (
      <button
        key={date}
        type="button"
        className={classNames(
          'hv-day hv-day--filled',
          (day.getDay() === 0 || special.some(({ kind }) => kind === 'national')) && 'is-red',
          !date.startsWith(shownMonth) && 'is-outside',
          date === target && 'is-drop-target',
        )}
        aria-current={date === today ? 'date' : undefined}
        aria-pressed={date === selected}
        onClick={() => {
          onSelect(date);
          setPresses((count) => count + 1);
        }}
        onDragOver={(event) => {
          if (!dragged.current) return;
          event.preventDefault();
          event.dataTransfer.dropEffect = 'copy';
          setTarget(date);
        }}
        onDragLeave={() => setTarget((last) => (last === date ? '' : last))}
        onDrop={(event) => drop(event, date)}
      >
        <DayCell day={day} occurrences={byDate.get(date) ?? []} specialDays={special} />
      </button>
    );
  };
  return (
    <div className="hv-calendar" data-view="month">
      <div className="hv-card hv-weeks">
        <div className="hv-weekdays" aria-hidden>
          {grid.slice(0, 7).map((date) => (
            <span key={date.getDay()}>{formatDateParts(date, locale, { weekday: 'short' })}</span>
          ))}
        </div>
        {[0, 7, 14, 21, 28, 35].map((first) => (
          <div key={first} className="hv-week">
            {grid.slice(first, first + 7).map(dayButton)}
          </div>
        ))}
      </div>
      <DayDetail
        date={selected}
        presses={presses}
        occurrences={ofSelected}
        actions={actions}
        onDrag={(id) => {
          dragged.current = id;
          if (!id) setTarget('');
        }}
      />
    </div>
  );
}

const dayName = (day: Date, locale: string): string =>
  formatDateParts(day, locale, { year: 'numeric', month: 'long', day: 'numeric', weekday: 'long' });

interface DayCellProps {
  day: Date;
  occurrences: readonly Occurrence[];
  specialDays: readonly { label: string; kind: string }[];
}

function DayCell({ day, occurrences, specialDays }: DayCellProps) {
  const t = useTexts(sermonCalendarTexts);
  const { locale } = useI18n();
  const [first] = occurrences;
  return (
    <>
      <b>
        <span role="img" aria-label={`${dayName(day, locale)}, ${fill(t.events, { count: occurrences.length })}`}>
          {day.getDate()}
        </span>
      </b>
      {occurrences.slice(0, 3).map((occurrence) => (
        <i
          key={occurrence.sermon.id}
          className={classNames('hv-dot', `hv-dot--${completionOf(occurrence)}`, occurrence.virtual && 'is-virtual')}
          title={titleOf(occurrence)}
          aria-hidden
        />
      ))}
      <small>{specialDays.map(({ label }) => label).join(', ')}</small>
      {first && (
        <span className="hv-bar" data-tone="sermon" title={serviceOf(first)}>
          <span>{titleOf(first)}</span>
        </span>
      )}
      {occurrences.length > 1 && (
        <small className="hv-day__more">{fill(t.moreCount, { count: occurrences.length - 1 })}</small>
      )}
    </>
  );
}

interface DayDetailProps {
  date: string;
  /** How often a day was pressed. */
  presses: number;
  occurrences: readonly Occurrence[];
  actions: CalendarActions;
  /** Empty once it ends. */
  onDrag(id: string): void;
}

function DayDetail({ date, presses, occurrences, actions, onDrag }: DayDetailProps) {
  const t = useTexts(sermonCalendarTexts);
  const { completion } = useTexts(sermonTexts);
  const { locale } = useI18n();
  const day = parseIsoDate(date) ?? addDays(new Date(), 0);
  const section = useRef<HTMLElement>(null);
  // Below the six weeks nobody would notice what a press on a day has brought.
  useEffect(() => {
    if (presses) section.current?.scrollIntoView({ block: 'nearest' });
  }, [presses]);
  return (
    <section ref={section} className="hv-card hv-agenda">
      <h2>{formatDateParts(day, locale, { year: 'numeric', month: 'long', day: 'numeric', weekday: 'short' })}</h2>
      <ul>
        {occurrences.map((occurrence) => (
          <li key={occurrence.sermon.id}>
            <button
              type="button"
              className="hv-line hv-sermon-event"
              draggable
              title={t.dragHint}
              onDragStart={({ dataTransfer }) => {
                dataTransfer.setData(DRAG_TYPE, occurrence.sermon.id);
                dataTransfer.setData('text/plain', occurrence.sermon.title);
                dataTransfer.effectAllowed = 'copy';
                onDrag(occurrence.sermon.id);
              }}
              onDragEnd={() => onDrag('')}
              onClick={() => pressOccurrence(actions, occurrence)}
            >
              <GripVertical size={15} aria-hidden />
              <span>
                <b>{titleOf(occurrence)}</b>
                <small>{detailsOf(occurrence, completion[completionOf(occurrence)])}</small>
              </span>
            </button>
            <div className="hv-agenda__actions">
              <Button variant="ghost" size="sm" onClick={() => pressOccurrence(actions, occurrence)}>
                {occurrence.virtual ? t.createOccurrence : t.openSermon}
              </Button>
            </div>
          </li>
        ))}
      </ul>
      {!occurrences.length && <p className="hv-cap">{t.emptyDay}</p>}
      {!occurrences.length && (
        <div className="hv-agenda__add">
          <Button variant="secondary" size="sm" onClick={() => actions.onCreateOnDate(date)}>
            <Plus size={14} aria-hidden />
            {t.createOnDate}
          </Button>
        </div>
      )}
    </section>
  );
}
