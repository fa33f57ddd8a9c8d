import { aiDb } from '../ai/aiDb';
import { bookDb } from '../book/browserSqliteStore';
import { finishAll, storeOpenModules } from '../modules/openModules';

/** Stores everything that this page holds in memory; fails when something can't be stored. */
export const flushBrowserSqlite = (): Promise<void> => finishAll([bookDb.flush(), aiDb.flush(), storeOpenModules()]);

/** Stores and closes the main databases; they open again when they are needed. */
export async function closeBrowserSqlite(): Promise<void> {
  await bookDb.close();
  await aiDb.close();
}
