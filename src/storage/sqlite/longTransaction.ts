import { yieldToPage } from '../../platform';
import type { SqliteDatabase } from './sqliteDatabase';

/** A transaction that may pause, for whoever has the database alone: others would write into it. */
export async function longTransaction<T>(db: SqliteDatabase, task: () => Promise<T>): Promise<T> {
  db.run('BEGIN');
  try {
    const result = await task();
    db.run('COMMIT');
    return result;
  } catch (error) {
    if (db.inTransaction) db.run('ROLLBACK');
    throw error;
  }
}

/**
 * Creates what is missing of a schema, in whose statements no semicolon stands. The engine's code is compiled as it is
 * first used, so at the start all of it at once would hold up the page for a fifth of a second.
 */
export async function createWithPauses(db: SqliteDatabase, schema: string, laterColumns: readonly string[]) {
  await longTransaction(db, async () => {
    for (const sql of schema.split(';')) {
      await yieldToPage();
      db.script(sql);
    }
  });
  for (const sql of laterColumns) {
    await yieldToPage();
    try {
      db.run(sql);
    } catch {
      // The column exists.
    }
  }
}
