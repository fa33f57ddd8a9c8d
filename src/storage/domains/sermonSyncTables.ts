import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import { hasTable } from '../sqlite/tableRows';

/** Tables that the sermons database has from its first guarded change on, in browser storage only, with their columns. */
export const SERMON_SYNC_TABLES: Readonly<Record<string, readonly string[]>> = {
  sermon_sync_pending: ['record_id', 'revision', 'deleted_at', 'parent_revision'],
  sermon_sync_remote: ['id', 'revision'],
};

/** One row for each sermon with a change that the device sync has not uploaded yet. */
export function ensureSermonSyncPendingTable(db: SqliteDatabase): void {
  db.script(`CREATE TABLE IF NOT EXISTS sermon_sync_pending (
    record_id TEXT PRIMARY KEY NOT NULL, revision TEXT NOT NULL, deleted_at TEXT, parent_revision TEXT
  )`);
  const columns = db.all<{ name: string }>('PRAGMA table_info(sermon_sync_pending)');
  // Tables of older releases lack it.
  if (!columns.some(({ name }) => name === 'parent_revision'))
    db.script('ALTER TABLE sermon_sync_pending ADD COLUMN parent_revision TEXT');
}

/** The last revision of each sermon that is known to be on the other side. */
export const ensureSermonSyncRemoteTable = (db: SqliteDatabase) =>
  db.script('CREATE TABLE IF NOT EXISTS sermon_sync_remote (id TEXT PRIMARY KEY, revision TEXT NOT NULL)');

export function ensureSermonSyncTables(db: SqliteDatabase): void {
  ensureSermonSyncPendingTable(db);
  ensureSermonSyncRemoteTable(db);
}

/** The sermons that were deleted for good. */
export function erasedSermonsIn(db: SqliteDatabase): Set<string> {
  const known = {
    sermon_sync_pending: 'SELECT record_id AS id FROM sermon_sync_pending WHERE deleted_at IS NOT NULL',
    sermon_sync_remote: 'SELECT id FROM sermon_sync_remote',
  };
  const rows = Object.entries(known).flatMap(([table, sql]) =>
    hasTable(db, table)
      ? db.all<{ id: string }>(`${sql} EXCEPT SELECT id FROM sermons EXCEPT SELECT id FROM analysis_sermons`)
      : [],
  );
  return new Set(rows.map(({ id }) => id));
}
