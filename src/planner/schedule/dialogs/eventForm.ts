import { daysBetween, endAfterMove, isRealDay, shiftDay } from '../../../platform/days';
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
  /** The days that the event had before its start was no day for a while. */
  const typedOver = null as Pick<ScheduleEvent, 'start_date' | 'end_date'> | null;
  return { ...event, start_time: event.start_time ?? '', end_time: event.end_time ?? '', overseas, typedOver };
}

export type EventForm = ReturnType<typeof initialEventForm>;

/**
 * The end stays until the start lies behind it. Then the event keeps its days, also when its start was cleared or has
 * only a part of its year while it is typed.
 */
export function withStartDate(form: EventForm, start_date: string): Partial<EventForm> {
  const { end_date, typedOver } = form;
  const before =
    !isRealDay(form.start_date) && typedOver?.end_date === end_date ? typedOver.start_date : form.start_date;
  if (!isRealDay(start_date)) return { start_date, end_date, typedOver: { start_date: before, end_date } };
  return {
    start_date,
    end_date: start_date > end_date ? shiftDay(end_date, daysBetween(before, start_date)) : end_date,
  };
}

/** An end that the new start leaves no time for becomes an hour later. */
export function withStartTime(form: EventForm, start_time: string): Partial<EventForm> {
  if (form.start_date !== form.end_date || !isTime(start_time)) return { start_time };
  return { start_time, end_time: endAfterMove('', form.end_time || '00:00', start_time) };
}

export const withAllDay = (form: EventForm, all_day: boolean): Partial<EventForm> =>
  all_day || form.start_time ? { all_day } : { all_day, start_time: '10:00', end_time: form.end_time || '11:00' };

export function eventFormProblem(form: EventForm) {
  const problem = validateScheduleEvent(form);
  if (form.overseas) return problem === 'postcode' ? 'overseasPostcode' : problem;
  return problem ?? (/^(\d{5}|\d{3}-\d{3})?$/.test(form.postcode.trim()) ? null : 'postcode');
}
