import type { DBSchema } from 'idb';
import { recordDb } from '../../platform';
import { getWithCopy, putChangedWithCopy } from '../images/imageCopy';
import { notifySyncEntryChanged } from '../images/localChanges';
import { type FailureText, recordTransaction, withReason } from '../records/recordTransaction';
import { getSqlJsModule } from '../sqlite/inPageSqlite';
import { openSqlite, type SqliteDatabase } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import { replaceAllTableRows } from '../sqlite/tableRows';
import { APP_DB, APP_DB_FILE, type AppDbName, domainDbSchemaSql } from './domainSchemas';
import { type DomainSqlite, openedOnce } from './domainSqlite';
import { ensureSermonSyncTables } from './sermonSyncTables';

interface Files extends DBSchema {
  files: { key: string; value: unknown };
}

const connect = recordDb<Files>({
  name: 'halvenmoor_domain_sqlite_v1',
  holds: 'work',
  version: 1,
  upgrade: (db) => db.createObjectStore('files'),
});

const OPEN_FAILED: FailureText = [
  '도메인 SQLite 저장소를 열 수 없습니다.',
  'Could not open the domain SQLite storage.',
];
const SAVE_CANCELLED: FailureText = [
  '도메인 SQLite 저장 작업이 취소되었습니다.',
  'The domain SQLite save was cancelled.',
];

/** The browser's store of all four files, for whoever moves them as a whole. */
export const openDomainFiles = () =>
  connect().catch((error) => {
    throw withReason(error, OPEN_FAILED);
  });

/**
 * Runs work on a database in one transaction of the browser's store, so that no other window changes it meanwhile.
 * The work must not wait for anything. In "readwrite" the file is stored when it changed, unless `shouldCommit` says no
 * to the result; when the work fails, nothing is stored.
 */
export async function withBrowserDomainDb<T>(
  name: AppDbName,
  mode: 'readonly' | 'readwrite',
  work: (db: SqliteDatabase) => T,
  shouldCommit: (result: T) => boolean = () => true,
): Promise<T> {
  // Loaded before: a transaction ends while one waits for anything but its own requests.
  await getSqlJsModule();
  const transaction = (await openDomainFiles()).transaction('files', mode, { durability: 'strict' });
  const { store } = transaction;
  const { result, isStored } = await recordTransaction(transaction, async () => {
    const stored = await getWithCopy(store, APP_DB_FILE[name]);
    const db = await openSqlite(stored.image);
    db.file.borrowed = false; // Read for this moment alone: no copy is needed before a change.
    try {
      const result = work(db);
      const isStored = Boolean(store.put) && db.file.changed.size > 0 && shouldCommit(result);
      if (isStored) await putChangedWithCopy(store, APP_DB_FILE[name], db.export(), stored, db.file.changed);
      return { result, isStored };
    } finally {
      db.close();
    }
  }).catch((error) => {
    throw withReason(error, SAVE_CANCELLED);
  });
  if (isStored) notifySyncEntryChanged('domain-db', name);
  return result;
}

const opened = openedOnce(async (name) => {
  await withBrowserDomainDb(name, 'readwrite', (db) => db.script(domainDbSchemaSql(name)));
});

export const browserDomainSqlite: DomainSqlite = {
  ensure: opened.ensure,
  async query<Row extends object>(name: AppDbName, sql: string, values?: readonly SqlParam[]) {
    await opened.ensure(name);
    return withBrowserDomainDb(name, 'readonly', (db) => db.all<Row>(sql, values));
  },
  async run(name, sql, values) {
    await opened.ensure(name);
    await withBrowserDomainDb(name, 'readwrite', (db) => db.run(sql, values));
  },
  async exec(name, script) {
    await opened.ensure(name);
    await withBrowserDomainDb(name, 'readwrite', (db) => db.script(script));
  },
  async exportBytes(name) {
    await opened.ensure(name);
    return withBrowserDomainDb(name, 'readonly', (db) => db.export());
  },
  async replaceRows(name, rows) {
    await opened.ensure(name);
    await withBrowserDomainDb(name, 'readwrite', (db) => {
      if (name === APP_DB.sermons) ensureSermonSyncTables(db);
      replaceAllTableRows(db, rows);
    });
  },
  forgetOpened: opened.forgetAll,
  close: async () => opened.forgetAll(),
};
