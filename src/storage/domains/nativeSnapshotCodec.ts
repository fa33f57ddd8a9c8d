import { compareTexts } from '../records/deviceRecords';
import { openSqlite, type SqlRow } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import { columnsByTable, LIST_COLUMNS, quoteSqlIdentifier, type TableColumn } from '../sqlite/tableRows';

/** Rows as a full select gives them, by table. */
export type SnapshotRows = Readonly<Record<string, readonly Readonly<Record<string, unknown>>[]>>;

/**
 * Builds an SQLite file in which equal rows give equal bytes, whatever their order, so that devices can compare their data
 * by a checksum. Only in the given BLOB columns may a list of numbers stand for bytes.
 */
export async function buildDeterministicDbBytes(
  schema: string,
  rowsByTable: SnapshotRows,
  blobColumns: Readonly<Record<string, readonly string[]>> = {},
): Promise<Uint8Array<ArrayBuffer>> {
  const db = await openSqlite();
  try {
    db.script(`PRAGMA page_size = 4096; ${schema}`);
    const tables = columnsByTable(db.all<TableColumn>(LIST_COLUMNS));
    db.transaction(() => {
      for (const table of Object.keys(rowsByTable).sort()) {
        const columns = tables.get(table);
        if (!columns) continue;
        const blobs = new Set(blobColumns[table]);
        for (const row of [...(rowsByTable[table] ?? [])].sort(compareRows(columns))) {
          const names = columns.map(({ name }) => name).filter((name) => row[name] !== undefined);
          if (names.length === 0) continue;
          db.run(
            `INSERT INTO ${quoteSqlIdentifier(table)} (${names.map(quoteSqlIdentifier)}) VALUES (${names.map(() => '?')})`,
            names.map((name) => toSqlParam(row[name], blobs.has(name))),
          );
        }
      }
    });
    return db.export();
  } finally {
    db.close();
  }
}

/** The rows of every table of an SQLite file, by table name in ascending order. */
export async function readDbPayload(bytes: Uint8Array): Promise<Record<string, SqlRow[]>> {
  const db = await openSqlite(bytes);
  try {
    const tables = [...columnsByTable(db.all<TableColumn>(LIST_COLUMNS)).keys()].sort();
    return Object.fromEntries(tables.map((table) => [table, db.all(`SELECT * FROM ${quoteSqlIdentifier(table)}`)]));
  } finally {
    db.close();
  }
}

export const isByteList = (value: unknown): value is number[] =>
  Array.isArray(value) && value.every((byte) => Number.isInteger(byte) && byte >= 0 && byte <= 255);

function toSqlParam(value: unknown, isBlob: boolean): SqlParam {
  if (isBlob && isByteList(value)) return Uint8Array.from(value);
  if (Array.isArray(value)) throw new Error('Unsupported array value in snapshot row');
  return value as SqlParam;
}

/** By the primary key, then by the other columns. */
function compareRows(columns: readonly TableColumn[]) {
  const keys = columns.filter(({ pk }) => pk > 0).sort((a, b) => a.pk - b.pk);
  const order = [...keys, ...columns.filter(({ pk }) => pk === 0)].map(({ name }) => name);
  return (a: Readonly<Record<string, unknown>>, b: Readonly<Record<string, unknown>>): number => {
    for (const name of order) {
      const difference = compareSqlValues(a[name], b[name]);
      if (difference) return difference;
    }
    return 0;
  };
}

/** Nothing, numbers, texts, bytes. */
function classOf(value: unknown): number {
  if (value === null || value === undefined) return 0;
  if (typeof value === 'number' || typeof value === 'boolean') return 1;
  return typeof value === 'string' ? 2 : 3;
}

/** Orders values the same on every device. */
export function compareSqlValues(a: unknown, b: unknown): number {
  const difference = classOf(a) - classOf(b);
  if (difference || classOf(a) === 0) return difference;
  if (classOf(a) === 1) return Number(a) - Number(b);
  return typeof a === 'string' && typeof b === 'string' ? compareTexts(a, b) : compareBytes(bytesOf(a), bytesOf(b));
}

function compareBytes(a: Uint8Array, b: Uint8Array): number {
  const at = a.findIndex((byte, i) => byte !== b[i]);
  return at >= 0 && at < b.length ? (a[at] as number) - (b[at] as number) : a.length - b.length;
}

function bytesOf(value: unknown): Uint8Array {
  if (value instanceof Uint8Array) return value;
  return Array.isArray(value) ? Uint8Array.from(value) : new Uint8Array(value instanceof ArrayBuffer ? value : []);
}
