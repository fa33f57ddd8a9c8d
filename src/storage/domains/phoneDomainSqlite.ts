/*
 * Answers SQL for the app's domain databases on a phone, from native SQLite or, when that is
 * absent or has failed, from databases loaded from files. A database is started before its first
 * use: the schema is applied, changes left in the file are merged into the native side, and the
 * file is then copied anew. Queries and plain writes share one function that picks the side and
 * repeats a call on the file when native SQLite stops answering. Writes also pass through a queue
 * per database, and a finished one is announced for sync.
 */
import { taskQueue } from '../../platform';
import { notifySyncEntryChanged } from '../images/localChanges';
import { type NativeDatabase, openNativeSqlite } from '../sqlite/phoneNativeSqlite';
import { openSqlite, type SqliteDatabase, type SqlRow } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import {
  columnsByTable,
  hasTable,
  insertStatement,
  LIST_COLUMNS,
  quoteSqlIdentifier,
  replaceAllTableRows,
  replacingStatements,
  type TableColumn,
} from '../sqlite/tableRows';
import { rowsToImport } from './domainMerge';
import { APP_DB_NAMES, type AppDbName, domainDbSchemaSql } from './domainSchemas';
import { type DomainSqlite, openedOnce } from './domainSqlite';
import {
  forgetFallbackChanges,
  hasFallbackChanges,
  openDomainFile,
  openLastMirror,
  writeDomainFile,
  writeFallbackChange,
} from './phoneDomainFiles';

/** Once the phone's own SQLite has failed, all databases are files of the app until it starts again. */
let nativeHasFailed = false;
const nativeDatabases = new Map<AppDbName, NativeDatabase>();
const fileDatabases = new Map<AppDbName, SqliteDatabase>();
/**
 * One queue for each database, so a slow write to one does not hold up the others.
 */
const queues: Record<AppDbName, ReturnType<typeof taskQueue>> = {
  sermons: taskQueue(),
  'idea-bank': taskQueue(),
  library: taskQueue(),
  catalog: taskQueue(),
};
const opened = openedOnce(start);

/** Runs one write of a database after another. */
export const runDomainWriteQueued = <T>(name: AppDbName, work: () => Promise<T>): Promise<T> => queues[name](work);

/**
 * A failure of one database moves all of them to files, because nativeDatabase checks the shared
 * flag first. With the map emptied, closeOne does not call close on a handle that failed.
 */
function fallBackToDomainFileStore(error: unknown): void {
  nativeHasFailed = true;
  nativeDatabases.clear();
  console.warn('[mobileDomainSqlite] native sqlite unavailable, using file store', error);
}

/**
 * Null sends the caller to the file: after a failure, or when openNativeSqlite gives nothing. Only
 * a handle that was really opened is kept, so after a null the next call tries to open again.
 */
async function nativeDatabase(name: AppDbName): Promise<NativeDatabase | null> {
  if (nativeHasFailed) return null;
  const db = nativeDatabases.get(name) ?? (await openNativeSqlite(`halvenmoor-${name}`));
  if (db) nativeDatabases.set(name, db);
  return db;
}

async function fileDatabase(name: AppDbName): Promise<SqliteDatabase> {
  // An open database comes first because it can hold changes that are not stored yet. Without a
  // stored file an empty database is opened, and start gives it the schema.
  const db = fileDatabases.get(name) ?? (await openDomainFile(name)) ?? (await openSqlite());
  fileDatabases.set(name, db);
  return db;
}

async function persistFileStoreDomainDb(name: AppDbName, db: SqliteDatabase): Promise<void> {
  if (!db.file.changed.size) return;
  await writeFallbackChange(name, db.export());
  // Cleared only once the write has succeeded. After a failed write the set stays filled, so the
  // next call exports and writes the whole database again.
  db.file.changed.clear();
}

async function start(name: AppDbName): Promise<void> {
  try {
    const native = await nativeDatabase(name);
    // The await keeps a rejection of startNative inside this try; a bare return would hand it to
    // the caller and skip the fallback.
    if (native) return await startNative(name, native);
  } catch (error) {
    fallBackToDomainFileStore(error);
  }
  const db = await fileDatabase(name);
  db.script(domainDbSchemaSql(name));
  await persistFileStoreDomainDb(name, db);
}

