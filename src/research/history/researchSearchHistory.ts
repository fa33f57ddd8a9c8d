import { announce, isPlainObject, onAppEvent, storedValue, trimmedTextOf } from '../../platform';
import type { ResearchSearchHistoryEntry as Entry, ResearchSearchHistoryFilter, TrashScope } from '../../storage';
import {
  ensureResearchHistoryDatabases,
  entryOfRow,
  filterResearchHistoryInMemory,
  type HistoryTable,
  type HistoryTables,
  MOST_ENTRIES,
  memoryTable,
} from './historyTables';

export const RESEARCH_SEARCH_HISTORY_CHANGED = 'kv:research-search-history-changed';
export const RESEARCH_HISTORY_RERUN_EVENT = 'kv:research-history-rerun';

export type ResearchHistoryChannel = Entry['channel'] | 'all';
export type ResearchHistoryInput = Pick<Entry, 'source' | 'query'> &
  Partial<Pick<Entry, 'channel' | 'researchMode' | 'refTab' | 'resourceCode' | 'resultCount'>>;

const warn = (what: string, error: unknown) => console.warn(`[researchSearchHistory] ${what}:`, error);

function filledQuery(query: string): string {
  if (!query.trim()) throw new Error('EMPTY_QUERY');
  return query.trim();
}

const rowOf = ({
  channel = 'local',
  source,
  query,
  researchMode,
  refTab,
  resourceCode,
  resultCount,
}: ResearchHistoryInput) => ({
  channel,
  source,
  query: filledQuery(query),
  result_count: resultCount,
  ...(source === 'hub'
    ? { research_mode: researchMode || 'encyclopedia' }
    : { ref_tab: refTab, resource_code: resourceCode }),
});

const legacyList = storedValue({ key: 'kv_research_search_history', read: String, fallback: '[]' });
const legacyMoved = storedValue({ key: 'kv_research_history_localstorage_migrated', read: String, fallback: '' });

function normaliseLegacyHistoryEntry(item: Record<string, unknown>): ResearchHistoryInput | null {
  const input: ResearchHistoryInput = {
    channel: item.channel === 'ai' ? 'ai' : 'local',
    source: item.source === 'ref_library' ? 'ref_library' : 'hub',
    query: trimmedTextOf(item.query),
    researchMode: trimmedTextOf(item.researchMode),
    refTab: trimmedTextOf(item.refTab),
    resourceCode: trimmedTextOf(item.resourceCode) || undefined,
    resultCount: item.resultCount == null ? undefined : Number(item.resultCount),
  };
  return input.query && (input.source === 'hub' || input.refTab) ? input : null;
}

/** Earlier releases kept the history in the settings store. A move that breaks off doubles nothing at the next start. */
async function migrateLegacyResearchHistory(tables: HistoryTables): Promise<void> {
  if (legacyMoved.get() === '1') return;
  const list: unknown = JSON.parse(legacyList.get());
  const items = Array.isArray(list) ? list.filter(isPlainObject) : [];
  for (const item of items.sort((a, b) => (Number(a.createdAt) || 0) - (Number(b.createdAt) || 0))) {
    const input = normaliseLegacyHistoryEntry(item);
    if (input) await tables[input.channel ?? 'local'].upsert(rowOf(input));
  }
  legacyList.remove();
  legacyMoved.set('1');
}

/** The newest entries outside the trash, for those who can't wait. */
let cache: readonly Entry[] = [];
let starting: Promise<HistoryTables> | undefined;

async function queryTables(tables: HistoryTables, filter: ResearchSearchHistoryFilter): Promise<Entry[]> {
  const [local, ai] = await Promise.all([
    filter.channel === 'ai' ? [] : tables.local.query({ ...filter, channel: 'local' }),
    filter.channel === 'local' ? [] : tables.ai.query({ ...filter, channel: undefined }),
  ]);
  const entries = [...local, ...ai.map((entry): Entry => ({ ...entry, channel: 'ai' }))];
  return filterResearchHistoryInMemory(entries, filter).map((entry) =>
    entry.source === 'hub' ? { ...entry, researchMode: entry.researchMode ?? 'encyclopedia' } : entry,
  );
}

async function reloadCache(tables: HistoryTables): Promise<void> {
  try {
    cache = await queryTables(tables, { limit: MOST_ENTRIES });
  } catch (error) {
    warn('cache reload failed', error);
  }
}

