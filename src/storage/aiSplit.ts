/*
 * Moves research items and AI searches from `bookDb` to `aiDb`, or lets the host do it under
 * Electron. Each database has its own flag under the same key; the one in `bookDb` is written
 * last, so an interrupted run does not count as finished.
 */
import { getElectronAPI, isElectronApp } from '../platform';
import { aiDb } from './aiDb';
import { bookDb } from './browserSqliteStore';
import { callHost } from './hostDatabase';
import { addMissingResearchItems, type ResearchItemRow } from './researchItems';
import type { ResearchSearchHistoryRow } from './searchHistory';
import type { SqliteDatabase } from './sqliteDatabase';

const MOVED = "SELECT value FROM app_meta WHERE key = 'ai_offline_db_split_v1' AND value = '1'";
const markMoved = (db: SqliteDatabase) =>
  db.run("INSERT OR REPLACE INTO app_meta (key, value) VALUES ('ai_offline_db_split_v1', '1')");

/**
 * Moves the research items and AI searches of older releases from `book.db` to `ai.db`, once. They leave the one only
 * when they are stored in the other; a move that was cut off starts again and adds what is missing.
 */
export async function runAiOfflineSplitMigration(): Promise<void> {
  // A host without `runSplitMigration` is passed over silently.
  if (!isElectronApp()) return splitAiDataIntoAiDb();
  const host = getElectronAPI()?.aiDb;
  if (host?.runSplitMigration) await callHost(host, 'runSplitMigration');
}

async function splitAiDataIntoAiDb(): Promise<void> {
  await bookDb.open();
  if (bookDb.get(MOVED)) return;
  await aiDb.open();
  // The flag is written in the same `change` as the copied rows, so where it is set they need no
  // second copying.
  const isNew = !aiDb.get(MOVED);
  if (isNew) {
    const items = bookDb.all<ResearchItemRow>('SELECT * FROM research_items');
    const searches = bookDb.all<ResearchSearchHistoryRow>(
      "SELECT * FROM local_research_search_history WHERE channel = 'ai'",
    );
    await aiDb.change((db) => {
      addMissingResearchItems(db, items);
      // An id that is there already is skipped, so copying can be repeated. The values must keep
      // the order of the columns; the channel is fixed in the statement.
      for (const { id, source, query, research_mode, ref_tab, resource_code, result_count, ...times } of searches)
        db.run(
          `INSERT OR IGNORE INTO local_research_search_history
             (id, channel, source, query, research_mode, ref_tab, resource_code, result_count, created_at, deleted_at,
              updated_at) VALUES (?, 'ai', ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
          [
            ...[id, source, query, research_mode, ref_tab, resource_code, result_count],
            ...[times.created_at, times.deleted_at, times.updated_at],
          ],
        );
      markMoved(db);
    });
  }
  // The copy has to be stored before `bookDb` changes: if this rejects, the old rows are still
  // there.
  await aiDb.flush();
  await bookDb.change((db) => {
    if (isNew) db.script("DELETE FROM research_items; DELETE FROM local_research_search_history WHERE channel = 'ai'");
    markMoved(db);
  });
}
