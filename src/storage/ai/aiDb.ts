import { AI_DB_SCHEMA_SQL, RESEARCH_TABLES_V2 } from '../book/bookSchema';
import { searchHistory } from '../book/searchHistory';
import { pageDatabase } from '../images/pageDatabase';
import type { TrashScope } from '../records/trashScope';
import { callHost, hostDatabase } from '../sqlite/hostDatabase';
import { createWithPauses } from '../sqlite/longTransaction';
import {
  clearResearchItems,
  deleteResearchItemPermanently,
  getResearchItems,
  importResearchItems,
  type ResearchItem,
  type ResearchItemInput,
  removeDuplicateResearchItems,
  saveResearchItem,
  setResearchItemDeleted,
} from './researchItems';

export const BROWSER_AI_SQLITE_PATH_LABEL = 'IndexedDB: ai.db';

/** What the user obtained from AI and study work, where no desktop host keeps it. */
export const aiDb = pageDatabase({
  key: 'ai.db',
  name: 'Browser AI SQLite',
  imageDelayMs: () => 400,
  prepare: (db) => createWithPauses(db, AI_DB_SCHEMA_SQL, RESEARCH_TABLES_V2),
});

export async function ensureAiSqliteReady(): Promise<void> {
  const host = hostDatabase('aiDb');
  if (host) await callHost(host, 'ensureReady');
  else await aiDb.open();
}

/** An operation on `ai.db`, wherever it is kept. */
function served<Args extends unknown[], Answer>(
  operation: string,
  inPage: (...args: Args) => Answer | Promise<Answer>,
): (...args: Args) => Promise<Answer> {
  return async (...args) => {
    await ensureAiSqliteReady();
    const host = hostDatabase('aiDb');
    return host ? callHost<Answer>(host, operation, args) : inPage(...args);
  };
}

export const resetAiDatabase = served('factoryReset', async () => {
  await aiDb.change((db) =>
    db.script('DELETE FROM research_items; DELETE FROM local_research_search_history; DELETE FROM app_meta'),
  );
  await aiDb.flush();
});

/** @public */
export const sqliteSaveResearchItem = served('saveResearchItem', (item: ResearchItemInput) =>
  saveResearchItem(aiDb, item),
);
/** @public */
export const sqliteGetAllResearchItems = served('getAllResearchItems', (scope?: TrashScope): ResearchItem[] =>
  getResearchItems(aiDb, scope),
);
export const sqliteGetResearchItemsByType = served('getResearchItemsByType', (type: string, scope?: TrashScope) =>
  getResearchItems(aiDb, scope, type),
);
/** @public */
export const sqliteDeleteResearchItem = served('deleteResearchItem', (id: number) =>
  setResearchItemDeleted(aiDb, id, Date.now()),
);
/** @public */
export const sqliteRestoreResearchItem = served('restoreResearchItem', (id: number) =>
  setResearchItemDeleted(aiDb, id, null),
);
/** @public */
export const sqliteDeleteResearchItemPermanently = served('deleteResearchItemPermanently', (id: number) =>
  deleteResearchItemPermanently(aiDb, id),
);
/** @public */
export const sqliteClearResearchItems = served('clearResearchItems', (scope?: TrashScope) =>
  clearResearchItems(aiDb, scope),
);
/** @public */
export const sqliteRemoveDuplicateResearchItems = served('removeDuplicateResearchItems', () =>
  removeDuplicateResearchItems(aiDb),
);
const importItems = served('importResearchItems', (items: readonly ResearchItemInput[]) =>
  importResearchItems(aiDb, items),
);
/** Gives how many items were added, as far as the keeper of the database tells. @public */
export async function sqliteImportResearchItems(items: readonly ResearchItemInput[]): Promise<number> {
  const added: unknown = await importItems(items);
  return typeof added === 'number' ? added : items.length;
}

const history = searchHistory(aiDb, { ofAi: true });
export const sqliteQueryResearchSearchHistory = served('queryResearchSearchHistory', history.query);
export const sqliteUpsertResearchSearchHistory = served('upsertResearchSearchHistory', history.upsert);
export const sqliteSoftDeleteResearchSearchHistory = served('softDeleteResearchSearchHistory', history.softDelete);
export const sqliteRestoreResearchSearchHistory = served('restoreResearchSearchHistory', history.restore);
export const sqliteUpdateResearchSearchHistory = served('updateResearchSearchHistory', history.update);
export const sqliteDeleteResearchSearchHistory = served('deleteResearchSearchHistory', history.delete);
export const sqliteClearResearchSearchHistory = served('clearResearchSearchHistory', history.clear);
