import { randomUuid } from '../../api';
import * as storage from '../../storage';

type Entry = storage.ResearchSearchHistoryEntry;
type Filter = storage.ResearchSearchHistoryFilter;

/** Where the searches of one channel are kept. An id that a table doesn't have changes nothing in it. */
export interface HistoryTable {
  query(filter: Filter): Promise<Entry[]>;
  upsert(row: storage.ResearchSearchHistoryInput): Promise<Entry>;
  update(id: string, query: string): Promise<Entry | null>;
  softDelete(id: string): Promise<unknown>;
  restore(id: string): Promise<unknown>;
  delete(id: string): Promise<unknown>;
  clear(scope: storage.TrashScope): Promise<unknown>;
}
export type HistoryTables = Readonly<Record<Entry['channel'], HistoryTable>>;

export const MOST_ENTRIES = 200;
export const SHOWN_ENTRIES = 80;

export const researchHistorySectionOf = ({ source, refTab }: Entry): string =>
  source === 'hub' ? 'hub' : refTab || 'bible';
export const effectiveTime = ({ updatedAt, createdAt }: Entry): number => updatedAt ?? createdAt;

export function filterResearchHistoryInMemory(entries: readonly Entry[], filter: Filter): Entry[] {
  const { channel = 'all', section = 'all', scope = 'active', search = '', limit = SHOWN_ENTRIES } = filter;
  return entries
    .filter(
      (entry) =>
        (channel === 'all' || entry.channel === channel) &&
        (section === 'all' || researchHistorySectionOf(entry) === section),
    )
    .filter(({ deletedAt }) => (deletedAt !== null) === (scope === 'trash'))
    .filter(({ query }) => query.toLowerCase().includes(search.trim().toLowerCase()))
    .sort((a, b) => effectiveTime(b) - effectiveTime(a))
    .slice(0, Math.min(Math.max(limit, 1), MOST_ENTRIES));
}

const researchHistoryDedupeKey = ({ source, query, researchMode, refTab, resourceCode }: Entry) =>
  JSON.stringify([source, query.toLowerCase(), researchMode, refTab, resourceCode ?? '']);

export const entryOfRow = (row: storage.ResearchSearchHistoryInput): Entry => ({
  id: randomUuid(),
  channel: row.channel === 'ai' ? 'ai' : 'local',
  source: row.source === 'ref_library' ? 'ref_library' : 'hub',
  query: row.query,
  researchMode: row.research_mode ?? undefined,
  refTab: row.ref_tab ?? undefined,
  resourceCode: row.resource_code ?? undefined,
  resultCount: row.result_count ?? undefined,
  createdAt: Date.now(),
  updatedAt: Date.now(),
  deletedAt: null,
});

/** Serves until the app closes, where the databases can't be opened. */
export function memoryTable(): HistoryTable {
  let entries: Entry[] = [];
  async function change(id: string, fields: Partial<Entry>) {
    entries = entries.map((entry) => (entry.id === id ? { ...entry, ...fields, updatedAt: Date.now() } : entry));
    return entries.find((entry) => entry.id === id) ?? null;
  }
  async function drop(isGone: (entry: Entry) => boolean) {
    entries = entries.filter((entry) => !isGone(entry));
  }
  return {
    query: async (filter) => filterResearchHistoryInMemory(entries, filter),
    async upsert(row) {
      const entry = entryOfRow(row);
      await drop((other) => !other.deletedAt && researchHistoryDedupeKey(other) === researchHistoryDedupeKey(entry));
      entries = [entry, ...entries].slice(0, MOST_ENTRIES);
      return entry;
    },
    update: (id, query) => change(id, { query }),
    softDelete: (id) => change(id, { deletedAt: Date.now() }),
    restore: (id) => change(id, { deletedAt: null }),
    delete: (id) => drop((entry) => entry.id === id),
    clear: (scope) => drop(({ deletedAt }) => scope === 'all' || (deletedAt !== null) === (scope === 'trash')),
  };
}

/** The IPC host keeps the table itself, if its program knows the operation. */
const bridged =
  <Args extends unknown[], Answer>(operation: string, inPage: (...args: Args) => Promise<Answer>) =>
  (...args: Args): Promise<Answer> => {
    const host = storage.hostDatabase('sqlite');
    const name = `${operation}LocalResearchSearchHistory`;
    return host?.[name] ? storage.callHost(host, name, args) : inPage(...args);
  };

export async function ensureResearchHistoryDatabases(): Promise<HistoryTables> {
  await storage.ensureSqliteStorageReady();
  await storage.ensureLocalResearchHistorySchema();
  return {
    local: {
      query: bridged('query', storage.browserQueryLocalResearchSearchHistory),
      upsert: bridged('upsert', storage.browserUpsertLocalResearchSearchHistory),
      update: bridged('update', storage.browserUpdateLocalResearchSearchHistory),
      softDelete: bridged('softDelete', storage.browserSoftDeleteLocalResearchSearchHistory),
      restore: bridged('restore', storage.browserRestoreLocalResearchSearchHistory),
      delete: bridged('delete', storage.browserDeleteLocalResearchSearchHistory),
      clear: bridged('clear', storage.browserClearLocalResearchSearchHistory),
    },
    ai: {
      query: storage.sqliteQueryResearchSearchHistory,
      upsert: storage.sqliteUpsertResearchSearchHistory,
      update: storage.sqliteUpdateResearchSearchHistory,
      softDelete: storage.sqliteSoftDeleteResearchSearchHistory,
      restore: storage.sqliteRestoreResearchSearchHistory,
      delete: storage.sqliteDeleteResearchSearchHistory,
      clear: storage.sqliteClearResearchSearchHistory,
    },
  };
}
