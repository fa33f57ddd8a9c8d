// The sermons that the user writes. In browser storage every write is guarded and queued for the device sync.
import type { SermonListItem, SermonRecord } from '../../api';
import { sermonRecordTexts } from '../../i18n';
import { collapseSpaces, type Fields, isPhoneShellApp, pickTexts, searchForm, textOf } from '../../platform';
import {
  APP_DB,
  dbRun,
  emptyBrowserSermonTrash,
  insertBrowserRecordSnapshot,
  newLocalRecordId,
  readBrowserRecordSnapshot,
  setBrowserSermonTrashState,
  updateBrowserRecordSnapshot,
} from '../../storage';
import { contentAsText } from '../text/plainText';
import { ensureSermonCategories } from './categories';
import { mergeForSave, readSermonRow, replaceRowStatement, SERMONS } from './sermonRow';
import {
  emptyTrashOf,
  forgetListItem,
  idsOf,
  inTurn,
  listItemOf,
  listSermons,
  notifyRowsChanged,
  readInSlices,
  readStored,
  setTrashTime,
} from './sermonTables';
import { appendStatusHistory } from './statusHistory';

export {
  addSermonCategory,
  deleteSermonCategory,
  getSermonCategories,
  renameSermonCategory,
  reorderSermonCategories,
} from './categories';

export const newSermonId = (): string => newLocalRecordId('sermon');

/**
 * The categories are ensured before the read, as they are in the trash list, the walk over live
 * sermons and each save.
 */
export async function getSermons() {
  await ensureSermonCategories();
  return { data: await listSermons(SERMONS, 'live') };
}

export async function getDeletedSermons() {
  await ensureSermonCategories();
  return { data: await listSermons(SERMONS, 'trashed') };
}

/**
 * A trashed sermon gets the same error as an unknown id, so a caller can't tell the two apart
 * here.
 */
export async function getSermon(id: string) {
  const sermon = await readStored(SERMONS, id);
  if (!sermon || sermon.deleted_at) throw new Error(pickTexts(sermonRecordTexts).notFound);
  return { data: sermon };
}

/**
 * Yields the full live records one by one, for the statistics and the search. The ids are gathered
 * once, before the first record is yielded.
 */
async function* liveSermons(): AsyncGenerator<SermonRecord> {
  await ensureSermonCategories();
  yield* readInSlices(SERMONS, await idsOf(SERMONS, 'live'));
}

/** With their whole manuscripts. */
export async function getSermonsForStats() {
  const data: SermonRecord[] = [];
  for await (const sermon of liveSermons()) data.push(sermon);
  return { data };
}

/**
 * What the field 'all' stands for. Each field is tested by itself, so a query that runs from the
 * end of the title into the topic finds nothing.
 */
const SEARCHED_FIELDS = ['title', 'topic', 'bible_verses', 'tags', 'content'];

/**
 * Query and field text both go through this. If only one side did, `includes` would compare two
 * different forms.
 */
const onOneLine = (text: string) => collapseSpaces(searchForm(text));

/**
 * Turns one field into the text that is searched. An array is joined with commas, so tags
 * ['grace', 'hope'] are searched as 'grace,hope'.
 */
function readableField(sermon: Fields, field: string): string {
  const value = sermon[field];
  if (field === 'content') return contentAsText(value);
  // Without the keys of the verses' JSON, which every sermon has.
  if (field === 'bible_verses') return textOf(value).replace(/"(?:ref|text)":/g, '');
  return Array.isArray(value) ? value.join(',') : textOf(value);
}

export async function searchSermons(query: string, field = 'all') {
  const needle = onOneLine(query);
  // Every string includes the empty one, so a blank query would match everything. The plain list
  // gives that answer without reading the manuscripts.
  if (!needle) return getSermons();
  const fields = field === 'all' ? SEARCHED_FIELDS : [field];
  const data: SermonListItem[] = [];
  for await (const sermon of liveSermons()) {
    if (fields.some((name) => onOneLine(readableField(sermon, name)).includes(needle)))
      data.push(listItemOf(SERMONS, sermon));
  }
  return { data };
}

