import { daysBetween, endAfterMove, shiftDay } from '../../../platform/days';
import { isTime, normalizeScheduleEvent, type ScheduleEvent, validateScheduleEvent } from '../scheduleEvents';

export type EventDialogStart =
  { mode: 'create'; date: string; scope: ScheduleEvent['scope'] } | { mode: 'edit'; event: ScheduleEvent };

export const TIME_PRESETS = ['09:00', '10:00', '11:00', '14:00', '16:00', '19:30'] as const;

export function initialEventForm(start: EventDialogStart) {
  const event = normalizeScheduleEvent(
    start.mode === 'edit'
      ? { ...start.event }
      : { start_date: start.date, end_date: start.date, all_day: true, category: 'event', scope: start.scope },
  );
  const where = event.place + event.address + event.jibunAddress;
  const overseas = where !== '' && !/\p{Script=Hangul}/u.test(where);
  /** The days that the event had when its start was cleared. */
  const cleared = null as Pick<ScheduleEvent, 'start_date' | 'end_date'> | null;
  return { ...event, start_time: event.start_time ?? '', end_time: event.end_time ?? '', overseas, cleared };
}

export type EventForm = ReturnType<typeof initialEventForm>;

/** The end moves with the start, also with one that was cleared and is typed anew. */
export function withStartDate(form: EventForm, start_date: string): Partial<EventForm> {
  const { end_date, cleared } = form;
  const before = !form.start_date && cleared?.end_date === end_date ? cleared.start_date : form.start_date;
  if (!start_date) return { start_date, end_date, cleared: { start_date: before, end_date } };
  const moved = shiftDay(end_date, daysBetween(before, start_date));
  return { start_date, end_date: moved < start_date ? start_date : moved };
}

export function withStartTime(form: EventForm, start_time: string): Partial<EventForm> {
  if (form.start_date !== form.end_date || !isTime(start_time)) return { start_time };
  return { start_time, end_time: endAfterMove(form.start_time, form.end_time || '00:00', start_time) };
}

export const withAllDay = (form: EventForm, all_day: boolean): Partial<EventForm> =>
  all_day || form.start_time ? { all_day } : { all_day, start_time: '10:00', end_time: form.end_time || '11:00' };

export function eventFormProblem(form: EventForm) {
  const problem = validateScheduleEvent(form);
  if (form.overseas) return problem === 'postcode' ? 'overseasPostcode' : problem;
  return problem ?? (/^(\d{5}|\d{3}-\d{3})?$/.test(form.postcode.trim()) ? null : 'postcode');
}
