import { formatDateParts } from '../language/dates';

// Arithmetic on days written as 2026-03-07. It runs on UTC midnights, where no clock ever changes.

const DAY_MS = 86_400_000;
const midnight = (day: string) => Date.parse(`${day}T00:00:00Z`);

/**
 * The `max` of every date field. Without it browsers take years of six digits, and where the year comes first, as in
 * Korean, "20270103" typed in one go becomes the year 202701.
 */
export const LAST_DAY = '9999-12-31';

export const isoDay = (year: number, month: number, day: number): string =>
  new Date(Date.UTC(year, month - 1, day)).toISOString().slice(0, 10);

export function shiftDay(day: string, days: number): string {
  const time = midnight(day);
  return Number.isNaN(time) ? day : new Date(time + days * DAY_MS).toISOString().slice(0, 10);
}

export const isRealDay = (day: string): boolean =>
  /^[1-9]\d{3}-\d\d-\d\d$/.test(day) && !Number.isNaN(midnight(day)) && shiftDay(day, 0) === day;

export const daysBetween = (from: string, to: string): number =>
  Math.round((midnight(to) - midnight(from)) / DAY_MS) || 0;

const minutesOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5));

/**
 * When something ends that now begins at another time (14:30) of its day: it stays as long as it was. One that had no
 * start ends an hour later where it would end too early.
 */
export function endAfterMove(start: string, end: string, newStart: string): string {
  const isKnown = start !== '' && end > start;
  if (!end || !newStart || (!isKnown && end > newStart)) return end;
  const length = isKnown ? minutesOf(end) - minutesOf(start) : 60;
  const minutes = Math.min(minutesOf(newStart) + length, 23 * 60 + 59);
  return [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');
}

/** 0 is Sunday. */
export const weekdayOf = (day: string): number => new Date(midnight(day)).getUTCDay();

export const sundayOnOrAfter = (day: string): string => shiftDay(day, (7 - weekdayOf(day)) % 7);

/** The seven days from the Sunday on or before this one. */
export const weekOf = (day: string): string[] =>
  Array.from({ length: 7 }, (_, at) => shiftDay(day, at - weekdayOf(day)));

/** The first of the month that lies so many months from this day's. */
export const shiftMonth = (day: string, months: number): string =>
  isoDay(Number(day.slice(0, 4)), Number(day.slice(5, 7)) + months, 1);

export const lastOfMonth = (day: string): string => shiftDay(shiftMonth(day, 1), -1);

/** Null where a grid of whole weeks has no day of this month. */
export function monthCells(day: string): (string | null)[] {
  const first = shiftMonth(day, 0);
  const [lead, count] = [weekdayOf(first), Number(lastOfMonth(first).slice(8))];
  return Array.from({ length: Math.ceil((lead + count) / 7) * 7 }, (_, at) =>
    at >= lead && at < lead + count ? shiftDay(first, at - lead) : null,
  );
}

export const localNoon = (day: string): Date => new Date(`${day}T12:00:00`);

/** 03.07 */
export const monthDotDay = (day: string): string => day.slice(5, 10).replace('-', '.');

/** 2026.03.07, or 3/7/2026. */
export const formatShortDay = (day: string, locale: string): string =>
  locale === 'en'
    ? formatDay(day, locale, { year: 'numeric', month: 'numeric', day: 'numeric' })
    : day.replaceAll('-', '.');

/** 2026.12.27 ~ 2027.02.07, or 12/27/2026 – 2/7/2027. Either day may be empty. */
export const formatDayRange = (first: string, last: string, locale: string): string =>
  formatShortDay(first, locale) + (last && `${locale === 'en' ? ' – ' : ' ~ '}${formatShortDay(last, locale)}`);

export function formatDay(day: string, locale: string, options: Intl.DateTimeFormatOptions): string {
  const time = midnight(day);
  return Number.isNaN(time) ? day : formatDateParts(new Date(time), locale, { ...options, timeZone: 'UTC' });
}
