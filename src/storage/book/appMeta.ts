import { served } from '../sqlite/hostSqlite';
import {
  browserExecMigration,
  browserGetAppMeta,
  browserListAppMetaKeys,
  browserRemoveAppMeta,
  browserSetAppMeta,
} from './browserSqliteStore';

// Small records by key in `book.db`, among them the flags of the steps that older data went through.

export const sqliteGetAppMeta = served('getAppMeta', browserGetAppMeta);
export const sqliteSetAppMeta = served('setAppMeta', browserSetAppMeta);
export const sqliteRemoveAppMeta = served('removeAppMeta', browserRemoveAppMeta);
export const sqliteListAppMetaKeys = served('listAppMetaKeys', browserListAppMetaKeys);

/** Runs a script of our own that changes the tables. */
export const sqliteExecMigration = served('execMigration', browserExecMigration);

/** Runs statements that fail harmlessly where their column or table is there already. */
export async function migrateEachAlone(statements: readonly string[]): Promise<void> {
  for (const sql of statements) await sqliteExecMigration(`${sql};`).catch(() => {});
}

/** Runs a step unless its flag says that it ran; the flag is set only when the step succeeds. */
export async function migrateOnce(flag: string, step: () => Promise<unknown>): Promise<void> {
  if ((await sqliteGetAppMeta(flag)) === '1') return;
  await step();
  await sqliteSetAppMeta(flag, '1');
}
