import { announce, storedValue } from '../../platform';
import { navigate } from './navigation';

/** For a calendar that wasn't shown yet. */
export const handedOverDate = storedValue({
  key: 'halvenmoor.schedule.selected-date',
  read: (text) => text,
  fallback: '',
  store: () => sessionStorage,
});

/** Shows the month of this day, whichever one the calendar has been left at. */
export function openScheduleOn(date: string): void {
  handedOverDate.set(date);
  navigate('schedule');
  announce('halvenmoor-select-schedule-date', date);
}
