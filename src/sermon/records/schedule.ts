import { isPlainObject, parseDateOnly, parseJsonLoose, textOf, trimmedTextOf } from '../../platform';
import { formatIsoDate, isRealDay, parseIsoDate } from '../../platform/days';

/** What the schedule needs of a sermon; the values come from any earlier release. */
export type ScheduledSermon = Readonly<Record<string, unknown>>;

export interface RecurrenceRule {
  frequency: string;
  until?: string;
  excludedDates: readonly string[];
  /** What differs on single dates: the title or the times. */
  overrides?: Readonly<Record<string, unknown>>;
  [field: string]: unknown;
}

export const SERMON_SERVICE_TYPES = ['sunday', 'wednesday', 'dawn', 'friday', 'special', 'other'] as const;
export const SERMON_COMPLETION_STATUSES = ['preparing', 'ready', 'preached'] as const;
export type SermonServiceType = (typeof SERMON_SERVICE_TYPES)[number];
export type SermonCompletionStatus = (typeof SERMON_COMPLETION_STATUSES)[number];

export const TIME_OF_DAY = /^([01]\d|2[0-3]):([0-5]\d)$/;

export const normalizeServiceType = (value: unknown): SermonServiceType | '' =>
  SERMON_SERVICE_TYPES.find((type) => type === value) ?? '';

export const normalizeCompletionStatus = (value: unknown): SermonCompletionStatus =>
  SERMON_COMPLETION_STATUSES.find((status) => status === value) ?? 'preparing';

/** One that was preached is finished, also where it was only ever stored by itself. */
export const isSermonDraft = ({ status, completion_status }: ScheduledSermon): boolean =>
  status !== 'final' && normalizeCompletionStatus(completion_status) !== 'preached';

const leadingDate = (value: unknown) => /^\d{4}-\d{2}-\d{2}/.exec(trimmedTextOf(value))?.[0];

/** A sermon without a date stands on the day of its creation. */
export function sermonScheduleDate(sermon: ScheduledSermon): string | null {
  const own = leadingDate(sermon.sermon_date);
  const created = own ? null : parseDateOnly(textOf(sermon.created_at));
  return own ?? (created && formatIsoDate(created));
}

/** The day on which a sermon was begun tells nothing of when it is preached. */
export const isSermonPlanned = ({ sermon_date, recurrence_rule }: ScheduledSermon): boolean =>
  leadingDate(sermon_date) !== undefined || parseRecurrenceRule(recurrence_rule) !== null;

/** Who plans such a sermon anew preaches it again: the day on which it was preached stays in the records. */
export function wasPreached({ sermon_date, completion_status, is_imported }: ScheduledSermon): boolean {
  const day = textOf(sermon_date).slice(0, 10);
  const isFromThen = Boolean(is_imported) && day < formatIsoDate(new Date());
  return (isFromThen || normalizeCompletionStatus(completion_status) === 'preached') && isRealDay(day);
}

/** How a sermon repeats; null when it doesn't. */
export function parseRecurrenceRule(value: unknown): RecurrenceRule | null {
  const rule = parseJsonLoose(value);
  if (!isPlainObject(rule)) return null;
  const { frequency, until, excludedDates, overrides } = rule;
  if (typeof frequency !== 'string' || !frequency || frequency === 'none') return null;
  return {
    ...rule,
    frequency,
    until: textOf(until).slice(0, 10) || undefined,
    excludedDates: Array.isArray(excludedDates) ? excludedDates.filter((date) => parseIsoDate(date)) : [],
    overrides: isPlainObject(overrides) ? overrides : undefined,
  };
}

/** One that is switched on again has its exclusions and the titles of single dates, but not its old end. */
export function changeRecurrenceRule(value: unknown, change: Partial<RecurrenceRule>): Record<string, unknown> {
  const stored = parseJsonLoose(value);
  return { ...(isPlainObject(stored) && stored), ...(parseRecurrenceRule(value) ?? { until: undefined }), ...change };
}

/** The sermon with the title and times that it has on one of its dates. One that is still to come wasn't preached. */
export function sermonOnDate<Sermon extends ScheduledSermon>(sermon: Sermon, date: string): Sermon {
  const rule = parseRecurrenceRule(sermon.recurrence_rule);
  if (!rule) return sermon;
  const override = rule.overrides?.[date];
  const isToCome = date !== sermonScheduleDate(sermon) && date > formatIsoDate(new Date());
  const comesAgain = isToCome && normalizeCompletionStatus(sermon.completion_status) === 'preached';
  return {
    ...sermon,
    ...(comesAgain && { completion_status: 'preparing' }),
    ...(isPlainObject(override) && override),
    id: sermon.id,
  };
}

const DAYS_BETWEEN = new Map([
  ['daily', 1],
  ['weekly', 7],
  ['biweekly', 14],
]);

/** The dates (2026-03-07) on which a sermon is preached between two moments, in order. A date counts from its noon. */
export function sermonOccurrencesInRange(sermon: ScheduledSermon, from: Date, to: Date): string[] {
  const first = parseIsoDate(sermonScheduleDate(sermon));
  if (!first) return [];
  const rule = parseRecurrenceRule(sermon.recurrence_rule);
  const until = parseIsoDate(rule?.until);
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
    .map(formatIsoDate)
    .filter((date) => !rule?.excludedDates.includes(date));
}

/** When the sermon starts on a date; null for a time that can't be read. */
export function sermonStart(sermon: ScheduledSermon, date = sermonScheduleDate(sermon)): Date | null {
  const [, hours, minutes] = TIME_OF_DAY.exec((textOf(sermon.scheduled_time) || '09:00').slice(0, 5)) ?? [];
  const day = parseIsoDate(date);
  if (!day || !hours || !minutes) return null;
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), Number(hours), Number(minutes));
}

export const isReminderEnabled = (sermon: ScheduledSermon): boolean => Boolean(Number(sermon.reminder_enabled));

/** When to remind of the sermon on a date; null when its reminder is off. */
export function sermonReminderTime(sermon: ScheduledSermon, date?: string): Date | null {
  const start = isReminderEnabled(sermon) ? sermonStart(sermon, date) : null;
  const lead = Math.max(0, Number(sermon.reminder_minutes) || 60);
  return start && new Date(start.getTime() - lead * 60_000);
}
