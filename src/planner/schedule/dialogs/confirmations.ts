import { calendarTexts, scheduleDialogTexts } from '../../../i18n';
import { fillTextPlaceholders, notify, pickTexts, showConfirmDialog } from '../../../platform';
import { deleteScheduleEvent, type ScheduleEvent } from '../scheduleEvents';

function ask(question: keyof ReturnType<typeof scheduleDialogTexts>['questions'], subject = ''): Promise<boolean> {
  const { questions, cancel } = pickTexts(scheduleDialogTexts);
  const { title, message, confirm } = questions[question];
  return showConfirmDialog({
    title,
    message: fillTextPlaceholders(message, { title: subject.trim() || pickTexts(calendarTexts).untitled }),
    confirmLabel: confirm,
    cancelLabel: cancel,
    tone: question === 'exclude' ? 'default' : 'danger',
  });
}

export const askToExclude = () => ask('exclude');
export const askToClearDate = (title: string) => ask('clearDate', title);

export const askToDelete = (event: ScheduleEvent) => ask('deleteEvent', event.title);

/** True when the event is gone. */
export async function deleteEvent(event: ScheduleEvent): Promise<boolean> {
  const t = pickTexts(calendarTexts);
  const isGone = await deleteScheduleEvent(event.id).then(
    () => true,
    () => false,
  );
  const { title } = event;
  notify(
    isGone
      ? { title: fillTextPlaceholders(t.deleted, { title }), type: 'success' }
      : { title: t.deleteFailed, type: 'error' },
  );
  return isGone;
}
