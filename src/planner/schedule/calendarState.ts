import { storedValue } from '../../platform';
import { CALENDAR_KINDS, type KindFilter } from './calendarItems';

export const storedKindFilter = storedValue<KindFilter>({
  key: 'hv.calendar.kindFilter',
  read: (text) => CALENDAR_KINDS.find((kind) => kind === text),
  fallback: 'all',
});
