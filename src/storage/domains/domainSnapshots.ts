import { createSHA256 } from 'hash-wasm';
import { CodedError, hasErrorCode, isPhoneShellApp } from '../../platform';
import { type FailureText, withReason } from '../records/recordTransaction';
import { openSqlite } from '../sqlite/sqliteDatabase';
import {
  columnsByTable,
  isBlobColumn,
  LIST_COLUMNS,
  quoteSqlIdentifier,
  type TableColumn,
  type TableRows,
} from '../sqlite/tableRows';
import { readBrowserDomainFiles, replaceBrowserDomainFiles } from './browserDomainSqlite';
import { isCategoryTable } from './domainMerge';
import { type DomainDbPayload, liveColumns, readTables, validateAppDbPayload } from './domainPayloads';
import { APP_DB_NAMES, type AppDbName, DOMAIN_DB_MARKER_TABLES, domainDbSchemaSql } from './domainSchemas';
import { domainSqlite } from './mobileDomainSqlite';
import { buildDeterministicDbBytes, readDbPayload } from './nativeSnapshotCodec';
import { runDomainWriteQueued } from './phoneDomainSqlite';
import { SERMON_SYNC_TABLES } from './sermonSyncTables';

/** Whole SQLite files by database; empty bytes stand for one without a file. */
export type DomainDbSnapshot = Partial<Record<AppDbName, Uint8Array>>;

/** The files of the databases, as they are at one moment. */
export async function readDomainDbSnapshot<Name extends AppDbName>(
  names: readonly Name[] = APP_DB_NAMES as readonly Name[],
): Promise<Record<Name, Uint8Array<ArrayBuffer>>> {
  const files = isPhoneShellApp() ? await buildFiles(names) : await readFiles(names);
  return Object.fromEntries(files) as Record<Name, Uint8Array<ArrayBuffer>>;
}

const readFiles = (names: readonly AppDbName[]) =>
  readBrowserDomainFiles(names).catch((error) => {
    throw withReason(error, SNAPSHOT_FAILED);
  });

/** Phones have files of their own kind: equal rows must give equal bytes on every device. */
async function buildFiles(names: readonly AppDbName[]) {
  const files: (readonly [AppDbName, Uint8Array])[] = [];
  for (const name of names)
    await runDomainWriteQueued(name, async () => {
      const tables = await liveColumns(name);
      const blobColumns = Object.fromEntries(
        Array.from(tables, ([table, columns]) => [table, columns.filter(isBlobColumn).map((column) => column.name)]),
      );
      const rows = await readTables(name, tables);
      files.push([name, await buildDeterministicDbBytes(domainDbSchemaSql(name), rows, blobColumns)]);
    });
  return files;
}

const SNAPSHOT_FAILED: FailureText = [
  '도메인 SQLite 스냅숏을 읽을 수 없습니다.',
  'Could not read the domain SQLite snapshot.',
];
const REPLACE_FAILED: FailureText = [
  '도메인 SQLite 교체가 중단되었습니다.',
  'Replacing the domain SQLite data was interrupted.',
];

/** Puts the given files in the place of the databases; the others stay. */
export async function replaceDomainDbSnapshot(snapshot: DomainDbSnapshot): Promise<void> {
  await (isPhoneShellApp() ? replaceByRows(snapshot) : replaceFiles(snapshot));
  domainSqlite().forgetOpened();
}

const replaceFiles = (snapshot: DomainDbSnapshot) =>
  replaceBrowserDomainFiles(snapshot).catch((error) => {
    throw withReason(error, REPLACE_FAILED);
  });

/** Every file is checked before the first is taken over. */
async function replaceByRows(snapshot: DomainDbSnapshot): Promise<void> {
  const payloads: [AppDbName, TableRows][] = [];
  for (const name of APP_DB_NAMES) {
    const bytes = snapshot[name];
    if (bytes) payloads.push([name, await validateAppDbPayload(name, await payloadOf(name, bytes))]);
  }
  for (const [name, rows] of payloads) await domainSqlite().replaceRows(name, rows);
}

