// One item, the ticked ones and all that are shown are the same three actions on a list.
import { api } from '../../api';
import { libraryTexts } from '../../i18n';
import { errorMessage, pickTexts, showAlertDialog, showConfirmDialog } from '../../platform';
import type { ResearchRecord } from '../../storage';
import { isImageGroup, type LibraryItem, type LibraryScope } from './libraryItems';
import { CONTINUED_RECORD_TYPES } from './recordTypes';

type Change = (ids: readonly string[]) => Promise<unknown>;

async function trashImages(ids: readonly string[]): Promise<void> {
  for (const id of ids) await api.deleteGeneratedImage(id);
}

/** Gives an action that tells its own failure, and whether it was done. With a `message` it asks first. */
const listAction =
  (failure: 'deleteFailed' | 'restoreFailed' | 'trashFailed', changeRecords: Change, changeImages: Change) =>
  async (items: readonly LibraryItem[], message?: string): Promise<boolean> => {
    const t = pickTexts(libraryTexts);
    const confirmLabel = failure === 'trashFailed' ? t.actions.erase : t.trash.moveThere;
    const title = items.length === 1 ? items[0]?.query : undefined;
    if (message && !(await showConfirmDialog({ title, message, confirmLabel, tone: 'danger' }))) return false;
    const records = items.flatMap((item) => (isImageGroup(item) ? [] : item.id));
    const images = items.flatMap((item) => (isImageGroup(item) ? item.generated_image_ids : []));
    // To the stores, no ids mean all.
    const results = await Promise.allSettled([
      records.length && changeRecords(records),
      images.length && changeImages(images),
    ]);
    const failed = results.find((result) => result.status === 'rejected');
    if (failed) void showAlertDialog(`${t.errors[failure]}\n${errorMessage(failed.reason)}`);
    return !failed;
  };

export const trashItems = listAction('deleteFailed', (ids) => api.deleteRecords(ids), trashImages);
export const restoreItems = listAction(
  'restoreFailed',
  (ids) => api.restoreLibraryRecords(ids),
  (ids) => api.restoreGeneratedImages(ids),
);
export const eraseItems = listAction(
  'trashFailed',
  (ids) => api.permanentlyDeleteLibraryRecords(ids),
  (ids) => api.permanentlyDeleteGeneratedImages(ids),
);

/** Takes a record up again on a screen. */
export type SelectRecord = (type: string, record: ResearchRecord) => void;

/** A screen gets the record whole, with its pictures; what the list knows serves when that can't be read. */
export async function openInWorkspace(item: LibraryItem, onSelectRecord: SelectRecord): Promise<void> {
  const whole = await api
    .getRecordDetails(item.id)
    .catch((error) => console.warn('[library] the record was not read', error));
  onSelectRecord(item.type, whole?.data ?? item);
}

export type ItemAction = 'restore' | 'open' | 'saveImage' | 'edit' | 'delete' | 'erase';

/** What can be done with an item, in the order in which it is offered. */
export function actionsOfItem(item: LibraryItem, scope: LibraryScope, hasWorkspace: boolean): ItemAction[] {
  if (scope === 'trash') return ['restore', 'erase'];
  if (isImageGroup(item)) return ['saveImage', 'delete'];
  return hasWorkspace && CONTINUED_RECORD_TYPES.includes(item.type) ? ['open', 'edit', 'delete'] : ['edit', 'delete'];
}
