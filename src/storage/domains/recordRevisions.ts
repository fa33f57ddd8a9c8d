import { createSHA256, type IHasher } from 'hash-wasm';
import { isPhoneShellApp, runOnce } from '../../platform';
import type { SqliteDatabase, SqlRow } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import { quoteSqlIdentifier } from '../sqlite/tableRows';
import { withBrowserDomainDb } from './browserDomainSqlite';
import { APP_DB, type AppDbName } from './domainSchemas';
import { ensureSermonSyncPendingTable } from './sermonSyncTables';

/** The SHA-256 of all columns of a row, in lower-case hex. Who writes with it overwrites nothing unseen. */
export type BrowserRecordRevision = string;

export interface BrowserRecordSnapshot {
  row: SqlRow;
  revision: BrowserRecordRevision;
}

export interface SqlWrite {
  sql: string;
  params?: readonly SqlParam[];
}

/** A row with its revision, or null; read inside the transaction that will use it. */
export type ReadRecord = (table: string, id: string) => BrowserRecordSnapshot | null;

const REVISION = /^[a-f0-9]{64}$/;
const ONLY_IN_BROWSER = 'Record revisions are available only in browser storage';

function refuseOnPhone(message: string): void {
  if (isPhoneShellApp()) throw new Error(message);
}

const loadHasher = runOnce(() => createSHA256());

/** One transaction on a domain database for work that compares revisions. */
export async function withRecordRevisions<T>(
  name: AppDbName,
  mode: 'readonly' | 'readwrite',
  work: (db: SqliteDatabase, read: ReadRecord) => T,
  shouldCommit?: (result: T) => boolean,
): Promise<T> {
  const hasher = await loadHasher();
  return withBrowserDomainDb(
    name,
    mode,
    (db) => work(db, (table, id) => readRecordWithRevision(db, hasher, table, id)),
    shouldCommit,
  );
}

function readRecordWithRevision(
  db: SqliteDatabase,
  hasher: IHasher,
  table: string,
  id: string,
): BrowserRecordSnapshot | null {
  const from = quoteSqlIdentifier(table);
  const row = db.get(`SELECT * FROM ${from} WHERE id = ?`, [id]);
  if (!row) return null;
  const columns = db
    .all<{ name: string }>(`PRAGMA table_xinfo(${from})`)
    .map(({ name }) => name)
    .sort();
  // The engine writes the values, so that 1, 1.0 and '1' differ. Their bytes go straight to the checksum: with its
  // pictures a sermon is millions of characters.
  const pairs = columns.map((name) => {
    const column = quoteSqlIdentifier(name);
    return `json_array(?, typeof(${column}) || ':' || CASE typeof(${column}) WHEN 'null' THEN ''
      WHEN 'integer' THEN CAST(${column} AS TEXT) WHEN 'real' THEN printf('%!.26g', ${column})
      ELSE hex(${column}) END)`;
  });
  const text = db.get<{ bytes: Uint8Array }>(
    `SELECT CAST(json_array(?, ?, json_array(${pairs})) AS BLOB) AS bytes FROM ${from} WHERE id = ?`,
    ['halvenmoor.browser-record.v1', table, ...columns, id],
  );
  if (!text) return null;
  return { row, revision: hasher.init().update(text.bytes).digest('hex') };
}

export async function readBrowserRecordSnapshot(
  name: AppDbName,
  table: string,
  id: string,
): Promise<BrowserRecordSnapshot | null> {
  refuseOnPhone(ONLY_IN_BROWSER);
  return withRecordRevisions(name, 'readonly', (_db, read) => read(table, id));
}

function runOnOneRow(db: SqliteDatabase, { sql, params }: SqlWrite, message: string): void {
  if (db.run(sql, params) !== 1) throw new Error(message);
}

/**
 * Changes a row that still has the expected revision and gives its new snapshot. Null when the row is gone or was changed
 * elsewhere, or when `buildWrite` gives nothing.
 */