async function payloadOf(name: AppDbName, bytes: Uint8Array): Promise<DomainDbPayload> {
  if (!bytes.length) return Object.fromEntries(Array.from((await liveColumns(name)).keys(), (table) => [table, []]));
  return readDbPayload(bytes).catch((error) => {
    throw invalidEntry(name, error);
  });
}

const invalidEntry = (name: AppDbName, cause?: unknown) =>
  new CodedError('SYNC_ENTRY_INVALID', `invalid sqlite entry: ${name}`, { cause });

const HEADER = 'SQLite format 3\0';
const SHORTEST_FILE = 100;

/** Checks a file that came from another device before it may replace a database. Empty bytes are sound. */
export async function validateSqliteBytes(name: AppDbName, bytes: Uint8Array): Promise<void> {
  if (!bytes.length) return;
  const header = String.fromCharCode(...bytes.subarray(0, HEADER.length));
  if (bytes.length < SHORTEST_FILE || header !== HEADER) throw invalidEntry(name);
  try {
    const db = await openSqlite(bytes);
    try {
      if (db.get('PRAGMA quick_check')?.quick_check !== 'ok') throw invalidEntry(name);
      const tables = columnsByTable(db.all<TableColumn>(LIST_COLUMNS));
      if (!tables.has(DOMAIN_DB_MARKER_TABLES[name])) throw invalidEntry(name);
      if (isPhoneShellApp()) await assertSnapshotSchemaSupported(name, tables);
    } finally {
      db.close();
    }
  } catch (error) {
    throw hasErrorCode(error, 'SYNC_APP_UPDATE_REQUIRED') ? error : invalidEntry(name, error);
  }
}

export interface DataContent {
  /** Equal for equal content, whatever the bytes; null when there is none. */
  sum: string | null;
  /** Each device makes the first ones by itself, at another time. */
  categories: string[];
}

export async function contentOfSqlite(bytes: Uint8Array): Promise<DataContent> {
  const content: DataContent = { sum: null, categories: [] };
  if (!bytes.length) return content;
  const [db, hasher] = [await openSqlite(bytes), await createSHA256()];
  try {
    for (const table of columnsByTable(db.all<TableColumn>(LIST_COLUMNS)).keys()) {
      if (Object.hasOwn(SERMON_SYNC_TABLES, table)) continue;
      for (const row of db.iterate(`SELECT * FROM ${quoteSqlIdentifier(table)} ORDER BY 1`)) {
        if (isCategoryTable(table)) {
          content.categories.push(JSON.stringify([table, row.id, row.name]));
          continue;
        }
        content.sum = '';
        for (const [column, value] of Object.entries(row)) {
          hasher.update(JSON.stringify([table, column, value instanceof Uint8Array ? value.length : value]));
          if (value instanceof Uint8Array) hasher.update(value);
        }
      }
    }
  } finally {
    db.close();
  }
  return content.sum === null ? content : { ...content, sum: hasher.digest() };
}

/** Of a sermons database: all that it has, also in the trash. */
export async function sermonIdsOfSqlite(bytes: Uint8Array): Promise<string[]> {
  if (!bytes.length) return [];
  const db = await openSqlite(bytes);
  try {
    return db.all<{ id: string }>('SELECT id FROM sermons UNION SELECT id FROM analysis_sermons').map(({ id }) => id);
  } finally {
    db.close();
  }
}

/** Phones take over rows, so they must know every table and column; a newer app may have added some. */
async function assertSnapshotSchemaSupported(
  name: AppDbName,
  tables: ReadonlyMap<string, TableColumn[]>,
): Promise<void> {
  const current = await openSqlite();
  try {
    current.script(domainDbSchemaSql(name));
    const known = columnsByTable(current.all<TableColumn>(LIST_COLUMNS));
    for (const [table, columns] of tables) {
      if (Object.hasOwn(SERMON_SYNC_TABLES, table)) continue;
      const names = known.get(table)?.map((column) => column.name);
      if (!columns.every((column) => names?.includes(column.name)))
        throw new CodedError('SYNC_APP_UPDATE_REQUIRED', `sqlite entry needs a newer app: ${name}`);
    }
  } finally {
    current.close();
  }
}
