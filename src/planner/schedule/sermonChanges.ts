import { api, type SermonRecord } from '../../api';
import { calendarTexts } from '../../i18n';
import { fillTextPlaceholders, formatLocalizedDay, getAppLocale, notify, pickTexts, textOf } from '../../platform';
import { formatIsoDate, isRealDay } from '../../platform/days';
import {
  applySermonOccurrenceEdit,
  DEFAULT_CATEGORIES,
  normalizeCompletionStatus,
  parseRecurrenceRule,
  type ScheduledSermon,
  type SermonScheduleEdit,
} from '../../sermon';
import type { WorkspaceSermon } from '../workspaceSermons';

export interface SermonScheduleForm {
  date: string;
  serviceType: string;
  time: string;
  endTime: string;
}

const scheduleFields = ({ date, serviceType, time, endTime }: SermonScheduleForm) => ({
  sermon_date: date,
  service_type: serviceType || null,
  scheduled_time: time || null,
  scheduled_end_time: (time && endTime) || null,
});

/** The desk shows them for a sermon that has none: stored, lists and filters know them too. */
const NEW_SERMON = { category: DEFAULT_CATEGORIES.management, completion_status: 'preparing' };

const isMarkedPreached = (sermon: ScheduledSermon) =>
  normalizeCompletionStatus(sermon.completion_status) === 'preached';

const storeOf = ({ __workspace }: WorkspaceSermon) =>
  __workspace === 'analysis'
    ? { read: api.getAnalysisSermon, save: api.saveAnalysisSermon, remove: api.deleteAnalysisSermon }
    : { read: api.getSermon, save: api.saveSermon, remove: api.deleteSermon };

/**
 * A list holds only the beginning of each manuscript, and may be old: a change starts from the stored record. Only what
 * it changes is written, since the desk may be saving the manuscript at the same moment.
 */
async function change(sermon: WorkspaceSermon, fieldsFor: (record: SermonRecord) => Partial<SermonRecord>) {
  const { read, save } = storeOf(sermon);
  const { data } = await read(sermon.id);
  const fields = Object.entries(fieldsFor(data)).filter(([name, value]) => value !== data[name]);
  await save({ ...Object.fromEntries(fields), id: sermon.id });
}

/** Who plans such a sermon anew preaches it again: the day on which it was preached stays in the records. */
export function wasPreached(sermon: WorkspaceSermon): boolean {
  const day = textOf(sermon.sermon_date).slice(0, 10);
  return isRealDay(day) && (isMarkedPreached(sermon) || day < formatIsoDate(new Date()));
}

/** Gives the id of the copy, which stands in no other sermon's place. */
async function copy(sermon: WorkspaceSermon, schedule: Partial<SermonRecord>): Promise<string> {
  const { read, save } = storeOf(sermon);
  const { id, created_at, updated_at, content_preview, __workspace, instead_of, ...fields } = (await read(sermon.id))
    .data;
  const progress = isMarkedPreached(fields) && { completion_status: 'preparing' };
  return (await save({ ...fields, ...progress, ...schedule, recurrence_rule: { frequency: 'none' } })).data.id;
}

const withExcluded = (exclude: (dates: readonly string[]) => string[]) => (record: SermonRecord) => {
  const rule = parseRecurrenceRule(record.recurrence_rule);
  if (!rule) throw new Error('The sermon does not repeat');
  return { recurrence_rule: { ...rule, excludedDates: exclude(rule.excludedDates) } };
};

/** What the calendar does to sermons. Each change tells the user how it went, and gives whether it was stored. */
export function sermonChanges(reload: () => Promise<void>) {
  const t = pickTexts(calendarTexts);
  async function told(
    saving: Promise<unknown>,
    done: readonly string[],
    failed: readonly string[],
    undo?: () => unknown,
  ): Promise<boolean> {
    const isStored = await saving.then(
      () => true,
      () => false,
    );
    if (isStored) await reload();
    const [title, message] = isStored ? done : failed;
    const offer = isStored && undo && { actionText: t.undo, onAction: () => void undo() };
    if (title) notify({ title, message, type: isStored ? 'success' : 'error', ...offer });
    return isStored;
  }
  return {
    copyToDate(date: string, sermon: WorkspaceSermon, form?: SermonScheduleForm) {
      const copying = copy(sermon, form ? scheduleFields(form) : { sermon_date: date });
      const day = formatLocalizedDay(date, getAppLocale());
      return told(
        copying,
        [t.copyDone, fillTextPlaceholders(t.copyDoneMessage, { title: sermon.title || t.untitled, date: day })],
        [t.copyFailed, t.copyFailedMessage],
        () => told(copying.then(storeOf(sermon).remove), [t.copyUndone], [t.copyUndoFailed]),
      );
    },
    editOccurrence: (date: string, sermon: WorkspaceSermon, edit: SermonScheduleEdit) =>
      told(
        change(sermon, (record) => applySermonOccurrenceEdit(record, date, edit)),
        [t.saved],
        [],
      ),
    excludeOccurrence: (date: string, sermon: WorkspaceSermon) =>
      told(
        change(
          sermon,
          withExcluded((dates) => [...new Set([...dates, date])]),
        ),
        [],
        [t.saveFailed],
      ),
    restoreOccurrence: (date: string, sermon: WorkspaceSermon) =>
      told(
        change(
          sermon,
          withExcluded((dates) => dates.filter((each) => each !== date)),
        ),
        [],
        [t.restoreFailed],
      ),
    saveSchedule(source: WorkspaceSermon | null, title: string, form: SermonScheduleForm) {
      const schedule = scheduleFields(form);
      const saving = source ? change(source, () => schedule) : api.saveSermon({ title, ...NEW_SERMON, ...schedule });
      return told(saving, [t.sermonSaved], [t.sermonSaveFailed]);
    },
    clearDate: (sermon: WorkspaceSermon) =>
      told(
        change(sermon, () => ({ sermon_date: '', scheduled_time: null, scheduled_end_time: null })),
        [t.dateCleared],
        [t.dateClearFailed],
      ),
  };
}

export type SermonChanges = ReturnType<typeof sermonChanges>;
