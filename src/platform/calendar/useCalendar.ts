import { useCallback, useState } from 'react';
import { formatIsoDate, lastOfMonth, shiftDay, shiftMonth, weekdayOf } from '../days';

/** Where a calendar stands: the first of the shown month, and the chosen day. */
interface Place {
  month: string;
  selected: string;
}

const placeOfDay = (day: string): Place => ({ month: shiftMonth(day, 0), selected: day });

const weeksFrom = (day: string, weeks: number): [string, string] => {
  const sunday = shiftDay(day, -weekdayOf(day));
  return [sunday, shiftDay(sunday, weeks * 7 - 1)];
};
const byDays = (days: number) => (place: Place, way: number) => placeOfDay(shiftDay(place.selected, days * way));
const byMonths = (months: number) => (place: Place, way: number) => ({
  ...place,
  month: shiftMonth(place.month, months * way),
});

export const CALENDAR_VIEWS = ['month', 'week', 'day', 'list', 'year'] as const;
export type CalendarViewId = (typeof CALENDAR_VIEWS)[number];

interface ViewRules {
  /** The first and the last day that it shows. */
  window(place: Place): [string, string];
  step(place: Place, way: 1 | -1): Place;
}

const RULES: Readonly<Record<CalendarViewId, ViewRules>> = {
  month: { window: ({ month }) => weeksFrom(month, 6), step: byMonths(1) },
  week: { window: ({ selected }) => weeksFrom(selected, 1), step: byDays(7) },
  day: { window: ({ selected }) => [selected, selected], step: byDays(1) },
  list: { window: ({ month }) => [month, lastOfMonth(month)], step: byMonths(1) },
  year: { window: ({ month }) => [`${month.slice(0, 4)}-01-01`, `${month.slice(0, 4)}-12-31`], step: byMonths(12) },
};

export type Calendar = ReturnType<typeof useCalendar>;

/** What a calendar shows, and how it moves. It starts with today in its month, and stays there over midnight. */
export function useCalendar() {
  const now = formatIsoDate(new Date());
  const [today, setToday] = useState(now);
  const [place, setPlace] = useState(() => placeOfDay(now));
  if (now !== today) {
    setToday(now);
    if (place.selected === today) {
      const isItsMonth = place.month === shiftMonth(today, 0);
      setPlace({ month: isItsMonth ? shiftMonth(now, 0) : place.month, selected: now });
    }
  }
  const [view, setView] = useState<CalendarViewId>('month');
  const [from, to] = RULES[view].window(place);
  const select = useCallback((day: string) => setPlace(placeOfDay(day)), []);
  const showMonthOf = useCallback((day: string) => {
    setPlace(placeOfDay(day));
    setView('month');
  }, []);
  return {
    ...place,
    view,
    from,
    to,
    select,
    showMonthOf,
    step: (way: 1 | -1) => setPlace(RULES[view].step(place, way)),
    show(next: CalendarViewId) {
      // The arrows may have left the chosen day behind, and the heading names the month that is shown.
      if (next === 'week' || next === 'day') select(place.selected);
      setView(next);
    },
  };
}
