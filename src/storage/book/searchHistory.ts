/*
 * Keeps the list of past searches in a table and gives the same set of operations for two
 * databases, told apart by `ofAi`. Input becomes a full row, which replaces an active row with the
 * same key and, for local searches, pushes out the oldest beyond a fixed number. Reading turns
 * filters into SQL conditions and rows into entries. Deleting softly only sets a time, so that
 * trashed rows can be restored, and they neither count towards that number nor are replaced by a
 * new search.
 */
import type { PageDatabase } from '../images/pageDatabase';
import { inScope, type TrashScope } from '../records/trashScope';
import type { SqlParam } from '../sqlite/sqliteValues';
import { bookDb } from './browserSqliteStore';

/** One search of the research hub: in installed modules ("local") or through AI. */
export interface ResearchSearchHistoryEntry {
  id: string;
  channel: 'local' | 'ai';
  source: 'hub' | 'ref_library';
  query: string;
  researchMode?: string;
  refTab?: string;
  resourceCode?: string;
  resultCount?: number;
  createdAt: number;
  /**
   * Null while the search is in the list, otherwise the time at which it went to the trash.
   */
  deletedAt: number | null;
  updatedAt: number | null;
}

export interface ResearchSearchHistoryInput {
  id?: string;
  channel?: string;
  source: string;
  query: string;
  /**
   * Null and a missing value are stored alike, as null.
   */
  research_mode?: string | null;
  ref_tab?: string | null;
  resource_code?: string | null;
  result_count?: number | null;
  created_at?: number;
}

export interface ResearchSearchHistoryFilter {
  channel?: 'local' | 'ai' | 'all';
  /** "hub", or a tab of the reference library. */
  section?: string;
  scope?: 'active' | 'trash';
  search?: string;
  limit?: number;
}

/** A search as its table holds it. */
export interface ResearchSearchHistoryRow {
  id: string;
  channel: string;
  source: string;
  query: string;
  research_mode: string | null;
  ref_tab: string | null;
  resource_code: string | null;
  result_count: number | null;
  created_at: number;
  deleted_at: number | null;
  updated_at: number | null;
}

const TABLE = 'local_research_search_history';
const SHOWN = 80;
/**
 * The cap on what one query may ask for. It is above SHOWN because AI searches and the trash are
 * not trimmed to that number.
 */
const MOST_SHOWN = 200;

/**
 * Null columns are left out of the entry instead of being passed on as null, while a result count
 * of 0 stays. A channel other than 'ai' reads as 'local', and a source other than 'ref_library' as
 * 'hub'.
 */
const toResearchSearchHistoryEntry = (row: ResearchSearchHistoryRow): ResearchSearchHistoryEntry => ({
  id: row.id,
  channel: row.channel === 'ai' ? 'ai' : 'local',
  source: row.source === 'ref_library' ? 'ref_library' : 'hub',
  query: row.query,
  ...(row.research_mode !== null && { researchMode: row.research_mode }),
  ...(row.ref_tab !== null && { refTab: row.ref_tab }),
  ...(row.resource_code !== null && { resourceCode: row.resource_code }),
  ...(row.result_count !== null && { resultCount: row.result_count }),
  createdAt: row.created_at,
  deletedAt: row.deleted_at,
  updatedAt: row.updated_at,
});

/**
 * Gives the trimmed text, or throws for blank text before any SQL has run, both when a search is
 * added and when it is changed.
 */
function filledQuery(query: string): string {
  const text = query.trim();
  if (!text) throw new Error('EMPTY_QUERY');
  return text;
}

