// What the user has added to `book.db` and `ai.db`, as rows for a backup. An IPC host keeps these files itself.
import { isPlainObject, pickLocaleText, visitWithPauses, yieldToPage } from '../../platform';
import { aiDb } from '../ai/aiDb';
import { DOCUMENT_ROWS } from '../documents/documentLibrarySchema';
import type { PageDatabase } from '../images/pageDatabase';
import { hostDatabase } from '../sqlite/hostDatabase';
import type { SqlRow } from '../sqlite/sqliteDatabase';
import { insertStatement, replaceAllTableRows, type TableRows } from '../sqlite/tableRows';
import { bookDb } from './browserSqliteStore';

const OWN_TABLES = {
  book: ['local_research_search_history', 'learned_dictionary', 'user_dictionary', 'voice_documents'],
  ai: ['local_research_search_history', 'research_items'],
};
type DatabaseName = keyof typeof OWN_TABLES;
export type OwnTables = Partial<Record<DatabaseName, TableRows>>;

const BOOK_TABLES: Record<string, string> = { imported_documents: 'id', ...DOCUMENT_ROWS };

async function openDatabases(): Promise<[DatabaseName, PageDatabase][]> {
  if (hostDatabase('sqlite')) return [];
  await Promise.all([bookDb.open(), aiDb.open()]);
  return [
    ['book', bookDb],
    ['ai', aiDb],
  ];
}

const columnsOf = (database: PageDatabase, table: string) =>
  database.all<{ name: string }>('SELECT name FROM pragma_table_info(?)', [table]).map(({ name }) => name);

const invalid = (name: string) =>
  new Error(
    pickLocaleText(`${name} 백업 데이터 형식이 올바르지 않습니다.`, `The ${name} backup data format is invalid.`),
  );

function checkRows(database: PageDatabase, known: readonly string[], tables: unknown): asserts tables is TableRows {
  if (!isPlainObject(tables)) throw invalid('SQLite');
  for (const [table, rows] of Object.entries(tables)) {
    const columns = known.includes(table) ? columnsOf(database, table) : [];
    const isCell = ([column, value]: [string, unknown]) =>
      columns.includes(column) && (value === null || typeof value === 'string' || typeof value === 'number');
    const isRow = (row: unknown) => isPlainObject(row) && Object.entries(row).every(isCell);
    if (!columns.length || !Array.isArray(rows) || !rows.every(isRow)) throw invalid(table);
  }
}

export async function readOwnTables(): Promise<OwnTables> {
  const tables: OwnTables = {};
  for (const [name, database] of await openDatabases())
    tables[name] = Object.fromEntries(OWN_TABLES[name].map((table) => [table, database.all(`SELECT * FROM ${table}`)]));
  return tables;
}

/** Fails with a sentence when rows from outside don't fit; changes nothing. */
export async function checkOwnTables(tables: OwnTables): Promise<void> {
  for (const [name, database] of await openDatabases()) checkRows(database, OWN_TABLES[name], tables[name] ?? {});
}

export async function replaceOwnTables(tables: OwnTables): Promise<void> {
  for (const [name, database] of await openDatabases()) {
    await database.change((db) => replaceAllTableRows(db, tables[name] ?? {}));
    // A change that the store refuses only waits in memory; this fails.
    await database.settle();
  }
}

/** The books of the library, also those in the trash. */
export const listLibraryBooks = async () =>
  (await openDatabases()).length
    ? bookDb.all<{ id: string; checksum: string | null }>('SELECT id, checksum FROM imported_documents ORDER BY id')
    : [];

/** A book's record, pages, notes and corrections. */
export async function readBookRows(id: string): Promise<TableRows> {
  const tables: Record<string, SqlRow[]> = {};
  for (const [table, column] of Object.entries(BOOK_TABLES)) {
    if (!columnsOf(bookDb, table).length) continue;
    const rows = bookDb.all(`SELECT * FROM ${table} WHERE ${column} = ?`, [id]);
    // This table counts its own rows, so their numbers may be taken elsewhere.
    if (rows.length) tables[table] = table === 'document_version_history' ? rows.map(({ id: _, ...row }) => row) : rows;
    await yieldToPage();
  }
  return tables;
}

export async function checkBookRows(id: string, tables: unknown): Promise<void> {
  await openDatabases();
  checkRows(bookDb, Object.keys(BOOK_TABLES), tables);
  const isOfBook = ([table, rows]: [string, TableRows[string]]) =>
    rows.every((row) => row[BOOK_TABLES[table] ?? ''] === id);
  if (tables.imported_documents?.length !== 1 || !Object.entries(tables).every(isOfBook))
    throw invalid('imported_documents');
}

/** Adds a book whose rows were checked. It never writes over a row of another. */
export async function addBookRows(tables: TableRows): Promise<void> {
  await bookDb.changeWithPauses(async (db) => {
    for (const [table, rows] of Object.entries(tables))
      await visitWithPauses(rows, (row) => {
        const { sql, params } = insertStatement(table, row);
        db.run(sql.replace('OR REPLACE ', ''), params);
      });
  });
  await bookDb.settle();
}
