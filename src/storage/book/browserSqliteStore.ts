import { isArm64Host } from '../../platform';
import { DOCUMENT_CHUNKS_FTS_SQL, PDF_LIBRARY_SCHEMA_SQL } from '../documents/documentLibrarySchema';
import { pageDatabase } from '../images/pageDatabase';
import { createWithPauses } from '../sqlite/longTransaction';
import type { SqlRow } from '../sqlite/sqliteDatabase';
import { hasTable, quoteSqlIdentifier } from '../sqlite/tableRows';
import { BOOK_DB_LATER_COLUMNS, BOOK_DB_SCHEMA_SQL, MODULE_INDEX_SCHEMA_SQL, RESET_ROWS } from './bookSchema';

export const BROWSER_SQLITE_PATH_LABEL = 'IndexedDB: book.db (browser preview)';

/**
 * The file is in memory already. A larger cache makes nothing quicker, and the first search of the library slow: the
 * engine fills it with fresh memory, which it never gives back.
 */
const CACHE_KIB = 2000;

/** The main database, `book.db`, where no desktop host keeps it. */
export const bookDb = pageDatabase({
  key: 'book.db',
  name: 'Browser SQLite',
  imageDelayMs: () => (isArm64Host() ? 600 : 800),
  prepare(db) {
    db.script(`PRAGMA cache_size = -${CACHE_KIB}`);
    const schema = BOOK_DB_SCHEMA_SQL + MODULE_INDEX_SCHEMA_SQL + PDF_LIBRARY_SCHEMA_SQL + DOCUMENT_CHUNKS_FTS_SQL;
    return createWithPauses(db, schema, BOOK_DB_LATER_COLUMNS);
  },
});

export const {
  open: initBrowserSqlite,
  script: browserExecMigration,
  export: browserExportDbBytes,
  import: browserImportDbBytes,
} = bookDb;
/** @public */
export const isBrowserSqliteReady = () => bookDb.isOpen;

/** Helps the engine choose its indexes; worth a moment when the app is idle. @public */
export function runBrowserSqliteMaintenance(): void {
  if (!bookDb.isOpen) return;
  bookDb.all('PRAGMA optimize');
  if (isArm64Host()) bookDb.all('PRAGMA shrink_memory');
}

/** Empties the database and lets every schema step and seed run again at the next start. */
export async function browserFactoryReset(): Promise<void> {
  await bookDb.change((db) => {
    for (const rows of RESET_ROWS) if (hasTable(db, rows.split(' ', 1)[0] ?? '')) db.run(`DELETE FROM ${rows}`);
  });
  await bookDb.settle();
}

export const browserGetAppMeta = async (key: string): Promise<string | null> =>
  bookDb.get<{ value: string }>('SELECT value FROM app_meta WHERE key = ?', [key])?.value ?? null;

export async function browserSetAppMeta(key: string, value: string): Promise<void> {
  await bookDb.run(
    'INSERT INTO app_meta(key, value) VALUES(?, ?) ON CONFLICT(key) DO UPDATE SET value = excluded.value',
    [key, value],
  );
}

export async function browserRemoveAppMeta(key: string): Promise<void> {
  await bookDb.run('DELETE FROM app_meta WHERE key = ?', [key]);
  await bookDb.settle();
}

/** Keys with this beginning, in key order. "_" and "%" in it stand for any one and any number of characters. */
export const browserListAppMetaKeys = async (prefix: string): Promise<string[]> =>
  bookDb
    .all<{ key: string }>('SELECT key FROM app_meta WHERE key LIKE ? ORDER BY key', [`${prefix}%`])
    .map(({ key }) => key);

export const browserIsIdbMigrated = async () => (await browserGetAppMeta('idb_migration_v1')) === 'done';

export async function browserListTablesWithCounts(): Promise<{ name: string; rowCount: number }[]> {
  const tables = bookDb.all<{ name: string }>(
    "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite\\_%' ESCAPE '\\' ORDER BY name",
  );
  return tables.map(({ name }) => ({
    name,
    rowCount: bookDb.get<{ c: number }>(`SELECT COUNT(*) AS c FROM ${quoteSqlIdentifier(name)}`)?.c ?? 0,
  }));
}

export async function browserGetTablePreview(name: string, limit = 50): Promise<SqlRow[]> {
  const table = name.trim();
  const tables = await browserListTablesWithCounts();
  if (!tables.some((known) => known.name === table)) throw new Error(`Invalid table name: ${table}`);
  return bookDb.all(`SELECT * FROM ${quoteSqlIdentifier(table)} LIMIT ?`, [
    Math.min(Math.max(Number(limit) || 50, 1), 200),
  ]);
}
