import { announce, storedValue } from '../../platform';
import { lastOfMonth, shiftDay, shiftMonth, weekdayOf } from '../../platform/days';
import { navigate } from '../../shell';
import { CALENDAR_KINDS, type KindFilter } from './calendarItems';

/** Where the calendar stands: the first of the shown month, and the day of the agenda. */
export interface CalendarPlace {
  month: string;
  selected: string;
}

export const placeOfDay = (day: string): CalendarPlace => ({ month: shiftMonth(day, 0), selected: day });

const weeksFrom = (day: string, weeks: number): [string, string] => {
  const sunday = shiftDay(day, -weekdayOf(day));
  return [sunday, shiftDay(sunday, weeks * 7 - 1)];
};
const byDays = (days: number) => (place: CalendarPlace, way: number) =>
  placeOfDay(shiftDay(place.selected, days * way));
const byMonths = (months: number) => (place: CalendarPlace, way: number) => ({
  ...place,
  month: shiftMonth(place.month, months * way),
});

export type CalendarViewId = 'month' | 'week' | 'day' | 'list' | 'year';

interface CalendarViewRules {
  /** The first and the last day that it shows. */
  window(place: CalendarPlace): [string, string];
  step(place: CalendarPlace, way: 1 | -1): CalendarPlace;
}

export const CALENDAR_VIEWS: Readonly<Record<CalendarViewId, CalendarViewRules>> = {
  month: { window: ({ month }) => weeksFrom(month, 6), step: byMonths(1) },
  week: { window: ({ selected }) => weeksFrom(selected, 1), step: byDays(7) },
  day: { window: ({ selected }) => [selected, selected], step: byDays(1) },
  list: { window: ({ month }) => [month, lastOfMonth(month)], step: byMonths(1) },
  year: { window: ({ month }) => [`${month.slice(0, 4)}-01-01`, `${month.slice(0, 4)}-12-31`], step: byMonths(12) },
};

export const storedKindFilter = storedValue<KindFilter>({
  key: 'hv.calendar.kindFilter',
  read: (text) => CALENDAR_KINDS.find((kind) => kind === text),
  fallback: 'all',
});

export const handedOverDate = storedValue({
  key: 'halvenmoor.schedule.selected-date',
  read: (text) => text,
  fallback: '',
  store: () => sessionStorage,
});

export function openScheduleOn(date: string): void {
  handedOverDate.set(date);
  navigate('schedule');
  announce('halvenmoor-select-schedule-date', date);
}
