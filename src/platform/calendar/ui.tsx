// Imported by itself, not with `platform/ui`: only two screens have a calendar.
export { CalendarBar } from './CalendarBar';
export { CalendarGrid, DayBar } from './CalendarGrid';
export { DayCard } from './DayCard';
