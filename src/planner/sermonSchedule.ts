import { isPlainObject, parseJsonLoose } from '../platform';
import { parseSermonDate } from './sermonPrep';

/** What the schedule needs of a sermon; the values come from any earlier release. */
export type ScheduledSermon = Readonly<Record<string, unknown>>;

export interface RecurrenceRule {
  frequency: string;
  until: string;
  excludedDates: readonly string[];
  /** What differs on single dates: the title or the times. */
  overrides: ReadonlyMap<string, Readonly<Record<string, unknown>>>;
}

const SERVICE_TYPES = ['sunday', 'wednesday', 'dawn', 'friday', 'special', 'other'] as const;
export type SermonServiceType = (typeof SERVICE_TYPES)[number];

export const normalizeServiceType = (value: unknown): SermonServiceType | '' =>
  SERVICE_TYPES.find((type) => type === value) ?? '';

/** How a sermon repeats; null when it doesn't. */
export function parseRecurrenceRule(value: unknown): RecurrenceRule | null {
  const rule = typeof value === 'string' ? parseJsonLoose(value) : value;
  if (!isPlainObject(rule)) return null;
  const { frequency, until, excludedDates, overrides } = rule;
  if (typeof frequency !== 'string' || !frequency || frequency === 'none') return null;
  return {
    frequency,
    until: typeof until === 'string' ? until.slice(0, 10) : '',
    excludedDates: Array.isArray(excludedDates) ? excludedDates.filter((date) => parseSermonDate(date)) : [],
    overrides: new Map(
      Object.entries(isPlainObject(overrides) ? overrides : {}).filter(
        (entry): entry is [string, Record<string, unknown>] => isPlainObject(entry[1]),
      ),
    ),
  };
}

const isoDay = (date: Date): string =>
  [String(date.getFullYear()).padStart(4, '0'), date.getMonth() + 1, date.getDate()]
    .map((part) => String(part).padStart(2, '0'))
    .join('-');

const DAYS_BETWEEN = new Map([
  ['daily', 1],
  ['weekly', 7],
  ['biweekly', 14],
]);

/** The dates (2026-03-07) on which a sermon is preached between two moments, in order. A date counts from its noon. */
export function sermonOccurrencesInRange(sermon: ScheduledSermon, from: Date, to: Date): string[] {
  const first = (parseSermonDate(sermon.sermon_date) ?? parseSermonDate(sermon.created_at))?.date;
  if (!first) return [];
  const rule = parseRecurrenceRule(sermon.recurrence_rule);
  const until = parseSermonDate(rule?.until)?.date;
  const end = until && until < to ? until : to;
  const [year, month, day] = [first.getFullYear(), first.getMonth(), first.getDate()];

  const dates = first <= to ? [first] : [];
  const step = DAYS_BETWEEN.get(rule?.frequency ?? '');
  if (step) {
    // Counted in days of the calendar: the clock changes twice a year.
    const passed = Math.max(0, Math.floor((from.getTime() - first.getTime()) / 86_400_000 / step) - 1);
    for (let count = Math.max(1, passed); ; count += 1) {
      const date = new Date(year, month, day + count * step, 12);
      if (date > end) break;
      dates.push(date);
    }
  } else if (rule?.frequency === 'monthly' || rule?.frequency === 'yearly') {
    const months = rule.frequency === 'yearly' ? 12 : 1;
    for (let count = months; ; count += months) {
      const date = new Date(year, month + count, day, 12);
      if (new Date(year, month + count, 1) > end) break;
      // A month without that day has no occurrence.
      if (date.getDate() === day && date <= end) dates.push(date);
    }
  }
  return dates
    .filter((date) => date >= from)
    .map(isoDay)
    .filter((date) => !rule?.excludedDates.includes(date));
}

/** When the sermon starts on a date; null for a time that can't be read. */
export function sermonStart(sermon: ScheduledSermon, date: string): Date | null {
  const time = String(sermon.scheduled_time || '09:00').slice(0, 5);
  const [, hours, minutes] = /^([01]\d|2[0-3]):([0-5]\d)$/.exec(time) ?? [];
  const day = parseSermonDate(date)?.date;
  if (!day || !hours || !minutes) return null;
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), Number(hours), Number(minutes));
}

/** When to remind of the sermon on a date; null when its reminder is off. */
export function sermonReminderMoment(sermon: ScheduledSermon, date: string): Date | null {
  const start = Number(sermon.reminder_enabled) ? sermonStart(sermon, date) : null;
  const lead = Math.max(0, Number(sermon.reminder_minutes) || 60);
  return start && new Date(start.getTime() - lead * 60_000);
}
