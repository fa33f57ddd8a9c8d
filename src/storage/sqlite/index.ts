export { callHost, hostDatabase } from './hostDatabase';
export { ensureBrowserSqliteReady } from './hostSqlite';
export { openSqlite, type SqliteDatabase, type SqlRow } from './sqliteDatabase';
export type { SqlParam } from './sqliteValues';
export { hasTable, quoteSqlIdentifier, type TableRows } from './tableRows';