/**
 * Merges the input into the stored record, adds the history and builds the SQL, in that order,
 * because the history compares the stored record with the merged one. One `now` serves both steps,
 * so their times agree. For a trashed record it throws before building anything, unless `restore`
 * is exactly true.
 */
function statementToSave(stored: SermonRecord | null, input: Fields, id: string) {
  if (stored?.deleted_at && input.restore !== true) throw new Error(pickTexts(sermonRecordTexts).restoreFirst);
  const now = new Date().toISOString();
  return replaceRowStatement(appendStatusHistory(stored, mergeForSave(stored, input, id, now), now));
}

async function saveGuarded(input: Fields, id: string): Promise<void> {
  // The revision belongs to the very row that the merge starts from. It goes back with the update,
  // so the row has to be read before the statement is built.
  const before = await readBrowserRecordSnapshot(APP_DB.sermons, 'sermons', id);
  const write = statementToSave(before && readSermonRow(before.row), input, id);
  const after = before
    ? await updateBrowserRecordSnapshot(APP_DB.sermons, 'sermons', id, before.revision, () => write)
    : await insertBrowserRecordSnapshot(APP_DB.sermons, 'sermons', id, write.sql, write.params);
  // A falsy answer from the update or the insert counts as a change made elsewhere. The save isn't
  // tried again: the caller gets the error.
  if (!after) throw new Error(pickTexts(sermonRecordTexts).changedElsewhere);
}

/**
 * No revision is checked on this path. The read and the write belong together, so call it from
 * inside `inTurn`, as `saveSermon` does.
 */
async function savePlainly(input: Fields, id: string): Promise<void> {
  const { sql, params } = statementToSave(await readStored(SERMONS, id), input, id);
  await dbRun(APP_DB.sermons, sql, params);
}

/** Fields that the input leaves out keep their stored values. A trashed sermon needs `restore: true`. */
export async function saveSermon(input: Partial<SermonRecord>) {
  // An empty id counts as a missing one. The id is returned below, which is how the caller learns
  // that of a new sermon.
  const id = textOf(input.id) || newSermonId();
  await inTurn(SERMONS, id, async () => {
    await ensureSermonCategories();
    await (isPhoneShellApp() ? savePlainly(input, id) : saveGuarded(input, id));
  });
  // Reached only when the write has succeeded, since an error thrown in the turn leaves the
  // function.
  notifyRowsChanged(SERMONS, [id]);
  return { data: { success: true, id } };
}

async function setTrashed(id: string, isTrashed: boolean) {
  const success = await inTurn(SERMONS, id, () =>
    isPhoneShellApp()
      ? setTrashTime(SERMONS, id, isTrashed ? new Date().toISOString() : null)
      : setBrowserSermonTrashState(id, isTrashed),
  );
  if (success) notifyRowsChanged(SERMONS, [id]);
  return { data: { success } };
}

export const deleteSermon = (id: string) => setTrashed(id, true);
export const restoreSermon = (id: string) => setTrashed(id, false);

export async function bulkDeleteSermons(ids: readonly string[]) {
  let deleted = 0;
  // The set drops repeated ids, while `requested` counts them: ['a', 'a', 'b'] gives at most 2
  // deleted of 3 requested. `success` is true whatever the count, so callers must look at
  // `deleted`.
  for (const id of new Set(ids)) if ((await deleteSermon(id)).data.success) deleted++;
  return { data: { success: true, deleted, requested: ids.length } };
}

export const emptySermonTrash = () => emptyTrashOf(SERMONS, isPhoneShellApp() ? undefined : emptyBrowserSermonTrash);

/** Writes a sermon of a backup as it is: no time stamp, no history, no sync and no news. @public */
export async function importLegacySermon(record: Fields): Promise<void> {
  const { sql, params } = replaceRowStatement(record);
  await dbRun(APP_DB.sermons, sql, params);
  // No `notifyRowsChanged` call follows an import, so the list item is dropped here, once the new
  // row is written.
  forgetListItem(SERMONS, textOf(record.id));
}
