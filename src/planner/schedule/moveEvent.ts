import { calendarTexts } from '../../i18n';
import { fillTextPlaceholders, formatLocalizedDay, getAppLocale, notify, pickTexts } from '../../platform';
import { shiftDay } from '../../platform/days';
import { loadScheduleEvents, type ScheduleEvent, saveScheduleEvent } from './scheduleEvents';

/** As it is stored now: an undo, too, changes nothing but the days. */
async function shiftEvent(id: string, days: number): Promise<ScheduleEvent> {
  const event = (await loadScheduleEvents()).events.find((each) => each.id === id);
  if (!event) throw new Error('The event is gone');
  const [start_date, end_date] = [event.start_date, event.end_date].map((day) => shiftDay(day, days));
  return saveScheduleEvent({ ...event, start_date, end_date }, id);
}

/** Moves an event by some days, tells to which day, and offers the way back. */
export async function moveEvent(id: string, days: number): Promise<void> {
  const t = pickTexts(calendarTexts);
  try {
    const { title, start_date } = await shiftEvent(id, days);
    const date = formatLocalizedDay(start_date, getAppLocale());
    notify({
      title: fillTextPlaceholders(t.moved, { title, date }),
      type: 'success',
      actionText: t.undo,
      onAction: () => void moveEvent(id, -days),
    });
  } catch (error) {
    console.warn('[schedule event]', error);
    notify({ title: t.saveFailed, type: 'error' });
  }
}