async function startNative(name: AppDbName, native: NativeDatabase): Promise<void> {
  // Errors are swallowed here, so a database that refuses one of these settings still starts.
  for (const pragma of ['PRAGMA journal_mode=WAL', 'PRAGMA synchronous=NORMAL'])
    await native.all(pragma).catch(() => {});
  // Splits at every semicolon, so a schema statement must not contain one itself, for instance in
  // a text literal or a trigger body. The blank piece after the last semicolon is skipped.
  for (const statement of domainDbSchemaSql(name).split(';'))
    if (statement.trim()) await native.script(`${statement.trim()};`);
  // The merge must come before the copy, which writes the file anew from native rows alone. The
  // mark is removed last: if either step throws, it stays, and the next native start merges again.
  if (hasFallbackChanges(name)) await mergeFileStoreIntoNative(name, native);
  await mirrorNativeToFileStore(name, native);
  forgetFallbackChanges(name);
}

const selectAll = (table: string) => `SELECT * FROM ${quoteSqlIdentifier(table)}`;
const tablesOf = (columns: readonly TableColumn[]) => [...columnsByTable(columns).keys()];

/** Brings what was written while the phone's own SQLite failed into it; the newer row wins. */
async function mergeFileStoreIntoNative(name: AppDbName, native: NativeDatabase): Promise<void> {
  const file = await openDomainFile(name);
  if (!file) return;
  const mirror = await openLastMirror(name);
  const known = tablesOf(await native.all<TableColumn>(LIST_COLUMNS));
  try {
    for (const table of tablesOf(file.all<TableColumn>(LIST_COLUMNS))) {
      // Rows of a table that the native database does not have could not be inserted there.
      if (!known.includes(table)) continue;
      const rows = {
        file: file.all(selectAll(table)),
        mirror: hasTable(mirror, table) ? mirror.all(selectAll(table)) : [],
        native: await native.all(selectAll(table)),
      };
      for (const row of rowsToImport(table, rows)) {
        const { sql, params } = insertStatement(table, row);
        await native.run(sql, params);
      }
    }
  } finally {
    file.close();
    mirror.close();
  }
}

/** Keeps the file as new as the phone's own database, in case that fails later. */
async function mirrorNativeToFileStore(name: AppDbName, native: NativeDatabase): Promise<void> {
  const file = await openSqlite();
  try {
    file.script(domainDbSchemaSql(name));
    const rows: Record<string, SqlRow[]> = {};
    // The tables are those of the schema just applied to the empty file, so one that exists only
    // in the native database is not copied.
    for (const table of tablesOf(file.all<TableColumn>(LIST_COLUMNS))) rows[table] = await native.all(selectAll(table));
    replaceAllTableRows(file, rows);
    await writeDomainFile(name, file.export());
  } finally {
    file.close();
  }
}

/** Works on the phone's own database, or on the file when that has failed. Errors in a statement go to the caller. */
async function onEither<T>(
  name: AppDbName,
  onNative: (db: NativeDatabase) => Promise<T>,
  onFile: (db: SqliteDatabase) => T | Promise<T>,
): Promise<T> {
  await opened.ensure(name);
  let native: NativeDatabase | null = null;
  try {
    native = await nativeDatabase(name);
    if (native) return await onNative(native);
  } catch (error) {
    // A database that still answers is working, so the error belongs to the statement and goes to
    // the caller. When opening itself failed, native is still null, the check gives undefined and
    // the fallback follows.
    if (await native?.answers()) throw error;
    fallBackToDomainFileStore(error);
    // start has to run once more, now for the file, so that its tables exist before the same work
    // is done there.
    opened.forget(name);
    await opened.ensure(name);
  }
  return onFile(await fileDatabase(name));
}

async function write(
  name: AppDbName,
  onNative: (db: NativeDatabase) => Promise<void>,
  onFile: (db: SqliteDatabase) => unknown,
): Promise<void> {
  await runDomainWriteQueued(name, () =>
    onEither(name, onNative, async (db) => {
      onFile(db);
      await persistFileStoreDomainDb(name, db);
    }),
  );
  // Reached only after the queued work succeeded; a write that throws announces nothing.
  notifySyncEntryChanged('domain-db', name);
}