async function start(): Promise<HistoryTables> {
  try {
    const tables = await ensureResearchHistoryDatabases();
    await migrateLegacyResearchHistory(tables).catch((error) => warn('legacy migration failed', error));
    await reloadCache(tables);
    return tables;
  } catch (error) {
    warn('SQLite unavailable; using memory cache', error);
    return { local: memoryTable(), ai: memoryTable() };
  }
}

function openTables(): Promise<HistoryTables> {
  starting ??= start();
  return starting;
}

/** Never fails. */
export const ensureResearchSearchHistoryReady = async (): Promise<void> => void (await openTables());

/** Also after a failure the lists show what the tables hold. */
async function change<Answer>(task: (tables: HistoryTables) => Promise<Answer>): Promise<Answer> {
  const tables = await openTables();
  try {
    return await task(tables);
  } finally {
    await reloadCache(tables);
    announce(RESEARCH_SEARCH_HISTORY_CHANGED);
  }
}

/** Only a table knows whether it has an id. */
const changeBoth = <Answer>(task: (table: HistoryTable) => Promise<Answer>) =>
  change(({ local, ai }) => Promise.all([task(local), task(ai)]));

/** Puts a search on top, in place of the same one made earlier. A table that refuses it doesn't fail the search. */
export async function addResearchSearchHistory(input: ResearchHistoryInput): Promise<Entry> {
  const row = rowOf(input);
  return change((tables) => tables[row.channel].upsert(row)).catch((error) => {
    warn('DB upsert failed; using memory cache', error);
    return entryOfRow(row);
  });
}

/** Null when no entry has the id. */
export async function updateResearchSearchHistory(id: string, text: string): Promise<Entry | null> {
  const query = filledQuery(text);
  const [local, ai] = await changeBoth((table) => table.update(id, query));
  return local ?? ai;
}

export const softDeleteResearchSearchHistory = async (id: string) =>
  void (await changeBoth((table) => table.softDelete(id)));
/** @public */
export const deleteResearchSearchHistory = softDeleteResearchSearchHistory;
export const restoreResearchSearchHistory = async (id: string) => void (await changeBoth((table) => table.restore(id)));
export const permanentDeleteResearchSearchHistory = async (id: string) =>
  void (await changeBoth((table) => table.delete(id)));

/** Active entries go to the trash. The trash is emptied for both channels, whichever is named. */
export async function clearResearchSearchHistory(
  channel: ResearchHistoryChannel = 'all',
  scope: TrashScope = 'active',
): Promise<void> {
  if (scope === 'trash' || (scope === 'all' && channel === 'all')) await changeBoth((table) => table.clear(scope));
  else
    await change(async (tables) => {
      const listed = () => queryTables(tables, { channel, limit: MOST_ENTRIES });
      for (let entries = await listed(); entries.length; entries = await listed())
        for (const entry of entries) await tables[entry.channel].softDelete(entry.id);
    });
}

/** The newest first. */
export async function queryResearchSearchHistory(filter: ResearchSearchHistoryFilter = {}): Promise<Entry[]> {
  return queryTables(await openTables(), filter).catch((error) => {
    warn('query failed; using cache', error);
    return filterResearchHistoryInMemory(cache, filter);
  });
}

export const listResearchSearchHistory = (channel: ResearchHistoryChannel = 'all'): Entry[] =>
  filterResearchHistoryInMemory(cache, { channel });

/** The listener is called once the history can be read, and after every change. */
export function subscribeResearchSearchHistory(listener: () => void): () => void {
  let isListening = true;
  void openTables().then(() => isListening && listener());
  const stop = onAppEvent(RESEARCH_SEARCH_HISTORY_CHANGED, () => listener());
  return () => {
    isListening = false;
    stop();
  };
}

export const dispatchResearchHistoryRerun = (entry: Entry): void => announce(RESEARCH_HISTORY_RERUN_EVENT, entry);

/** Forgets every search, also those of earlier releases. @public */
export async function resetResearchSearchHistory(): Promise<void> {
  legacyList.remove();
  starting = undefined;
  cache = [];
  await clearResearchSearchHistory('all', 'all').catch((error) => warn('reset failed', error));
  legacyMoved.remove();
  starting = undefined;
}
