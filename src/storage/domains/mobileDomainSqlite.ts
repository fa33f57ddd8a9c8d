import { isPhoneShellApp } from '../../platform';
import type { SqlRow } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import { browserDomainSqlite } from './browserDomainSqlite';
import { APP_DB_NAMES, type AppDbName } from './domainSchemas';
import type { DomainSqlite } from './domainSqlite';
import { phoneDomainSqlite } from './phoneDomainSqlite';

/** The databases of what the user writes, as this runtime keeps them. */
export const domainSqlite = (): DomainSqlite => (isPhoneShellApp() ? phoneDomainSqlite : browserDomainSqlite);

/** Opens a database and creates what its schema lacks, once while the app runs. */
export const ensureAppDb = (name: AppDbName): Promise<void> => domainSqlite().ensure(name);

export async function ensureMobileDomainDatabases(): Promise<void> {
  for (const name of APP_DB_NAMES) await ensureAppDb(name);
}

/** The rows of one query. The row type is the caller's knowledge of its own columns. */
export const dbQuery = <Row extends object = SqlRow>(
  name: AppDbName,
  sql: string,
  values: readonly SqlParam[] = [],
): Promise<Row[]> => domainSqlite().query<Row>(name, sql, values);

/** The same as long as nobody has changed the database; undefined where that isn't known. */
export const appDbVersion = (name: AppDbName): string | undefined => domainSqlite().version(name);

/** Runs one statement; resolves when the change is stored. */
export const dbRun = (name: AppDbName, sql: string, values: readonly SqlParam[] = []): Promise<void> =>
  domainSqlite().run(name, sql, values);

/** Runs several statements without values; resolves when their changes are stored. @public */
export const dbExec = (name: AppDbName, script: string): Promise<void> => domainSqlite().exec(name, script);

/** @public */
export const exportAppDbBytes = (name: AppDbName): Promise<Uint8Array> => domainSqlite().exportBytes(name);

/** Stores and closes what is open; the next use opens it again. */
export const closeMobileDomainDatabases = (): Promise<void> => domainSqlite().close();
