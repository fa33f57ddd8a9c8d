// What can't be read of the stored events is never overwritten or dropped.
import { announce, isPlainObject, madeOnceFor, onAppEvent, textOf, trimmedTextOf } from '../../platform';
import { daysBetween, isRealDay } from '../../platform/days';
import { changeEventRows, readEventRows } from './eventList';

export const SCHEDULE_EVENT_CATEGORIES = ['event', 'meeting', 'visit', 'education', 'personal', 'other'] as const;
export type ScheduleCategory = (typeof SCHEDULE_EVENT_CATEGORIES)[number];

export type ScheduleEventFields = ReturnType<typeof normalizeScheduleEvent>;
export type ScheduleEventInput = { readonly [Field in keyof ScheduleEventFields]?: unknown };
export interface ScheduleEvent extends ScheduleEventFields {
  id: string;
  schema: 1;
  created_at: string;
  updated_at: string;
}

export interface ScheduleLoadResult {
  events: readonly ScheduleEvent[];
  corrupt: boolean;
  invalidCount: number;
}

export class ScheduleStoreError extends Error {
  override readonly name = 'ScheduleStoreError';
  constructor(
    readonly code: 'unavailable' | 'corrupt' | 'write' | 'notFound' | 'invalid',
    message: string = code,
  ) {
    super(message);
  }
}

export const isTime = (value: unknown): value is string =>
  typeof value === 'string' && /^([01]\d|2[0-3]):[0-5]\d$/.test(value);
const stringOf = (value: unknown) => (typeof value === 'string' ? value : '');

export function normalizeScheduleEvent(input: Readonly<Record<string, unknown>>) {
  const all_day = Boolean(input.all_day);
  const time = (value: unknown) => (!all_day && stringOf(value).trim()) || null;
  return {
    title: trimmedTextOf(input.title),
    start_date: trimmedTextOf(input.start_date),
    end_date: trimmedTextOf(input.end_date),
    all_day,
    start_time: time(input.start_time),
    end_time: time(input.end_time),
    place: trimmedTextOf(input.place),
    address: trimmedTextOf(input.address),
    postcode: trimmedTextOf(input.postcode),
    jibunAddress: trimmedTextOf(input.jibunAddress),
    addressDetail: trimmedTextOf(input.addressDetail),
    // As it was typed: a first line may be set in.
    memo: trimmedTextOf(input.memo) && textOf(input.memo),
    category: SCHEDULE_EVENT_CATEGORIES.find((key) => key === input.category) ?? 'other',
    scope: input.scope === 'church' ? ('church' as const) : ('general' as const),
  };
}

/** Checked when an event is saved: a field that took no more would cut a pasted text without a word. */
const MOST_CHARACTERS = { place: 200, address: 300, jibunAddress: 300, addressDetail: 120, memo: 4000 };
const LIMITED_FIELDS = Object.keys(MOST_CHARACTERS) as (keyof typeof MOST_CHARACTERS)[];

function hasSoundTimes({ all_day, start_time, end_time, start_date, end_date }: ScheduleEventFields): boolean {
  if (all_day) return true;
  if (!isTime(start_time)) return false;
  return end_time === null || (isTime(end_time) && (start_date !== end_date || end_time > start_time));
}

/** The first rule that is broken, or null. */
export function validateScheduleEvent(input: ScheduleEventInput) {
  const event = normalizeScheduleEvent(input);
  if (!event.title || event.title.length > 120) return 'title';
  if (!isRealDay(event.start_date) || !isRealDay(event.end_date)) return 'date';
  if (event.end_date < event.start_date || daysBetween(event.start_date, event.end_date) > 365) return 'range';
  if (!hasSoundTimes(event)) return 'time';
  if (LIMITED_FIELDS.some((field) => event[field].length > MOST_CHARACTERS[field])) return 'tooLong';
  if (!/^([a-z\d][a-z\d -]{0,11})?$/i.test(event.postcode)) return 'postcode';
  return (input.category ?? 'other') === event.category ? null : 'category';
}

export function readStoredScheduleEvent(stored: unknown): ScheduleEvent | null {
  if (!isPlainObject(stored) || typeof stored.id !== 'string' || !stored.id.trim()) return null;
  const candidate = { ...stored };
  for (const field of ['title', 'start_date', 'end_date', 'postcode', ...LIMITED_FIELDS])
    candidate[field] = stringOf(stored[field]);
  if (validateScheduleEvent(candidate)) return null;
  const [created_at, updated_at] = [stringOf(stored.created_at), stringOf(stored.updated_at)];
  return { id: stored.id, schema: 1, ...normalizeScheduleEvent(candidate), created_at, updated_at };
}

const eventsOf = madeOnceFor((rows: readonly unknown[] | null): ScheduleLoadResult => {
  const events = (rows ?? []).flatMap((row) => readStoredScheduleEvent(row) ?? []);
  events.sort((a, b) => a.start_date.localeCompare(b.start_date) || a.title.localeCompare(b.title));
  return { events, corrupt: !rows, invalidCount: (rows?.length ?? 0) - events.length };
});

/** The same result until an event changes. */
export const loadScheduleEvents = (): Promise<ScheduleLoadResult> =>
  readEventRows().then(eventsOf, () => {
    throw new ScheduleStoreError('unavailable');
  });

/** Gives `edit` the rows, and the place of the event with this id; without an id, the place behind them. */
async function changeRows<Answer>(id: string | undefined, edit: (rows: unknown[], index: number) => Answer) {
  const done = await changeEventRows((rows) => {
    const index = id === undefined ? rows.length : rows.findIndex((row) => isPlainObject(row) && row.id === id);
    if (index < 0) throw new ScheduleStoreError('notFound');
    return { answer: edit(rows, index) };
  }).catch((error) => {
    throw error instanceof ScheduleStoreError ? error : new ScheduleStoreError('write');
  });
  if (!done) throw new ScheduleStoreError('corrupt');
  announce('halvenmoor-schedule-events-changed');
  return done.answer;
}

const newId = () =>
  crypto.randomUUID?.() ?? `sch-${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 10)}`;

export async function saveScheduleEvent(input: ScheduleEventInput, id?: string): Promise<ScheduleEvent> {
  const fields = normalizeScheduleEvent(input);
  const broken = validateScheduleEvent(fields);
  if (broken) throw new ScheduleStoreError('invalid', broken);
  const now = new Date().toISOString();
  return changeRows(id, (rows, index) => {
    const found = rows[index];
    const before = isPlainObject(found) ? found : {};
    const event: ScheduleEvent = {
      id: id ?? newId(),
      schema: 1,
      ...fields,
      scope: input.scope === undefined ? normalizeScheduleEvent(before).scope : fields.scope,
      created_at: stringOf(before.created_at) || now,
      updated_at: now,
    };
    rows[index] = { ...before, ...event };
    return event;
  });
}

export const deleteScheduleEvent = (id: string): Promise<void> =>
  changeRows(id, (rows, index) => void rows.splice(index, 1));

export const onScheduleEventsChanged = (listener: () => void): (() => void) =>
  onAppEvent('halvenmoor-schedule-events-changed', listener);
