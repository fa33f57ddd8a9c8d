import { calendarTexts, scheduleDialogTexts } from '../../../i18n';
import { hasErrorCode, notify, useBeforeTyping, useTexts } from '../../../platform';
import { Button, Switch } from '../../../platform/ui';
import { SCHEDULE_EVENT_CATEGORIES, saveScheduleEvent } from '../scheduleEvents';
import { AddressFields } from './AddressFields';
import { askToDelete, deleteEvent } from './confirmations';
import {
  type EventDialogStart,
  type EventForm,
  eventFormProblem,
  initialEventForm,
  TIME_PRESETS,
  withAllDay,
  withStartDate,
  withStartTime,
} from './eventForm';
import { DialogTextField, FormDialog, useDialogForm } from './FormDialog';

export function ScheduleEventDialog({ initial, onClose }: { initial: EventDialogStart; onClose(): void }) {
  const { event: t, title, SCHEDULE_VALIDATION_MESSAGES } = useTexts(scheduleDialogTexts);
  const { categories, saved } = useTexts(calendarTexts);
  const state = useDialogForm(initialEventForm(initial), onClose);
  const { form, change, field } = state;
  const before = useBeforeTyping(form);
  const edited = initial.mode === 'edit' ? initial.event : undefined;

  async function save() {
    const problem = eventFormProblem(form);
    if (problem) return SCHEDULE_VALIDATION_MESSAGES[problem];
    try {
      await saveScheduleEvent(form, edited?.id);
    } catch (error) {
      return hasErrorCode(error, 'corrupt') ? t.corrupt : hasErrorCode(error, 'write') ? t.full : t.failed;
    }
    notify({ title: saved, type: 'success' });
    return true;
  }
  const extra = edited && (
    <Button
      className="hv-risk"
      variant="ghost"
      disabled={state.isSaving}
      onClick={async () => (await askToDelete(edited)) && state.run(() => deleteEvent(edited))}
    >
      {t.delete}
    </Button>
  );

  return (
    <FormDialog
      title={t[initial.mode][form.scope]}
      guide={t.guide}
      {...{ state, extra }}
      onSubmit={() => state.run(save)}
    >
      <DialogTextField label={title} data-autofocus {...field('title')} />
      <Switch<EventForm['scope']>
        label={t.type}
        value={form.scope}
        options={[
          { value: 'church', label: t.church },
          { value: 'general', label: t.general },
        ]}
        onChange={(scope) => change({ scope })}
      />
      <div className="hv-plan-pair">
        <DialogTextField
          label={t.startDate}
          type="date"
          {...before.field}
          value={form.start_date}
          onText={(start_date) => change(withStartDate(before.form(), start_date))}
        />
        <DialogTextField label={t.endDate} type="date" min={form.start_date} {...field('end_date')} />
      </div>
      <Switch
        label={t.time}
        value={form.all_day}
        options={[
          { value: true, label: t.allDay },
          { value: false, label: t.setTime },
        ]}
        onChange={(allDay) => change(withAllDay(form, allDay))}
      />
      {!form.all_day && <TimeFields {...{ form, change }} />}
      <AddressFields {...{ form, change }} />
      <div className="hvi-field">
        <span className="hvi-label">{t.category}</span>
        <Switch
          label={t.category}
          value={form.category}
          options={SCHEDULE_EVENT_CATEGORIES.map((value) => ({ value, label: categories[value] }))}
          onChange={(category) => change({ category })}
        />
      </div>
      <label className="hvi-field">
        <span className="hvi-label">{t.memo}</span>
        <textarea
          className="hvi-input"
          rows={4}
          value={form.memo}
          onChange={(event) => change({ memo: event.target.value })}
        />
      </label>
    </FormDialog>
  );
}

function TimeFields({ form, change }: { form: EventForm; change(fields: Partial<EventForm>): void }) {
  const t = useTexts(scheduleDialogTexts).event;
  const { start_time, end_time } = form;
  const endsTooEarly = form.start_date === form.end_date && end_time !== '' && end_time <= start_time;
  const before = useBeforeTyping(form);
  return (
    <>
      <div className="hv-plan-pair">
        <DialogTextField
          label={t.startTime}
          type="time"
          step={300}
          {...before.field}
          value={start_time}
          onText={(time) => change(withStartTime(before.form(), time))}
        />
        <DialogTextField
          label={t.endTime}
          type="time"
          step={300}
          aria-invalid={endsTooEarly}
          value={end_time}
          onText={(time) => change({ end_time: time })}
        />
      </div>
      <Switch<string>
        label={t.quickStart}
        value={start_time}
        options={TIME_PRESETS.map((value, at) => ({ value, label: t.presets[at] ?? value }))}
        onChange={(time) => change(withStartTime(form, time))}
      />
      {endsTooEarly && <p className="hvi-error">{t.endsTooEarly}</p>}
    </>
  );
}
