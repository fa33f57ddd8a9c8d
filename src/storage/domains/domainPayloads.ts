import { isPhoneShellApp, isPlainObject, pickLocaleText } from '../../platform';
import { bytesOf } from '../images/imageRecords';
import type { SqlRow } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import {
  columnsByTable,
  isBlobColumn,
  LIST_COLUMNS,
  quoteSqlIdentifier,
  type TableColumn,
  type TableRows,
} from '../sqlite/tableRows';
import { withBrowserDomainDb } from './browserDomainSqlite';
import { APP_DB, type AppDbName } from './domainSchemas';
import { dbQuery, domainSqlite, ensureAppDb } from './mobileDomainSqlite';
import { isByteList } from './nativeSnapshotCodec';
import { SERMON_SYNC_TABLES } from './sermonSyncTables';

/** Every row of every table, as a backup keeps it. */
export type DomainDbPayload = Record<string, SqlRow[]>;

const selectAll = (table: string) => `SELECT * FROM ${quoteSqlIdentifier(table)}`;
export const liveColumns = async (name: AppDbName) => columnsByTable(await dbQuery<TableColumn>(name, LIST_COLUMNS));

/** @public */
export async function dumpAppDb(name: AppDbName): Promise<DomainDbPayload> {
  await ensureAppDb(name);
  if (isPhoneShellApp()) return readTables(name, await liveColumns(name));
  return withBrowserDomainDb(name, 'readonly', (db) => {
    const tables = columnsByTable(db.all<TableColumn>(LIST_COLUMNS)).keys();
    return Object.fromEntries(Array.from(tables, (table) => [table, db.all(selectAll(table))]));
  });
}

export async function readTables(name: AppDbName, tables: ReadonlyMap<string, unknown>): Promise<DomainDbPayload> {
  const payload: DomainDbPayload = {};
  for (const table of tables.keys()) payload[table] = await dbQuery(name, selectAll(table));
  return payload;
}

/** Checks a payload of a backup against the live database and gives its rows ready to be stored. Changes nothing. */
export async function validateAppDbPayload(name: AppDbName, payload: unknown): Promise<TableRows> {
  if (!isPlainObject(payload))
    throw refused(`${name} 데이터 형식이 올바르지 않습니다.`, `The ${name} data format in the backup is invalid.`);
  const live = await liveColumns(name);
  const queue = new Map(Object.entries(name === APP_DB.sermons ? SERMON_SYNC_TABLES : {}));
  const strict = (tables: Iterable<string>) => [...tables].filter((table) => !queue.has(table)).sort();
  const tables = strict(live.keys());
  if (tables.length === 0 || JSON.stringify(strict(Object.keys(payload))) !== JSON.stringify(tables))
    throw refused(
      `${name} 테이블 구성이 현재 데이터베이스와 다릅니다.`,
      `The ${name} table layout in the backup differs from the current database.`,
    );
  const holdsBytes = (table: string) =>
    new Map([
      ...(queue.get(table) ?? []).map((column) => [column, false] as const),
      ...(live.get(table) ?? []).map((column) => [column.name, isBlobColumn(column)] as const),
    ]);
  // Phones have no queue for the device sync.
  const kept = isPhoneShellApp() ? tables : Object.keys(payload);
  return Object.fromEntries(kept.map((table) => [table, checkedRows(table, holdsBytes(table), payload[table])]));
}

const refused = (korean: string, english: string) => new Error(pickLocaleText(`백업의 ${korean}`, english));

function checkedRows(table: string, holdsBytes: ReadonlyMap<string, boolean>, rows: unknown) {
  if (!Array.isArray(rows))
    throw refused(`${table} 테이블 데이터가 올바르지 않습니다.`, `The ${table} table data in the backup is invalid.`);
  return rows.map((row: unknown) => {
    if (!isPlainObject(row))
      throw refused(`${table} 행 형식이 올바르지 않습니다.`, `The ${table} row format in the backup is invalid.`);
    return Object.fromEntries(
      Object.entries(row).map(([column, value]) => {
        const isBlob = holdsBytes.get(column);
        if (isBlob === undefined)
          throw new Error(
            pickLocaleText(
              `백업에 알 수 없는 ${table}.${column} 필드가 있습니다.`,
              `The backup contains an unknown ${table}.${column} field.`,
            ),
          );
        return [column, checkedValue(`${table}.${column}`, isBlob, value)];
      }),
    );
  });
}

function checkedValue(field: string, isBlob: boolean, value: unknown): SqlParam {
  if (Array.isArray(value)) {
    if (isBlob && isByteList(value)) return Uint8Array.from(value);
    throw refused(`${field} 배열 값이 올바르지 않습니다.`, `The ${field} array value in the backup is invalid.`);
  }
  if (value instanceof Uint8Array || value instanceof ArrayBuffer) {
    if (isBlob) return bytesOf(value);
    throw refused(
      `${field} 이진 데이터가 BLOB 열과 맞지 않습니다.`,
      `The ${field} binary data in the backup does not match the BLOB column.`,
    );
  }
  if (typeof value === 'number' && !Number.isFinite(value))
    throw refused(`${field} 숫자 값이 올바르지 않습니다.`, `The ${field} numeric value in the backup is invalid.`);
  if (value === null || typeof value === 'string' || typeof value === 'number' || typeof value === 'boolean')
    return value;
  throw refused(`${field} 값 형식이 올바르지 않습니다.`, `The ${field} value format in the backup is invalid.`);
}

/** Replaces all rows of a database by those of a backup, or changes nothing and fails. */
export async function restoreAppDb(name: AppDbName, payload: unknown): Promise<void> {
  const rows = await validateAppDbPayload(name, payload);
  const hasQueue = name === APP_DB.sermons && !isPhoneShellApp();
  // A backup from before the first saved sermon has no queue: then nothing waits for the device sync.
  const noQueue = Object.fromEntries(Object.keys(SERMON_SYNC_TABLES).map((table) => [table, []]));
  await domainSqlite().replaceRows(name, hasQueue ? { ...noQueue, ...rows } : rows);
}