export async function updateBrowserRecordSnapshot(
  name: AppDbName,
  table: string,
  id: string,
  expected: BrowserRecordRevision,
  buildWrite: (row: SqlRow) => SqlWrite | null | undefined,
): Promise<BrowserRecordSnapshot | null> {
  refuseOnPhone(ONLY_IN_BROWSER);
  if (!REVISION.test(expected)) throw new TypeError('Invalid browser record revision');
  return withRecordRevisions(
    name,
    'readwrite',
    (db, read) => {
      const before = read(table, id);
      const write = before?.revision === expected ? buildWrite(before.row) : null;
      if (!write) return null;
      runOnOneRow(db, write, 'Guarded update must change exactly one row');
      const after = read(table, id);
      if (!after) throw new Error('Guarded update removed the selected row');
      if (name === APP_DB.sermons) enqueueSermonSyncChange(db, table, id, after, expected);
      return after;
    },
    (after) => after !== null,
  );
}

/** Adds a row and gives its snapshot; null when the id exists. */
export async function insertBrowserRecordSnapshot(
  name: AppDbName,
  table: string,
  id: string,
  sql: string,
  values?: readonly SqlParam[],
): Promise<BrowserRecordSnapshot | null> {
  refuseOnPhone(ONLY_IN_BROWSER);
  return withRecordRevisions(
    name,
    'readwrite',
    (db, read) => {
      if (read(table, id)) return null;
      runOnOneRow(db, { sql, params: values }, 'Guarded insert must change exactly one row');
      const added = read(table, id);
      if (!added) throw new Error('Guarded insert did not create the selected row');
      if (name === APP_DB.sermons) enqueueSermonSyncChange(db, table, id, added);
      return added;
    },
    (added) => added !== null,
  );
}

interface RevisionCheck extends SqlWrite {
  /** Null when no row is expected. */
  expected: string | null;
}

/** Runs a write when a query of the caller's own still gives the expected revision. @public */
export async function compareAndSwapBrowserRecord(
  name: AppDbName,
  check: RevisionCheck,
  write: SqlWrite,
): Promise<boolean> {
  refuseOnPhone('Record compare-and-swap is available only in browser storage');
  if (check.expected !== null && (typeof check.expected !== 'string' || !check.expected))
    throw new TypeError('Expected a nonempty record revision or null for absence');
  return withBrowserDomainDb(
    name,
    'readwrite',
    (db) => {
      db.script('PRAGMA query_only = ON');
      try {
        if (foundRevision(db, check) !== check.expected) return false;
      } finally {
        db.script('PRAGMA query_only = OFF');
      }
      runOnOneRow(db, write, 'Record compare-and-swap must change exactly one row');
      return true;
    },
    (isWritten) => isWritten,
  );
}

function foundRevision(db: SqliteDatabase, { sql, params }: SqlWrite): string | null {
  const columns = db.columns(sql);
  if (columns.length !== 1 || columns[0] !== 'revision')
    throw new Error('Record revision query must return only a revision column');
  const [row, second] = db.all(sql, params);
  if (!row) return null;
  if (second || typeof row.revision !== 'string' || !row.revision)
    throw new Error('Record revision query must identify one row with a nonempty text revision');
  return row.revision;
}

/**
 * Queues a sermon's change for the device sync. Until the first change is uploaded, later ones keep its parent: the
 * revision that the other side knows.
 */
export function enqueueSermonSyncChange(
  db: SqliteDatabase,
  table: string,
  id: string,
  { row, revision }: BrowserRecordSnapshot,
  parent: BrowserRecordRevision | null = null,
): void {
  if (table !== 'sermons') return;
  ensureSermonSyncPendingTable(db);
  db.run(
    `INSERT INTO sermon_sync_pending (record_id, revision, deleted_at, parent_revision) VALUES (?, ?, ?, ?)
     ON CONFLICT (record_id) DO UPDATE SET revision = excluded.revision, deleted_at = excluded.deleted_at`,
    [id, revision, typeof row.deleted_at === 'string' ? row.deleted_at : null, parent],
  );
}
