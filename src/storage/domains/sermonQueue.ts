import { isPhoneShellApp, joinRecords } from '../../platform';
import type { SqliteDatabase, SqlRow } from '../sqlite/sqliteDatabase';
import { hasTable } from '../sqlite/tableRows';
import { APP_DB } from './domainSchemas';
import { putRows } from './joinDomainFiles';
import {
  type BrowserRecordRevision,
  type BrowserRecordSnapshot,
  enqueueSermonSyncChange,
  type ReadRecord,
  withRecordRevisions,
} from './recordRevisions';
import { ensureSermonSyncPendingTable, ensureSermonSyncRemoteTable, erasedSermonsIn } from './sermonSyncTables';

export interface PendingSermonChange {
  record_id: string;
  revision: BrowserRecordRevision;
  deleted_at: string | null;
}

/** A change of a sermon on its way to or from another device. */
export type SermonTransfer = { revision: BrowserRecordRevision; parentRevision?: BrowserRecordRevision } & (
  | { kind: 'record'; row: SqlRow }
  | { kind: 'tombstone'; deletedAt: string }
);

/** What a record from another device may write. */
const SERMON_ROW_COLUMNS = [
  'id',
  'title',
  'topic',
  'content',
  'status',
  'category',
  'tags',
  'bible_verses',
  'created_at',
  'updated_at',
  'deleted_at',
  'extra_json',
] as const;

async function inSermons<T>(
  mode: 'readonly' | 'readwrite',
  work: (db: SqliteDatabase, read: (id: string) => BrowserRecordSnapshot | null) => T,
  shouldCommit?: (result: T) => boolean,
): Promise<T> {
  if (isPhoneShellApp()) throw new Error('Browser sermon queue is unavailable in native storage');
  const withSermon = (db: SqliteDatabase, read: ReadRecord) => work(db, (id) => read('sermons', id));
  return withRecordRevisions(APP_DB.sermons, mode, withSermon, shouldCommit);
}

function remoteRevision(db: SqliteDatabase, id: string): string | null {
  if (!hasTable(db, 'sermon_sync_remote')) return null;
  return db.get<{ revision: string }>('SELECT revision FROM sermon_sync_remote WHERE id = ?', [id])?.revision ?? null;
}

function rememberRemoteRevision(db: SqliteDatabase, id: string, revision: string): void {
  ensureSermonSyncRemoteTable(db);
  db.run(
    `INSERT INTO sermon_sync_remote (id, revision) VALUES (?, ?)
     ON CONFLICT (id) DO UPDATE SET revision = excluded.revision`,
    [id, revision],
  );
}

/** The sermons with changes that were not uploaded yet. */
export const listPendingBrowserSermonChanges = (): Promise<PendingSermonChange[]> =>
  inSermons('readonly', (db) =>
    hasTable(db, 'sermon_sync_pending')
      ? db.all<PendingSermonChange>(
          'SELECT record_id, revision, deleted_at FROM sermon_sync_pending ORDER BY record_id',
        )
      : [],
  );

type PendingEntry = Pick<PendingSermonChange, 'record_id' | 'revision'>;

/** What to upload for a queued change; null when the sermon has changed since it was listed. */
export const readPendingBrowserSermonTransfer = ({
  record_id,
  revision,
}: PendingEntry): Promise<SermonTransfer | null> =>
  inSermons('readonly', (db, read) => {
    const pending = hasTable(db, 'sermon_sync_pending')
      ? db.get('SELECT * FROM sermon_sync_pending WHERE record_id = ? AND revision = ?', [record_id, revision])
      : null;
    const sermon = read(record_id);
    if (!pending || (sermon && sermon.revision !== revision)) return null;
    const parent = typeof pending.parent_revision === 'string' ? { parentRevision: pending.parent_revision } : {};
    if (typeof pending.deleted_at === 'string')
      return { kind: 'tombstone', revision, deletedAt: pending.deleted_at, ...parent };
    return sermon && { kind: 'record', revision, row: sermon.row, ...parent };
  });

/** Takes an uploaded change out of the queue; false when the sermon has changed meanwhile. */
export const acknowledgeBrowserSermonTransfer = ({ record_id, revision }: PendingEntry): Promise<boolean> =>
  inSermons(
    'readwrite',
    (db, read) => {
      const sermon = read(record_id);
      if (!hasTable(db, 'sermon_sync_pending') || (sermon && sermon.revision !== revision)) return false;
      const removed = db.run(
        `DELETE FROM sermon_sync_pending WHERE record_id = ? AND revision = ? AND (? = 1 OR deleted_at IS NOT NULL)`,
        [record_id, revision, sermon !== null],
      );
      if (removed !== 1) return false;
      rememberRemoteRevision(db, record_id, revision);
      return true;
    },
    (isRemoved) => isRemoved,
  );

/** Lets a change that was saved during the upload of another continue that one: two from one parent would be a fork. */
export const continueUploadedSermonTransfer = ({ record_id, revision }: PendingEntry): Promise<boolean> =>
  inSermons(
    'readwrite',
    (db) => {
      const continued = db.run(
        'UPDATE sermon_sync_pending SET parent_revision = ? WHERE record_id = ? AND revision <> ?',
        [revision, record_id, revision],
      );
      if (continued) rememberRemoteRevision(db, record_id, revision);
      return continued > 0;
    },
    (isContinued) => isContinued,
  );

