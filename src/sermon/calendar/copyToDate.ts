import { api, type SermonRecord } from '../../api';
import { calendarTexts } from '../../i18n';
import { fillTextPlaceholders, formatLocalizedDay, getAppLocale, notify, pickTexts } from '../../platform';
import type { Workspace } from '../open/saveQueue';
import { normalizeCompletionStatus } from '../records';

export const sermonStoreOf = (workspace: Workspace = 'management') =>
  workspace === 'analysis'
    ? { read: api.getAnalysisSermon, save: api.saveAnalysisSermon, remove: api.deleteAnalysisSermon }
    : { read: api.getSermon, save: api.saveSermon, remove: api.deleteSermon };

interface Outcome {
  /** Title and message. Without a title nothing is said. */
  done: readonly string[];
  failed: readonly string[];
  undo?(): unknown;
}

/** Tells how a change in a calendar went, and offers the way back; gives whether it was stored. */
export async function tellOutcome(changing: Promise<unknown>, { done, failed, undo }: Outcome): Promise<boolean> {
  const isStored = await changing.then(
    () => true,
    () => false,
  );
  const [title, message] = isStored ? done : failed;
  const offer = isStored && undo && { actionText: pickTexts(calendarTexts).undo, onAction: () => void undo() };
  if (title) notify({ title, message, type: isStored ? 'success' : 'error', ...offer });
  return isStored;
}

interface CopyOptions {
  workspace?: Workspace;
  /** Service and times, where they differ from those of the original. */
  schedule?: Partial<SermonRecord>;
  /** Runs before the user hears of the change. */
  onChange?(): Promise<void>;
}

/**
 * Gives the id of the copy. Where the sermon repeats on that day, the copy takes the place of the repetition. What a
 * single date has of its own stays with that date.
 */
async function copy(sourceId: string, date: string, { workspace, schedule }: CopyOptions): Promise<string> {
  const { read, save } = sermonStoreOf(workspace);
  const { data } = await read(sourceId);
  const { id, created_at, updated_at, is_imported, ...fields } = data;
  // Who plans a sermon anew preaches it again.
  const progress = normalizeCompletionStatus(fields.completion_status) === 'preached' && {
    completion_status: 'preparing',
  };
  const place = { sermon_date: date, instead_of: id, recurrence_rule: { frequency: 'none' } };
  return (await save({ ...fields, ...progress, ...schedule, ...place })).data.id;
}

/** What dragging a sermon to another day does, in every calendar. */
export function copySermonToDate(
  { id, title }: { id: string; title: string },
  date: string,
  options: CopyOptions = {},
): Promise<boolean> {
  const { workspace, onChange = async () => {} } = options;
  const t = pickTexts(calendarTexts);
  const copying = copy(id, date, options);
  const day = formatLocalizedDay(date, getAppLocale());
  return tellOutcome(copying.then(onChange), {
    done: [t.copyDone, fillTextPlaceholders(t.copyDoneMessage, { title: title || t.untitled, date: day })],
    failed: [t.copyFailed, t.copyFailedMessage],
    undo: () =>
      tellOutcome(copying.then(sermonStoreOf(workspace).remove).then(onChange), {
        done: [t.copyUndone],
        failed: [t.copyUndoFailed],
      }),
  });
}
