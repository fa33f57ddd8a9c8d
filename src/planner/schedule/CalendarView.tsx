import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { calendarTexts } from '../../i18n';
import { onAppEvent, useI18n, useMinWidthMedia, useTexts } from '../../platform';
import { type CalendarHoliday, formatIsoDate, getCalendarHolidays, parseIsoDate } from '../../platform/days';
import type { WorkspaceSermon } from '../workspaceSermons';
import { CalendarGrid } from './CalendarGrid';
import { CalendarHelp, DoubleTapHint } from './CalendarHelp';
import { MonthList, WeekTimeTable, YearOverview } from './CalendarLists';
import { CalendarToolbar } from './CalendarToolbar';
import { type CalendarItem, filterCalendarItems, scheduleEventItems, sermonCalendarItems } from './calendarItems';
import { CALENDAR_VIEWS, type CalendarViewId, handedOverDate, placeOfDay, storedKindFilter } from './calendarState';
import { DayAgenda } from './DayAgenda';
import { type OpenDialog, ScheduleDialogs } from './dialogs/ScheduleDialogs';
import type { ScheduleEvent } from './scheduleEvents';
import type { SermonChanges } from './sermonChanges';

interface CalendarViewProps {
  sermons: readonly WorkspaceSermon[];
  scheduleEvents: readonly ScheduleEvent[];
  /** Events can't be written. */
  storeLocked: boolean;
  changes: SermonChanges;
}

function useSpecialDays(year: number): ReadonlyMap<string, CalendarHoliday[]> {
  const { locale } = useI18n();
  return useMemo(
    () => new Map(locale === 'ko' ? [year - 1, year, year + 1].flatMap((each) => [...getCalendarHolidays(each)]) : []),
    [year, locale],
  );
}

export function CalendarView({ sermons, scheduleEvents, storeLocked, changes }: CalendarViewProps) {
  const { untitled } = useTexts(calendarTexts);
  const isPhone = !useMinWidthMedia(600);
  const [place, setPlace] = useState(() => placeOfDay(formatIsoDate(new Date())));
  const [view, setView] = useState<CalendarViewId>('month');
  const [filter, setFilter] = useState(storedKindFilter.get);
  const [search, setSearch] = useState('');
  const [dialog, setDialog] = useState<OpenDialog | null>(null);
  const agenda = useRef<HTMLElement>(null);
  const specialDays = useSpecialDays(Number(place.month.slice(0, 4)));

  useEffect(() => {
    function take(text: string) {
      handedOverDate.remove();
      const date = parseIsoDate(text);
      if (!date) return;
      setPlace(placeOfDay(formatIsoDate(date)));
      setView('month');
    }
    take(handedOverDate.get());
    return onAppEvent('halvenmoor-select-schedule-date', take);
  }, []);

  const itemsFrom = useCallback(
    (first: string, last: string) => {
      const titled = sermonCalendarItems(sermons, first, last).map((item) => ({
        ...item,
        title: item.title.trim() || untitled,
      }));
      return filterCalendarItems([...titled, ...scheduleEventItems(scheduleEvents, first, last)], filter, search);
    },
    [sermons, scheduleEvents, filter, search, untitled],
  );
  const [from, to] = CALENDAR_VIEWS[view].window(place);
  const items = useMemo(() => itemsFrom(from, to), [itemsFrom, from, to]);
  // The arrows of the month may leave the chosen day behind.
  const ofSelected = useMemo(() => itemsFrom(place.selected, place.selected), [itemsFrom, place.selected]);

  const select = (day: string) => setPlace(placeOfDay(day));
  function showAgenda(day: string) {
    select(day);
    if (view === 'list') setView('day');
    setTimeout(() => agenda.current?.scrollIntoView({ behavior: 'smooth', block: isPhone ? 'start' : 'nearest' }), 30);
  }
  function open(item: CalendarItem) {
    if (item.kind !== 'sermon') setDialog({ kind: 'event', initial: { mode: 'edit', event: item.ref } });
    else if (item.virtual) showAgenda(item.startDate);
    else setDialog({ kind: 'sermon', date: item.startDate, sermon: item.ref });
  }
  function openDialog(next: OpenDialog | null) {
    if (next?.kind === 'add') select(next.date);
    setDialog(next);
  }

  const hasGrid = view === 'month' || view === 'week';
  return (
    <>
      <DoubleTapHint />
      <CalendarToolbar
        {...{ view, place, filter, search }}
        onView={(next) => {
          // The heading names the month that is shown.
          if (next === 'week' || next === 'day') setPlace(placeOfDay(place.selected));
          setView(next);
        }}
        onPlace={setPlace}
        onSearch={setSearch}
        onFilter={(kind) => {
          storedKindFilter.set(kind);
          setFilter(kind);
        }}
      />
      <div className="hv-calendar" data-view={view}>
        {hasGrid && (
          <CalendarGrid
            {...{ from, items, specialDays }}
            month={view === 'month' ? place.month : null}
            selected={place.selected}
            onSelect={showAgenda}
            onMove={select}
            onMore={showAgenda}
            onAdd={(date) => openDialog({ kind: 'add', date })}
            onOpen={open}
            onDropSermon={(day, key) => {
              const item = ofSelected.find((each) => each.key === key);
              if (item?.kind !== 'sermon') return;
              select(day);
              void changes.copyToDate(day, item.ref);
            }}
          />
        )}
        {view === 'week' && <WeekTimeTable {...{ from, items }} onOpen={open} />}
        {view === 'list' && <MonthList {...{ from, items }} isSearch={search.trim() !== ''} onOpen={open} />}
        {view === 'year' && (
          <YearOverview
            {...{ from, items, filter }}
            onOpenMonth={(first) => {
              select(first);
              setView('month');
            }}
          />
        )}
        {(hasGrid || view === 'day') && (
          <DayAgenda
            ref={agenda}
            date={place.selected}
            specialDays={specialDays.get(place.selected)}
            items={ofSelected}
            {...{ sermons, filter, storeLocked, changes }}
            onDialog={openDialog}
          />
        )}
      </div>
      <CalendarHelp />
      {dialog && <ScheduleDialogs {...{ dialog, sermons, storeLocked, changes }} onDialog={openDialog} />}
    </>
  );
}
