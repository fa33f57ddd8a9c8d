// Two sides have changed a database without knowing of each other: the rows of one join those of the other.
import { joinRecords, recordsToAdd, type SidesToJoin } from '../../platform';
import { openSqlite, type SqliteDatabase } from '../sqlite/sqliteDatabase';
import { hasTable, insertStatement, quoteSqlIdentifier } from '../sqlite/tableRows';
import { APP_DB } from './domainSchemas';
import { ensureSermonSyncPendingTable, erasedSermonsIn } from './sermonSyncTables';

/** What the user writes there. */
export const JOINED_TABLES: Readonly<Record<string, readonly string[]>> = {
  [APP_DB.sermons]: ['sermons', 'analysis_sermons', 'sermon_categories', 'analysis_categories'],
  [APP_DB.ideaBank]: ['items'],
};

const allOf = (table: string) => `SELECT * FROM ${quoteSqlIdentifier(table)}`;

/** Another release may have made the tables, so only the columns that both have are put in. */
export function putRows(db: SqliteDatabase, table: string, rows: readonly object[]): void {
  const columns = new Set(db.columns(allOf(table)));
  for (const row of rows) {
    const known = Object.fromEntries(Object.entries(row).filter(([column]) => columns.has(column)));
    const { sql, params } = insertStatement(table, known as Parameters<typeof insertStatement>[1]);
    db.run(sql, params);
  }
}

/** The file of the side whose rows join, now and as both had it last. */
export interface Apart {
  own: SqliteDatabase;
  before: SqliteDatabase | null;
}

// Some tables have another key than an id.
export const keyedRowsOf = (db: SqliteDatabase | null, table: string) =>
  db && hasTable(db, table) ? db.all(allOf(table)).map((row) => ({ id: Object.values(row)[0], ...row })) : [];

export const haveBoth = (own: SqliteDatabase, db: SqliteDatabase, table: string) =>
  hasTable(own, table) && hasTable(db, table);

export function joinTable({ own, before }: Apart, db: SqliteDatabase, table: string) {
  if (!haveBoth(own, db, table)) return [];
  const added = recordsToAdd(keyedRowsOf(own, table), keyedRowsOf(db, table), keyedRowsOf(before, table));
  putRows(db, table, added);
  return added;
}

const MEDIA = 'blobs';

/** A note comes with its media, also with those that the other side has deleted together with it. */
export function joinMedia({ own }: Apart, db: SqliteDatabase, notes: readonly { json?: unknown }[]): void {
  if (!haveBoth(own, db, MEDIA)) return;
  const named = notes.map(({ json }) => json).join();
  const idsIn = (file: SqliteDatabase) => file.all(`SELECT id FROM ${MEDIA}`).map(({ id }) => String(id));
  const known = new Set(idsIn(db));
  for (const id of idsIn(own))
    if (!known.has(id) && named.includes(id)) putRows(db, MEDIA, own.all(`${allOf(MEDIA)} WHERE id = ?`, [id]));
}

const [QUEUE, REMOTE] = ['sermon_sync_pending', 'sermon_sync_remote'];

export interface DomainFiles {
  name: string;
  own: Uint8Array;
  others: Uint8Array;
  /** What both had when they were the same, where that is known. */
  before: Uint8Array | null;
  state: SidesToJoin['state'];
}

/** Gives the others' file with the rows of this device in it; null for `file` when it stays as it is. */
export async function joinDomainFiles({ name, own: ownBytes, others, before: bytesBefore, state }: DomainFiles) {
  const [own, db] = [await openSqlite(ownBytes), await openSqlite(others)];
  const before = bytesBefore?.length ? await openSqlite(bytesBefore) : null;
  // The sync never makes this table, but a restore does.
  const isFromBackup = before !== null && !hasTable(before, REMOTE) && hasTable(db, REMOTE);
  let [changes, isDoubled] = [0, false];
  const join = (table: string) => {
    if (!haveBoth(own, db, table)) return;
    // Phones keep no account of them.
    const erasedIn = (side: SqliteDatabase) =>
      table === 'sermons' && hasTable(side, QUEUE) ? erasedSermonsIn(side) : undefined;
    const erased = { here: erasedIn(own), there: erasedIn(db) };
    const rows = { own: keyedRowsOf(own, table), others: keyedRowsOf(db, table), before: keyedRowsOf(before, table) };
    const joined = joinRecords({ ...rows, state, erased, isFromBackup });
    putRows(db, table, joined.put);
    joinMedia({ own, before }, db, joined.put);
    for (const row of rows.others.filter(({ id }) => joined.deleted.has(id))) {
      db.run(`DELETE FROM ${quoteSqlIdentifier(table)} WHERE id = ?`, [row.id ?? null]);
      if ('json' in row && hasTable(db, MEDIA))
        db.run(`DELETE FROM ${MEDIA} WHERE instr(?, id) > 0`, [String(row.json)]);
    }
    if (erased.here) {
      const touched = new Set([...joined.put.map(({ id }) => id), ...joined.deleted]);
      ensureSermonSyncPendingTable(db);
      putRows(
        db,
        QUEUE,
        own.all(allOf(QUEUE)).filter(({ record_id }) => touched.has(record_id)),
      );
    }
    changes += joined.put.length + joined.deleted.size;
    isDoubled ||= joined.isDoubled;
  };
  try {
    db.transaction(() => JOINED_TABLES[name]?.forEach(join));
    return { file: changes ? db.export() : null, isDoubled };
  } finally {
    for (const each of [own, db, before]) each?.close();
  }
}