/** Moves a sermon to the trash or back; false when it was there already. */
export const setBrowserSermonTrashState = (id: string, trashed: boolean): Promise<boolean> =>
  inSermons(
    'readwrite',
    (db, read) => {
      const now = new Date().toISOString();
      const before = read(id);
      const changed = db.run(
        `UPDATE sermons SET deleted_at = ?, updated_at = ?
         WHERE id = ? AND deleted_at IS ${trashed ? 'NULL' : 'NOT NULL'}`,
        [trashed ? now : null, now, id],
      );
      if (changed === 0) return false;
      const after = read(id);
      if (!after) throw new Error('Sermon disappeared during trash update');
      // The other side knows a deleted sermon by the revision that was uploaded last.
      const parent = (!trashed && remoteRevision(db, id)) || before?.revision;
      enqueueSermonSyncChange(db, 'sermons', id, after, parent);
      return true;
    },
    (isChanged) => isChanged,
  );

/** Deletes every sermon in the trash and gives their number. */
export const emptyBrowserSermonTrash = (): Promise<number> =>
  inSermons(
    'readwrite',
    (db, read) => {
      for (const { id } of db.all<{ id: string }>('SELECT id FROM sermons WHERE deleted_at IS NOT NULL')) {
        const sermon = read(id);
        if (!sermon) throw new Error('Sermon disappeared during trash cleanup');
        enqueueSermonSyncChange(db, 'sermons', id, sermon);
      }
      return db.run('DELETE FROM sermons WHERE deleted_at IS NOT NULL');
    },
    (deleted) => deleted > 0,
  );

/** The sermons that were deleted for good, also on another device: its queue comes with its version. */
export const listErasedSermons = async (): Promise<string[]> =>
  isPhoneShellApp() ? [] : inSermons('readonly', (db) => [...erasedSermonsIn(db)]);

/** Gives every sermon of these categories another one, or none, and queues each change. */
export const moveBrowserSermonsToCategory = (from: readonly string[], to: string | null): Promise<void> =>
  inSermons('readwrite', (db, read) => {
    const sql = `SELECT id FROM sermons WHERE category IN (${from.map(() => '?')})`;
    for (const { id } of db.all<{ id: string }>(sql, from)) {
      const before = read(id);
      db.run('UPDATE sermons SET category = ? WHERE id = ?', [to, id]);
      const after = read(id);
      if (!after) throw new Error('Sermon disappeared during category update');
      const parent = (after.row.deleted_at !== null && remoteRevision(db, id)) || before?.revision;
      enqueueSermonSyncChange(db, 'sermons', id, after, parent);
    }
  });

/** Takes over a change from another device, unless it would overwrite work of this one. */
export const applyBrowserSermonTransfer = async (
  id: string,
  transfer: SermonTransfer,
): Promise<'applied' | 'unchanged' | 'conflict'> => {
  if (isPhoneShellApp()) throw new Error('Remote sermon apply is unavailable in native storage');
  return inSermons(
    'readwrite',
    (db, read) => {
      ensureSermonSyncPendingTable(db);
      const local = read(id);
      if (local?.revision === transfer.revision) return 'unchanged';
      if (db.get('SELECT 1 FROM sermon_sync_pending WHERE record_id = ?', [id])) return 'conflict';
      const remote = remoteRevision(db, id);
      if (remote === transfer.revision) return 'unchanged';

      const base = (local && local.row.deleted_at === null ? local.revision : remote) ?? local?.revision;
      // A sermon that never was here overwrites nothing. What it continues may never have been sent, as after a restore.
      const isNew = !base && transfer.kind === 'record';
      if (!isNew && base !== transfer.parentRevision) return 'conflict';
      if (!writeTransfer(db, id, transfer)) return 'conflict';
      if (transfer.kind === 'record' && read(id)?.revision !== transfer.revision)
        throw new Error('Remote sermon does not match the local schema or revision hash');
      if (transfer.kind === 'record' && local?.row.deleted_at) keepTextOfTrash(db, read, local.row, transfer.row);
      rememberRemoteRevision(db, id, transfer.revision);
      return 'applied';
    },
    (answer) => answer === 'applied',
  );
};

/** A deletion is sent without its text, so what lies in the trash here may have words that no other device ever had. */
function keepTextOfTrash(
  db: SqliteDatabase,
  read: (id: string) => BrowserRecordSnapshot | null,
  trashed: SqlRow,
  next: SqlRow,
): void {
  const { put } = joinRecords({ own: [next], others: [trashed], before: [], state: 'restored' });
  for (const row of put.filter(({ id }) => id !== next.id)) {
    const id = String(row.id);
    putRows(db, 'sermons', [row]);
    const kept = read(id);
    if (kept) enqueueSermonSyncChange(db, 'sermons', id, kept);
  }
}

/** False for a row that no sermon of this app can have. */
function writeTransfer(db: SqliteDatabase, id: string, transfer: SermonTransfer): boolean {
  if (transfer.kind === 'tombstone') {
    const { deletedAt } = transfer;
    db.run('UPDATE sermons SET deleted_at = ?, updated_at = ? WHERE id = ?', [deletedAt, deletedAt, id]);
    return true;
  }
  const { row } = transfer;
  const isText = (value: unknown) => value === null || typeof value === 'string';
  if (row.id !== id || row.deleted_at !== null || !SERMON_ROW_COLUMNS.every((name) => isText(row[name]))) return false;
  db.run(
    `INSERT INTO sermons (${SERMON_ROW_COLUMNS}) VALUES (${SERMON_ROW_COLUMNS.map(() => '?')})
     ON CONFLICT (id) DO UPDATE SET ${SERMON_ROW_COLUMNS.slice(1).map((name) => `${name} = excluded.${name}`)}`,
    SERMON_ROW_COLUMNS.map((name) => row[name]),
  );
  return true;
}
