import { useMemo } from 'react';
import { type CalendarHoliday, getCalendarHolidays } from '../days';
import { useI18n } from '../language';

/** The holidays around a day, by date. Only Koreans keep them. */
export function useSpecialDays(day: string): ReadonlyMap<string, readonly CalendarHoliday[]> {
  const { locale } = useI18n();
  const year = Number(day.slice(0, 4));
  return useMemo(
    () => new Map(locale === 'ko' ? [year - 1, year, year + 1].flatMap((each) => [...getCalendarHolidays(each)]) : []),
    [year, locale],
  );
}
