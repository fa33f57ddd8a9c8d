import { api, type SermonRecord } from '../../api';
import { calendarTexts } from '../../i18n';
import { fillTextPlaceholders, notify, pickTexts } from '../../platform';
import { applySermonOccurrenceEdit, parseRecurrenceRule, type SermonScheduleEdit } from '../../sermon';
import type { WorkspaceSermon } from '../workspaceSermons';

export interface SermonScheduleForm {
  date: string;
  serviceType: string;
  time: string;
  endTime: string;
}

/** A list holds only the beginning of each manuscript, and may be old: a change starts from the stored record. */
async function rewrite(sermon: WorkspaceSermon, change: (record: SermonRecord) => Partial<SermonRecord>) {
  const isAnalysed = sermon.__workspace === 'analysis';
  const { data } = await (isAnalysed ? api.getAnalysisSermon(sermon.id) : api.getSermon(sermon.id));
  await (isAnalysed ? api.saveAnalysisSermon(change(data)) : api.saveSermon(change(data)));
}

const withExcluded = (change: (dates: readonly string[]) => string[]) => (record: SermonRecord) => {
  const rule = parseRecurrenceRule(record.recurrence_rule);
  if (!rule) throw new Error('The sermon does not repeat');
  return { ...record, recurrence_rule: { ...rule, excludedDates: change(rule.excludedDates) } };
};

/** What the calendar does to sermons. Each change tells the user how it went, and gives whether it was stored. */
export function sermonChanges(reload: () => Promise<void>) {
  const t = pickTexts(calendarTexts);
  async function told(saving: Promise<unknown>, done: readonly string[], failed: readonly string[]): Promise<boolean> {
    const isStored = await saving.then(
      () => true,
      () => false,
    );
    if (isStored) await reload();
    const [title, message] = isStored ? done : failed;
    if (title) notify({ title, message, type: isStored ? 'success' : 'error' });
    return isStored;
  }
  return {
    copyToDate: (date: string, sermon: WorkspaceSermon) =>
      told(
        rewrite(sermon, ({ id, created_at, updated_at, content_preview, __workspace, ...copy }) => ({
          ...copy,
          sermon_date: date,
          recurrence_rule: { frequency: 'none' },
        })),
        [t.copyDone, fillTextPlaceholders(t.copyDoneMessage, { title: sermon.title || t.untitled, date })],
        [t.copyFailed, t.copyFailedMessage],
      ),
    editOccurrence: (date: string, sermon: WorkspaceSermon, edit: SermonScheduleEdit) =>
      told(
        rewrite(sermon, (record) => applySermonOccurrenceEdit(record, date, edit)),
        [t.saved],
        [],
      ),
    excludeOccurrence: (date: string, sermon: WorkspaceSermon) =>
      told(
        rewrite(
          sermon,
          withExcluded((dates) => [...new Set([...dates, date])]),
        ),
        [],
        [t.excludeFailed],
      ),
    restoreOccurrence: (date: string, sermon: WorkspaceSermon) =>
      told(
        rewrite(
          sermon,
          withExcluded((dates) => dates.filter((each) => each !== date)),
        ),
        [],
        [t.restoreFailed],
      ),
    saveSchedule(
      source: WorkspaceSermon | null,
      title: string,
      { date, serviceType, time, endTime }: SermonScheduleForm,
    ) {
      const schedule = {
        sermon_date: date,
        service_type: serviceType || null,
        scheduled_time: time || null,
        scheduled_end_time: (time && endTime) || null,
      };
      const saving = source
        ? rewrite(source, (record) => ({ ...record, ...schedule }))
        : api.saveSermon({ title, ...schedule });
      return told(saving, [t.sermonSaved], [t.sermonSaveFailed]);
    },
    clearDate: (sermon: WorkspaceSermon) =>
      told(
        rewrite(sermon, (record) => ({ ...record, sermon_date: '', scheduled_time: null, scheduled_end_time: null })),
        [t.dateCleared],
        [t.dateClearFailed],
      ),
  };
}

export type SermonChanges = ReturnType<typeof sermonChanges>;
