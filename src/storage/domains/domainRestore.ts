// What only a restore asks of the domain databases.
import { hasErrorCode, isPhoneShellApp } from '../../platform';
import { putImage } from '../images/imageRecords';
import { readBrowserDomainFiles, replaceBrowserDomainFiles, withBrowserDomainDb } from './browserDomainSqlite';
import { APP_DB_FILE, type AppDbName } from './domainSchemas';
import { dbQuery, dbRun, ensureAppDb } from './mobileDomainSqlite';
import type { SqlWrite } from './recordRevisions';

/** In one transaction. A phone runs them one by one. */
export async function dbRunAll(name: AppDbName, statements: readonly SqlWrite[]): Promise<void> {
  if (isPhoneShellApp()) for (const { sql, params } of statements) await dbRun(name, sql, params);
  else
    await withBrowserDomainDb(name, 'readwrite', (db) => {
      for (const { sql, params } of statements) db.run(sql, params);
    });
}

async function isSound(name: AppDbName): Promise<boolean> {
  try {
    return (await dbQuery(name, 'PRAGMA quick_check(1)'))[0]?.quick_check === 'ok';
  } catch (error) {
    if (hasErrorCode(error, 'SQLITE_CORRUPT', 'SQLITE_NOTADB')) return false;
    throw error;
  }
}

/** Nothing can be written into a damaged file. It is kept for an expert, and an empty database takes its place. */
export async function setDamagedDomainDbsAside(names: readonly AppDbName[]): Promise<void> {
  for (const name of isPhoneShellApp() ? [] : names) {
    if (await isSound(name)) continue;
    const bytes = new Uint8Array(new Map(await readBrowserDomainFiles()).get(name) ?? []);
    await putImage(`${APP_DB_FILE[name]} damaged ${new Date().toISOString()}`, { bytes, stamp: 0 }, 'domains');
    await replaceBrowserDomainFiles({ [name]: new Uint8Array() });
    await ensureAppDb(name);
  }
}
