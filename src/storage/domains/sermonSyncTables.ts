import type { SqliteDatabase } from '../sqlite/sqliteDatabase';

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
