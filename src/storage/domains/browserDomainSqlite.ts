import { pickLocaleText, taskQueue } from '../../platform';
import { newStamp, putImages } from '../images/imageRecords';
import { notifySyncEntryChanged } from '../images/localChanges';
import { type PageDatabase, pageDatabase } from '../images/pageDatabase';
import { type FailureText, withReason } from '../records/recordTransaction';
import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import { replaceAllTableRows } from '../sqlite/tableRows';
import { APP_DB, APP_DB_FILE, APP_DB_NAMES, type AppDbName, domainDbSchemaSql } from './domainSchemas';
import type { DomainSqlite } from './domainSqlite';
import { ensureSermonSyncTables } from './sermonSyncTables';

const OPEN_FAILED: FailureText = [
  '도메인 SQLite 저장소를 열 수 없습니다.',
  'Could not open the domain SQLite storage.',
];
const SAVE_CANCELLED: FailureText = [
  '도메인 SQLite 저장 작업이 취소되었습니다.',
  'The domain SQLite save was cancelled.',
];

/** Longer than the pauses of someone who writes: each change is stored at once anyway. */
const IMAGE_DELAY_MS = 30_000;

/** Those whose schema was completed at their opening, until the sync is told. */
const completed = new Set<AppDbName>();

const domainDatabase = (name: AppDbName) =>
  pageDatabase({
    key: APP_DB_FILE[name],
    store: 'domains',
    name,
    imageDelayMs: () => IMAGE_DELAY_MS,
    prepare(db) {
      db.script(domainDbSchemaSql(name));
      if (db.file.changed.size) completed.add(name);
    },
  });
const databases: Partial<Record<AppDbName, PageDatabase>> = {};
const databaseOf = (name: AppDbName) => (databases[name] ??= domainDatabase(name));

/** Nobody sees a change before it is stored, and a snapshot covers all four at one moment. */
const inTurn = taskQueue();

const changes = new Map<AppDbName, number>();
const countChange = (name: AppDbName) => changes.set(name, (changes.get(name) ?? 0) + 1);

let refusesWrites = false;

/** Until the page loads again: after a restore the open screens hold what was there before. */
export function refuseDomainWrites(): void {
  refusesWrites = true;
}

async function opened(name: AppDbName): Promise<PageDatabase> {
  const database = databaseOf(name);
  await database.open().catch((error) => {
    throw withReason(error, OPEN_FAILED);
  });
  if (completed.delete(name)) notifySyncEntryChanged('domain-db', name);
  return database;
}

/**
 * Runs work on a database, which nobody else uses meanwhile. The work must not wait for anything. In "readwrite" its
 * changes are stored, unless `shouldCommit` says no to the result. What fails or can't be stored is taken back.
 */
export const withBrowserDomainDb = <T>(
  name: AppDbName,
  mode: 'readonly' | 'readwrite',
  work: (db: SqliteDatabase) => T,
  shouldCommit: (result: T) => boolean = () => true,
): Promise<T> =>
  inTurn(async () => {
    if (refusesWrites && mode === 'readwrite') throw new Error(pickLocaleText(...SAVE_CANCELLED));
    const { result, isStored } = await (await opened(name))
      .changeOrFail(work, (result) => mode === 'readwrite' && shouldCommit(result))
      .catch((error) => {
        throw withReason(error, SAVE_CANCELLED);
      });
    if (isStored) {
      countChange(name);
      notifySyncEntryChanged('domain-db', name);
    }
    return result;
  });

/** The files of these databases, as they are at one moment; empty bytes for one that has none. */
export const readBrowserDomainFiles = (names = APP_DB_NAMES) =>
  inTurn(() => Promise.all(names.map(async (name) => [name, await databaseOf(name).read()] as const)));

/** Puts these files in the place of their databases, all or none; empty bytes delete one. */
export const replaceBrowserDomainFiles = (files: Partial<Record<AppDbName, Uint8Array>>): Promise<void> =>
  inTurn(async () => {
    const names = APP_DB_NAMES.filter((name) => files[name]);
    for (const name of names) await databaseOf(name).letGo();
    names.forEach(countChange);
    const imageOf = (bytes?: Uint8Array) =>
      bytes?.length ? { bytes: new Uint8Array(bytes), stamp: newStamp() } : null;
    await putImages(
      names.map((name) => [APP_DB_FILE[name], imageOf(files[name])]),
      'domains',
    );
    for (const name of names) await databaseOf(name).forgetChanges();
  });

export const browserDomainSqlite: DomainSqlite = {
  // Nobody else writes to it: one page has the databases.
  version: (name) => String(changes.get(name) ?? 0),
  ensure: (name) => inTurn(async () => void (await opened(name))),
  query: <Row extends object>(name: AppDbName, sql: string, values?: readonly SqlParam[]) =>
    withBrowserDomainDb(name, 'readonly', (db) => db.all<Row>(sql, values)),
  run: (name, sql, values) => withBrowserDomainDb(name, 'readwrite', (db) => void db.run(sql, values)),
  runAll: (name, writes) =>
    withBrowserDomainDb(name, 'readwrite', (db) =>
      db.transaction(() => {
        for (const { sql, values } of writes) db.run(sql, values);
      }),
    ),
  exec: (name, script) => withBrowserDomainDb(name, 'readwrite', (db) => db.script(script)),
  exportBytes: (name) => withBrowserDomainDb(name, 'readonly', (db) => db.export()),
  replaceRows: (name, rows) =>
    withBrowserDomainDb(name, 'readwrite', (db) => {
      if (name === APP_DB.sermons) ensureSermonSyncTables(db);
      replaceAllTableRows(db, rows);
    }),
  // A replaced database is closed, and its next opening runs the schema.
  forgetOpened() {},
  close: () =>
    inTurn(async () => {
      for (const name of APP_DB_NAMES) await databaseOf(name).close();
      // What is opened next may be another file.
      APP_DB_NAMES.forEach(countChange);
    }),
};
