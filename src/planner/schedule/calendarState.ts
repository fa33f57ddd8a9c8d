import { announce, storedValue } from '../../platform';
import { navigate } from '../../shell';
import { CALENDAR_KINDS, type KindFilter } from './calendarItems';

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
