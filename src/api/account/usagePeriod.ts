import type { TimeRange } from '../cloud/usageHistory';

export const USAGE_PERIODS = ['all', 'year', 'month', 'day'] as const;
export type UsagePeriod = (typeof USAGE_PERIODS)[number];

/** Today here, as a date field wants it. */
export function localDay(now = new Date()): string {
  const digits = (value: number) => String(value).padStart(2, '0');
  return `${now.getFullYear()}-${digits(now.getMonth() + 1)}-${digits(now.getDate())}`;
}

/** The time around a day, in the user's time zone; undefined for all of it, null when the day is none. */
export function usagePeriodRange(period: UsagePeriod, day: string): TimeRange | undefined | null {
  if (period === 'all') return undefined;
  const [year, month, date, ...rest] = day.split('-').map(Number);
  if (year === undefined || month === undefined || date === undefined || rest.length) return null;
  const [from, to] = {
    year: [new Date(year, 0), new Date(year + 1, 0)],
    month: [new Date(year, month - 1), new Date(year, month)],
    day: [new Date(year, month - 1, date), new Date(year, month - 1, date + 1)],
  }[period] as [Date, Date];
  if (!day.trim() || Number.isNaN(from.getTime()) || Number.isNaN(to.getTime())) return null;
  return { from: from.toISOString(), to: to.toISOString() };
}
