import type { SqliteDatabase } from './sqliteDatabase';
import type { SqlParam } from './sqliteValues';

/** For names that come from a database file or a backup; those of our own tables are written out. */
export const quoteSqlIdentifier = (name: string) => `"${name.replaceAll('"', '""')}"`;

export const hasTable = (db: SqliteDatabase, name: string) =>
  db.get("SELECT 1 FROM sqlite_master WHERE type = 'table' AND name = ?", [name]) !== null;

/** Every column of every table, in the order in which they were declared. Android adds a table of its own. */
export const LIST_COLUMNS = `SELECT tables.name AS "table", columns.name AS name, columns.type AS type, columns.pk AS pk
  FROM sqlite_master AS tables JOIN pragma_table_info(tables.name) AS columns
  WHERE tables.type = 'table' AND tables.name NOT LIKE 'sqlite_%' AND tables.name <> 'android_metadata'
  ORDER BY tables.rowid, columns.cid`;

export interface TableColumn {
  table: string;
  name: string;
  type: string;
  /** Its place in the primary key, from 1; 0 outside it. */
  pk: number;
}

export const isBlobColumn = ({ type }: TableColumn) => type.toUpperCase().includes('BLOB');

export function columnsByTable(columns: readonly TableColumn[]): Map<string, TableColumn[]> {
  const tables = new Map<string, TableColumn[]>();
  for (const column of columns) tables.set(column.table, [...(tables.get(column.table) ?? []), column]);
  return tables;
}

/** Rows by table; a row may leave out columns. */
export type TableRows = Readonly<Record<string, readonly Readonly<Record<string, SqlParam>>[]>>;

interface Statement {
  sql: string;
  params: SqlParam[];
}

export function insertStatement(table: string, row: Readonly<Record<string, SqlParam>>): Statement {
  const columns = Object.keys(row);
  return {
    sql: `INSERT OR REPLACE INTO ${quoteSqlIdentifier(table)} (${columns.map(quoteSqlIdentifier)})
      VALUES (${columns.map(() => '?')})`,
    params: Object.values(row),
  };
}

/** What empties the given tables and fills them anew. */
export function* replacingStatements(rows: TableRows): Generator<Statement> {
  for (const table of Object.keys(rows)) yield { sql: `DELETE FROM ${quoteSqlIdentifier(table)}`, params: [] };
  for (const [table, list] of Object.entries(rows))
    for (const row of list) if (Object.keys(row).length > 0) yield insertStatement(table, row);
}

/** Replaces all rows of the given tables, or none when one can't be written. */
export const replaceAllTableRows = (db: SqliteDatabase, rows: TableRows) =>
  db.transaction(() => {
    for (const { sql, params } of replacingStatements(rows)) db.run(sql, params);
  });
