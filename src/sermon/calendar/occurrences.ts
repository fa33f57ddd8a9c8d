import { textOf } from '../../platform';
import { type SermonOccurrence, sermonDates } from '../records';

export type Occurrence = SermonOccurrence<CalendarSermon>;
export type CalendarSermon = Readonly<Record<string, unknown>> & { id: string; title: string };

const TIME = /^(?:[01]\d|2[0-3]):[0-5]\d/;
const timeOf = (value: unknown) => TIME.exec(textOf(value))?.[0] ?? '';

/** When it starts and ends. "9:00" is no time, and an end that doesn't follow the start is none. */
export function timesOf({ sermon }: Occurrence): { start: string; end: string } {
  const [start, end] = [timeOf(sermon.scheduled_time), timeOf(sermon.scheduled_end_time)];
  return { start, end: end > start ? end : '' };
}

export const doOverlap = (one: Occurrence, other: Occurrence): boolean => {
  const [a, b] = [timesOf(one), timesOf(other)];
  if (!a.start || !b.start) return false;
  return a.start === b.start || Boolean(a.end && b.end && a.start < b.end && b.start < a.end);
};

/** Of each month, repetitions included. */
export function countsOfYear(
  sermons: readonly CalendarSermon[],
  year: number,
  datesOf = sermonDates(sermons),
): number[] {
  const counts = Array.from({ length: 12 }, () => 0);
  const [from, to] = [new Date(year, 0, 1), new Date(year, 11, 31, 23)];
  for (const sermon of sermons)
    for (const date of datesOf(sermon, from, to)) {
      const month = Number(date.slice(5, 7)) - 1;
      counts[month] = (counts[month] ?? 0) + 1;
    }
  return counts;
}
