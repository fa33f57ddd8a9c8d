// For an editor that keeps the revision it last saw: a write is refused when the stored sermon has changed since.
import type { SermonRecord } from '../../api';
import { sermonRecordTexts } from '../../i18n';
import { type Fields, isPlainObject, pickTexts, textOf } from '../../platform';
import {
  APP_DB,
  type BrowserRecordRevision,
  type BrowserRecordSnapshot,
  insertBrowserRecordSnapshot,
  readBrowserRecordSnapshot,
  type SqlParam,
  type SqlRow,
  type SqlWrite,
  updateBrowserRecordSnapshot,
} from '../../storage';
import { readExtraFields, readSermonRow, replaceRowStatement, SERMONS, storableFields, without } from './sermonRow';
import { inTurn, notifyRowsChanged } from './sermonTables';
import { appendStatusHistory } from './statusHistory';

/**
 * updateStatement puts these names straight into its SQL, so only names of real columns belong
 * here. Other fields travel in extraFields and end up in extra_json.
 */
export const SERMON_PATCH_COLUMNS = [
  'title',
  'topic',
  'content',
  'status',
  'category',
  'tags',
  'bible_verses',
] as const;
/**
 * Names that a patch of extraFields may not carry. readSermonRow falls back to extra_json where a
 * column is null, so a category kept there would show up again after its column was cleared.
 */
export const SERMON_RESERVED_FIELDS: readonly string[] = [
  ...SERMON_PATCH_COLUMNS,
  ...['id', 'created_at', 'updated_at', 'deleted_at', 'extra_json', 'revision'],
];

export type SermonChanges = Partial<Record<(typeof SERMON_PATCH_COLUMNS)[number], unknown>> & { extraFields?: Fields };

export type SermonWriteResult =
  | { status: 'saved'; data: SermonRecord; revision: BrowserRecordRevision }
  | { status: 'conflict'; code: 'SERMON_REVISION_CONFLICT' };

export async function getBrowserSermonWithRevision(id: string) {
  const stored = await readBrowserRecordSnapshot(APP_DB.sermons, 'sermons', id);
  if (!stored || stored.row.deleted_at) throw new Error(pickTexts(sermonRecordTexts).notFound);
  return { data: readSermonRow(stored.row), revision: stored.revision };
}

/**
 * Waits its turn behind other changes of the same sermon that go through inTurn. A null from the
 * guarded step becomes a conflict, and then no change is announced; an error passes through to the
 * caller.
 */
async function write(id: string, guarded: () => Promise<BrowserRecordSnapshot | null>): Promise<SermonWriteResult> {
  const after = await inTurn(SERMONS, id, guarded);
  if (!after) return { status: 'conflict', code: 'SERMON_REVISION_CONFLICT' };
  notifyRowsChanged(SERMONS, [id]);
  return { status: 'saved', data: readSermonRow(after.row), revision: after.revision };
}

export function createBrowserSermonWithRevision(id: string, record: Fields): Promise<SermonWriteResult> {
  const now = new Date().toISOString();
  // The fixed fields come after the record, so it can't bring its own id, updated_at or trash
  // time; a given created_at is kept.
  const created = { ...record, id, created_at: textOf(record.created_at) || now, updated_at: now, deleted_at: null };
  const { sql, params } = replaceRowStatement(appendStatusHistory(null, created, now));
  return write(id, () => insertBrowserRecordSnapshot(APP_DB.sermons, 'sermons', id, sql, params));
}

/** Fails on stored fields that can't be read: writing over them would lose them. */
function patchSermonExtraJson(storedJson: unknown, patch: Fields): Fields {
  // JSON.parse throws on broken text, where the loose reading in readExtraFields would go on with
  // no fields. An empty column counts as {}.
  const stored: unknown = JSON.parse(textOf(storedJson) || '{}');
  if (!isPlainObject(stored)) throw new Error('Cannot safely patch malformed sermon metadata');
  if (Object.keys(patch).some((name) => SERMON_RESERVED_FIELDS.includes(name)))
    throw new TypeError('Sermon metadata patch contains a reserved field');
  return storableFields({ ...stored, ...patch });
}

function updateStatement(row: SqlRow, changes: SermonChanges): SqlWrite {
  const columns: Record<string, SqlParam> = {};
  for (const name of SERMON_PATCH_COLUMNS) {
    // A column given as undefined is left alone and null clears it; a list such as ['a', 'b'] is
    // stored as JSON text.
    const value = changes[name];
    if (value !== undefined)
      columns[name] = typeof value === 'string' || value === null ? value : JSON.stringify(value);
  }
  const patch = Object.entries(changes.extraFields ?? {}).filter(([, value]) => value !== undefined);
  if (!patch.length && !Object.keys(columns).length) throw new TypeError('Missing sermon changes');

  const now = new Date().toISOString();
  const status = columns.status ?? row.status;
  // An auto-save of the manuscript alone leaves the other fields unread: they may hold megabytes of pictures.
  if (patch.length || status !== row.status) {
    const stored = readExtraFields(row);
    const extra = patch.length ? patchSermonExtraJson(row.extra_json, Object.fromEntries(patch)) : stored;
    // The status has a column of its own, so both sides get it for the history and it is taken out
    // again before extra_json is written.
    const next = appendStatusHistory({ ...stored, status: row.status }, { ...extra, status }, now);
    columns.extra_json = JSON.stringify(without(next, ['status']));
  }
  // Set after the check for changes, so that it doesn't pass for one. The lists recognise a
  // changed row by this time.
  columns.updated_at = now;
  // The joined names read like title = ?,updated_at = ? and the values follow in the same order,
  // with the id last.
  return {
    sql: `UPDATE sermons SET ${Object.keys(columns).map((name) => `${name} = ?`)} WHERE id = ? AND deleted_at IS NULL`,
    params: [...Object.values(columns), row.id],
  };
}

export const updateBrowserSermonWithRevision = (id: string, expected: BrowserRecordRevision, changes: SermonChanges) =>
  write(id, () =>
    updateBrowserRecordSnapshot(APP_DB.sermons, 'sermons', id, expected, (row) =>
      row.deleted_at === null ? updateStatement(row, changes) : null,
    ),
  );
