export { churchDayLabel } from './churchYear';
export { type CalendarHoliday, getCalendarHolidays, getKoreanHoliday, holidayKindClass } from './holidays';
export {
  daysBetween,
  endAfterMove,
  formatDay,
  formatDayRange,
  formatShortDay,
  isoDay,
  isRealDay,
  LAST_DAY,
  lastOfMonth,
  localNoon,
  monthCells,
  monthDotDay,
  shiftDay,
  shiftMonth,
  weekdayOf,
  weekOf,
} from './isoDays';
export { addDays, endOfMonth, formatIsoDate, monthGridDates, parseIsoDate, startOfMonth } from './localDays';
