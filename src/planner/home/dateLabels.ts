import { dashboardTexts } from '../../i18n';
import { type AppLocale, fillTextPlaceholders as fill, textOf } from '../../platform';
import { formatDay, formatIsoDate, isRealDay, weekdayOf } from '../../platform/days';

export const formatMonthDay = (day: string, locale: AppLocale): string =>
  formatDay(day, locale, { month: 'short', day: 'numeric' });

export const formatToday = (now: Date, locale: AppLocale): string =>
  formatDay(formatIsoDate(now), locale, { month: 'long', day: 'numeric', weekday: 'long' });

/** 3월 9일 (주일), or Sun, Mar 9. */
export function formatSermonDateLabel(value: unknown, locale: AppLocale): string {
  const day = textOf(value).slice(0, 10);
  const { sermonDate, weekdays } = dashboardTexts(locale).dates;
  return isRealDay(day)
    ? fill(sermonDate, { day: formatMonthDay(day, locale), weekday: weekdays[weekdayOf(day)] })
    : '';
}

/** A database writes UTC as date, blank and time. */
export function storedTime(value: unknown): number {
  const text = textOf(value);
  return Date.parse(text.includes('T') ? text : `${text.replace(' ', 'T')}Z`);
}

/** The local day of a stored time; empty for what is none. */
export const localDayOf = (value: unknown): string =>
  Number.isNaN(storedTime(value)) ? '' : formatIsoDate(new Date(storedTime(value)));

/** After `mostDays` the date takes the place of the count. */
export function formatRelativeTime(value: unknown, now: number, locale: AppLocale, mostDays = 6): string {
  const t = dashboardTexts(locale).dates;
  const minutes = (now - storedTime(value)) / 60_000;
  const days = Math.floor(minutes / 1440);
  if (!(minutes >= -1)) return '';
  if (minutes < 1) return t.justNow;
  if (minutes < 60) return fill(t.minutesAgo, { n: Math.floor(minutes) });
  if (days < 1) return fill(t.hoursAgo, { n: Math.floor(minutes / 60) });
  if (days === 1) return t.yesterday;
  return days <= mostDays ? fill(t.daysAgo, { n: days }) : formatMonthDay(localDayOf(value), locale);
}