async function exportNative(name: AppDbName, native: NativeDatabase): Promise<Uint8Array> {
  const tables: Record<string, SqlRow[]> = {};
  const columns = await native.all<TableColumn>(LIST_COLUMNS);
  for (const table of tablesOf(columns)) tables[table] = await native.all(selectAll(table));
  // JSON would turn the bytes 1 and 2 into {"0":1,"1":2}; as a list they become [1,2].
  const bytesAsList = (_key: string, value: unknown) => (value instanceof Uint8Array ? [...value] : value);
  return new TextEncoder().encode(JSON.stringify({ kind: 'halvenmoor-app-db', name, tables }, bytesAsList));
}

/** When the changed file can't be written, the one before takes its place again. */
async function replaceRowsOfFile(name: AppDbName, rows: Parameters<DomainSqlite['replaceRows']>[1]): Promise<void> {
  const db = await fileDatabase(name);
  // Taken before the rows change, since they are replaced in the open database first and stored
  // afterwards.
  const before = db.export();
  replaceAllTableRows(db, rows);
  try {
    await persistFileStoreDomainDb(name, db);
  } catch (error) {
    // The old state is opened before the changed database is closed, so the map does not point to
    // a closed one. Should writing it back fail too, the caller still gets the first error.
    fileDatabases.set(name, await openSqlite(before));
    db.close();
    await writeFallbackChange(name, before).catch(() => {});
    throw error;
  }
}

async function closeOne(name: AppDbName): Promise<void> {
  const file = fileDatabases.get(name);
  // Unsaved changes are written first; if that throws, the database stays open and still holds
  // them.
  if (file) await persistFileStoreDomainDb(name, file);
  file?.close();
  fileDatabases.delete(name);
  await nativeDatabases.get(name)?.close();
  nativeDatabases.delete(name);
  opened.forget(name);
}

export const phoneDomainSqlite: DomainSqlite = {
  version: () => undefined,
  ensure: opened.ensure,
  query: <Row extends object>(name: AppDbName, sql: string, values?: readonly SqlParam[]) =>
    onEither(
      name,
      (db) => db.all<Row>(sql, values),
      (db) => db.all<Row>(sql, values),
    ),
  run: (name, sql, values) =>
    write(
      name,
      (db) => db.run(sql, values),
      (db) => db.run(sql, values),
    ),
  runAll: (name, writes) =>
    write(
      name,
      (db) => db.transaction(writes.map(({ sql, values }) => ({ sql, params: values }))),
      (db) => db.transaction(() => writes.map(({ sql, values }) => db.run(sql, values))),
    ),
  exec: (name, script) =>
    write(
      name,
      (db) => db.script(script),
      (db) => db.script(script),
    ),
  // The format depends on the side: JSON text with all rows from native SQLite, the database's own
  // export from the file.
  exportBytes: (name) =>
    onEither(
      name,
      (db) => exportNative(name, db),
      (db) => db.export(),
    ),
  async replaceRows(name, rows) {
    await opened.ensure(name);
    await runDomainWriteQueued(name, async () => {
      const native = await nativeDatabase(name);
      if (!native) return replaceRowsOfFile(name, rows);
      // Foreign keys are checked at the commit instead of after each statement, so rows may be
      // missing their parents while tables are being replaced. SQLite drops this setting at the
      // end of a transaction, which is why it is the first statement inside it.
      await native.transaction([{ sql: 'PRAGMA defer_foreign_keys = ON' }, ...replacingStatements(rows)]);
      // The rows are replaced; the next start copies them again.
      await mirrorNativeToFileStore(name, native).catch((error) =>
        console.warn('[mobileDomainSqlite] not copied', error),
      );
    });
    notifySyncEntryChanged('domain-db', name);
  },
  forgetOpened: opened.forgetAll,
  async close() {
    for (const name of APP_DB_NAMES) await runDomainWriteQueued(name, () => closeOne(name));
  },
};
