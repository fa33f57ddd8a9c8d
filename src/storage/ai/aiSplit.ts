import { getElectronAPI, isElectronApp } from '../../platform';
import { bookDb } from '../book/browserSqliteStore';
import type { ResearchSearchHistoryRow } from '../book/searchHistory';
import { callHost } from '../sqlite/hostDatabase';
import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import { aiDb } from './aiDb';
import { addMissingResearchItems, hasResearchItem, type ResearchItemRow } from './researchItems';

const MOVED = "SELECT value FROM app_meta WHERE key = 'ai_offline_db_split_v1' AND value = '1'";
const markMoved = (db: SqliteDatabase) =>
  db.run("INSERT OR REPLACE INTO app_meta (key, value) VALUES ('ai_offline_db_split_v1', '1')");

/**
 * Moves the research items and AI searches of older releases from `book.db` to `ai.db`, once. They leave the one only
 * when they are stored in the other; a move that was cut off starts again and adds what is missing.
 */
export async function runAiOfflineSplitMigration(): Promise<void> {
  if (!isElectronApp()) return splitAiDataIntoAiDb();
  const host = getElectronAPI()?.aiDb;
  if (host?.runSplitMigration) await callHost(host, 'runSplitMigration');
}

async function splitAiDataIntoAiDb(): Promise<void> {
  await bookDb.open();
  if (bookDb.get(MOVED)) return;
  await aiDb.open();
  const items = bookDb.all<ResearchItemRow & { id: number }>('SELECT * FROM research_items');
  const searches = bookDb.all<ResearchSearchHistoryRow>(
    "SELECT * FROM local_research_search_history WHERE channel = 'ai'",
  );
  if (!aiDb.get(MOVED))
    await aiDb.change((db) => {
      addMissingResearchItems(db, items);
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
  await aiDb.flush();
  await bookDb.change((db) => {
    // Row by row: an earlier start may have been cut off here, and what only this database has stays.
    for (const item of items)
      if (hasResearchItem(aiDb, item)) db.run('DELETE FROM research_items WHERE id = ?', [item.id]);
    for (const { id } of searches)
      if (aiDb.get('SELECT 1 FROM local_research_search_history WHERE id = ?', [id]))
        db.run('DELETE FROM local_research_search_history WHERE id = ?', [id]);
    markMoved(db);
  });
}
