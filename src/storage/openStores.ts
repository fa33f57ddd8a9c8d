import { aiDb } from './aiDb';
import { bookDb } from './browserSqliteStore';
import { storeOpenModules } from './openModules';

/** Stores everything that this page holds in memory; fails when something can't be stored. */
export async function flushBrowserSqlite(): Promise<void> {
  await bookDb.flush();
  await aiDb.flush();
  await storeOpenModules();
}

/** Stores and closes the main databases; they open again when they are needed. */
export async function closeBrowserSqlite(): Promise<void> {
  await bookDb.close();
  await aiDb.close();
}
