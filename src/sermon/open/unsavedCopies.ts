// What was typed but not saved yet, kept where it outlives a crash. The save that holds it removes it.
import { randomUuid, type SermonRecord } from '../../api';
import {
  type Fields,
  pickLocaleText,
  runOnce,
  showLastingNotice,
  trimmedTextOf,
  unsavedCopies,
  withdrawNotice,
} from '../../platform';
import { openSermonFromDashboard } from '../../shell';
import type { Workspace } from './saveQueue';

export type UnsavedCopy = { workspace: Workspace; id: string } & (
  | { kind: 'new'; record: SermonRecord }
  /** `revision` is that of the row which the fields were changed from. */
  | { kind: 'changed'; revision: string | null; fields: Fields }
);

const copies = unsavedCopies<UnsavedCopy>('halvenmoor-unsaved-sermons');

export const keepUnsavedCopy = copies.keep;
export const removeUnsavedCopy = copies.forget;

/** From the start on, while the first screen is still to come. */
const SHOWN_MS = 20_000;

/** The user left it on the desk, and wouldn't look for it in the list. */
function tellRecovered(workspace: Workspace, { id, title }: SermonRecord): void {
  const name = `recovered ${id}`;
  const shown = trimmedTextOf(title) || pickLocaleText('제목 없는 설교', 'Untitled sermon');
  showLastingNotice(name, {
    onClose() {},
    type: 'info',
    message: pickLocaleText(
      `저장되지 않았던 ‘${shown}’ 설교를 목록에 되살렸습니다.`,
      `Your unsaved sermon “${shown}” is back in the list.`,
    ),
    actionText: pickLocaleText('열기', 'Open'),
    onAction: () => openSermonFromDashboard({ workspace, id }),
  });
  setTimeout(() => withdrawNotice(name), SHOWN_MS);
}

async function addToList(workspace: Workspace, record: SermonRecord): Promise<void> {
  const { createSermon } = await import('./saveQueue');
  await createSermon(workspace, record);
  tellRecovered(workspace, record);
}

/** False when the row has changed meanwhile and says something else. */
async function saveCopy(copy: UnsavedCopy): Promise<boolean> {
  const { findSermon, isSameStored: isSameValue, STORE_OWNED_FIELDS, updateSermon } = await import('./saveQueue');
  const stored = await findSermon(copy.workspace, copy.id);
  const now: Fields = stored?.data ?? {};
  const fields: Fields = copy.kind === 'new' ? copy.record : copy.fields;
  if (!stored && copy.kind === 'new') await addToList(copy.workspace, copy.record);
  else if (!stored) return false;
  else if (stored.revision === (copy.kind === 'new' ? null : copy.revision))
    await updateSermon(copy.workspace, stored, fields);
  else
    return Object.keys(fields).every(
      (name) => STORE_OWNED_FIELDS.includes(name) || isSameValue(fields[name], now[name]),
    );
  return true;
}

async function keepAsDraft(copy: UnsavedCopy): Promise<void> {
  const [{ findSermon }, { asOwnSermon, writeConflictDraft }] = await Promise.all([
    import('./saveQueue'),
    import('./conflictDrafts'),
  ]);
  const stored = await findSermon(copy.workspace, copy.id);
  const sermon = { ...stored?.data, ...(copy.kind === 'new' ? copy.record : copy.fields), id: copy.id };
  try {
    writeConflictDraft(randomUuid(), sermon);
  } catch {
    await addToList(copy.workspace, asOwnSermon(randomUuid(), sermon));
  }
}

/** Saves what the last run left unsaved. No sermon is opened before this has ended. */
export const recoverUnsavedSermons = runOnce(async () => {
  for (const copy of await copies.all()) {
    const isSaved = await saveCopy(copy).catch((error) => console.warn('[unsaved sermon]', error));
    try {
      if (!isSaved) await keepAsDraft(copy);
      await removeUnsavedCopy(copy.id);
    } catch (error) {
      // It stays for the next start.
      console.warn('[unsaved sermon]', error);
    }
  }
});
