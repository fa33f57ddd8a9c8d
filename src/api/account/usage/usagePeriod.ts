import type { TimeRange } from '../../cloud/usageHistory';

export const USAGE_PERIODS = ['all', 'year', 'month', 'day'] as const;
export type UsagePeriod = (typeof USAGE_PERIODS)[number];

/** The time around a day, in the user's time zone; undefined for all of it, null when the day is none. */
export function usagePeriodRange(period: UsagePeriod, day: string): TimeRange | undefined | null {
  if (period === 'all') return undefined;
  const [year = Number.NaN, month = Number.NaN, date = Number.NaN, ...rest] = day.split('-').map(Number);
  const from = { year: new Date(year, 0), month: new Date(year, month - 1), day: new Date(year, month - 1, date) }[
    period
  ];
  const to = { year: new Date(year + 1, 0), month: new Date(year, month), day: new Date(year, month - 1, date + 1) }[
    period
  ];
  if (rest.length || Number.isNaN(year + month + date) || Number.isNaN(from.getTime() + to.getTime())) return null;
  return { from: from.toISOString(), to: to.toISOString() };
}