/** `ofAi`: searches through AI, all of which are kept. Of the others only the latest are, whatever their capitals. */
export function searchHistory(database: PageDatabase, { ofAi }: { ofAi: boolean }) {
  // Two rows are the same search when these texts are equal. JSON keeps the parts apart, so that
  // no text can run over into the next one, and null counts the same as empty. Local 'Grace' and '
  // grace ' give one key; through AI, 'Grace' and 'grace' give two.
  const sameSearchKey = (row: Omit<ResearchSearchHistoryRow, 'id'>) =>
    JSON.stringify([
      row.channel,
      row.source,
      ofAi ? row.query : row.query.trim().toLowerCase(),
      row.research_mode ?? '',
      row.ref_tab ?? '',
      row.resource_code ?? '',
    ]);

  const entryById = (id: string) => {
    const row = database.get<ResearchSearchHistoryRow>(`SELECT * FROM ${TABLE} WHERE id = ?`, [id]);
    return row && toResearchSearchHistoryEntry(row);
  };
  // Setting `updated_at` as well moves the search to the top of the list it enters. A restored
  // search therefore counts as recent when the next upsert trims the list.
  const setDeleted = async (id: string, deletedAt: number | null) => {
    await database.run(`UPDATE ${TABLE} SET deleted_at = ?, updated_at = ? WHERE id = ?`, [deletedAt, Date.now(), id]);
  };

  return {
    /** Puts a search on top; the same search made earlier goes. */
    async upsert(input: ResearchSearchHistoryInput): Promise<ResearchSearchHistoryEntry> {
      const now = Date.now();
      // The property names are the column names of the insert below, so a property without a
      // column would break it.
      const row: ResearchSearchHistoryRow = {
        id: input.id || crypto.randomUUID(),
        channel: ofAi || input.channel === 'ai' ? 'ai' : 'local',
        source: input.source,
        query: filledQuery(input.query),
        research_mode: input.research_mode ?? null,
        ref_tab: input.ref_tab ?? null,
        resource_code: input.resource_code ?? null,
        result_count: input.result_count ?? null,
        created_at: input.created_at ?? now,
        deleted_at: null,
        updated_at: now,
      };
      // Removing the earlier search, adding the new one and trimming belong to one change.
      // Trimming comes last so that it counts the new row.
      await database.change((db) => {
        const active = db.all<ResearchSearchHistoryRow>(`SELECT * FROM ${TABLE} WHERE deleted_at IS NULL`);
        for (const earlier of active)
          if (sameSearchKey(earlier) === sameSearchKey(row)) db.run(`DELETE FROM ${TABLE} WHERE id = ?`, [earlier.id]);
        // Arrays in a template string are joined with commas, which gives the column list and its
        // placeholders. Keys and values of one object come in the same order.
        const columns = Object.keys(row);
        db.run(`INSERT INTO ${TABLE} (${columns}) VALUES (${columns.map(() => '?')})`, Object.values(row));
        // SQLite takes OFFSET only after LIMIT, and -1 means no limit, so this selects everything
        // after the first 80. With 81 active rows, the one touched longest ago goes.
        if (!ofAi)
          db.run(
            `DELETE FROM ${TABLE} WHERE id IN (
               SELECT id FROM ${TABLE} WHERE deleted_at IS NULL
               ORDER BY COALESCE(updated_at, created_at) DESC, rowid DESC LIMIT -1 OFFSET ?)`,
            [SHOWN],
          );
      });
      return toResearchSearchHistoryEntry(row);
    },

    /** Last touched first. */
    async query(filter: ResearchSearchHistoryFilter = {}): Promise<ResearchSearchHistoryEntry[]> {
      const { channel = 'all', section = 'all', scope = 'active', search = '', limit = SHOWN } = filter;
      const conditions = [inScope(scope === 'trash' ? 'trash' : 'active')];
      const params: SqlParam[] = [];
      // Adds a condition together with its values, which keeps the values in the order of their
      // placeholders. The limit is appended last.
      const where = (condition: string, ...values: SqlParam[]) => {
        conditions.push(condition);
        params.push(...values);
      };
      // With `ofAi` each row is written with the channel 'ai', so the filter would have nothing to
      // choose between.
      if (!ofAi && channel !== 'all') where('channel = ?', channel);
      // An empty section means the same as 'all'; a name other than 'hub' is taken as a tab.
      if (section === 'hub') where("source = 'hub'");
      else if (section && section !== 'all') where("source = 'ref_library' AND ref_tab = ?", section);
      // INSTR looks for the plain text, so % and _ have no special meaning as they would with
      // LIKE.
      if (search.trim()) where('INSTR(LOWER(query), ?) > 0', search.trim().toLowerCase());
      return database
        .all<ResearchSearchHistoryRow>(
          `SELECT * FROM ${TABLE} WHERE ${conditions.join(' AND ')}
           ORDER BY COALESCE(updated_at, created_at) DESC, rowid DESC LIMIT ?`,
          [...params, Math.min(Math.max(limit, 1), MOST_SHOWN)],
        )
        .map(toResearchSearchHistoryEntry);
    },

    softDelete: (id: string) => setDeleted(id, Date.now()),
    restore: (id: string) => setDeleted(id, null),

    /** Null when there is no such search. */
    async update(id: string, query: string): Promise<ResearchSearchHistoryEntry | null> {
      const sql = `UPDATE ${TABLE} SET query = ?, updated_at = ? WHERE id = ?`;
      // An id without a row changes nothing here, and reading it back then gives null.
      await database.run(sql, [filledQuery(query), Date.now(), id]);
      return entryById(id);
    },
    async delete(id: string): Promise<void> {
      await database.run(`DELETE FROM ${TABLE} WHERE id = ?`, [id]);
    },
    // Without an argument the scope is 'all', whereas query starts from the active rows.
    async clear(scope: TrashScope = 'all'): Promise<void> {
      await database.run(`DELETE FROM ${TABLE} WHERE ${inScope(scope)}`);
    },
  };
}

/** Searches in installed modules, in `book.db`. */
export const {
  upsert: browserUpsertLocalResearchSearchHistory,
  query: browserQueryLocalResearchSearchHistory,
  softDelete: browserSoftDeleteLocalResearchSearchHistory,
  restore: browserRestoreLocalResearchSearchHistory,
  update: browserUpdateLocalResearchSearchHistory,
  delete: browserDeleteLocalResearchSearchHistory,
  clear: browserClearLocalResearchSearchHistory,
} = searchHistory(bookDb, { ofAi: false });
