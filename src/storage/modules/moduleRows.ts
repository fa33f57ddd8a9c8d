import { normalizeLookupKey } from '../../platform';
import { bookDb, browserGetAppMeta } from '../book/browserSqliteStore';
import type { SqlParam } from '../sqlite/sqliteValues';
import type { ModuleInstallState } from './moduleDb';

// Texts of installed modules as rows of `book.db`, by their registry row. Newer modules have databases of their own.

export interface ModuleVerseRow {
  resource_id: number;
  book: string;
  chapter: number;
  verse: number;
  text: string;
}
export interface BookDictionaryRow {
  resource_id: number;
  headword: string;
  normalized_headword?: string | null;
  body: string;
  scripture_refs_json?: string | null;
  strong_refs_json?: string | null;
}
export interface BookVerseHit {
  resource_code: string;
  book: string;
  chapter: number;
  verse: number;
  snippet: string;
  /** The engine's, the best first; only from the full-text search. */
  rank?: number;
}
export interface BookDictionaryHit {
  resource_code: string;
  headword: string;
  snippet: string;
  rank?: number;
}
const insertEach = async (sql: string, rows: readonly (readonly SqlParam[])[]) => {
  await bookDb.change((db) => {
    for (const row of rows) db.run(sql, row);
  });
};

export const browserInsertBibleVerse = (row: ModuleVerseRow) => browserInsertBibleVersesBatch([row]);
export const browserInsertBibleVersesBatch = (rows: readonly ModuleVerseRow[]) =>
  insertEach(
    `INSERT INTO bible_verses (resource_id, book, chapter, verse, text) VALUES (?, ?, ?, ?, ?)
     ON CONFLICT(resource_id, book, chapter, verse) DO UPDATE SET text = excluded.text`,
    rows.map((row) => [row.resource_id, row.book, row.chapter, row.verse, row.text]),
  );

const INSERT_ENTRY = `INSERT INTO dictionary_entries
  (resource_id, headword, normalized_headword, body, scripture_refs_json, strong_refs_json) VALUES (?, ?, ?, ?, ?, ?)`;
const entryValues = (entry: BookDictionaryRow): SqlParam[] => [
  entry.resource_id,
  entry.headword,
  entry.normalized_headword ?? normalizeLookupKey(entry.headword),
  entry.body,
  entry.scripture_refs_json,
  entry.strong_refs_json,
];

/** Gives the id of the new row. */
export const browserInsertDictionaryEntry = (entry: BookDictionaryRow): Promise<number> =>
  bookDb.change((db) => db.get<{ id: number }>(`${INSERT_ENTRY} RETURNING id`, entryValues(entry))?.id ?? 0);
export const browserInsertDictionaryEntriesBatch = (entries: readonly BookDictionaryRow[]) =>
  insertEach(INSERT_ENTRY, entries.map(entryValues));

export const browserInsertFtsBibleVersesBatch = (
  rows: readonly (Omit<ModuleVerseRow, 'resource_id'> & { resource_code: string })[],
) =>
  insertEach(
    'INSERT INTO fts_bible_verses (resource_code, book, chapter, verse, text) VALUES (?, ?, ?, ?, ?)',
    rows.map((row) => [row.resource_code, row.book, row.chapter, row.verse, row.text]),
  );
export const browserInsertFtsDictionaryBatch = (
  rows: readonly { resource_code: string; headword: string; body: string }[],
) =>
  insertEach(
    'INSERT INTO fts_dictionary (resource_code, headword, body) VALUES (?, ?, ?)',
    rows.map((row) => [row.resource_code, row.headword, row.body]),
  );

/** @public */
export async function browserUpsertModuleInstallState(state: ModuleInstallState): Promise<void> {
  await bookDb.run(
    `INSERT OR REPLACE INTO module_install_state
       (resource_code, installed_version, registry_version, indexed_at, fts_indexed) VALUES (?, ?, ?, ?, ?)`,
    [state.resource_code, state.installed_version, state.registry_version, state.indexed_at, state.fts_indexed],
  );
}
/** @public */
export const browserGetModuleInstallState = async (code: string): Promise<ModuleInstallState | null> =>
  bookDb.get<ModuleInstallState>('SELECT * FROM module_install_state WHERE resource_code = ?', [code]);

/** Removes a module's texts and what was found out about them; its registry row stays. @public */
export const browserClearModuleIndex = (code: string, resourceId: number): Promise<void> =>
  bookDb.change((db) => {
    db.run('DELETE FROM bible_verses WHERE resource_id = ?', [resourceId]);
    db.run('DELETE FROM dictionary_entries WHERE resource_id = ?', [resourceId]);
    for (const table of ['fts_bible_verses', 'fts_dictionary', 'module_install_state'])
      db.run(`DELETE FROM ${table} WHERE resource_code = ?`, [code]);
  });

export const browserIsFts5Enabled = async () => (await browserGetAppMeta('fts5_available')) === '1';

/** Every word must occur; each is taken as it stands, whatever it means to the search engine. */
const ftsQuotedTerms = (query: string) =>
  query
    .split(/\s+/)
    .filter(Boolean)
    .map((word) => `"${word.replaceAll('"', '""')}"`)
    .join(' ');

function searchFts<Hit extends object>(table: string, columns: string, snippet: string, search: Search): Hit[] {
  const { query, code, limit } = search;
  return bookDb.all<Hit>(
    `SELECT ${columns}, snippet(${table}, ${snippet}) AS snippet, rank FROM ${table}
     WHERE ${table} MATCH ? AND (? IS NULL OR resource_code = ?) ORDER BY rank LIMIT ?`,
    [ftsQuotedTerms(query), code, code, limit],
  );
}
interface Search {
  query: string;
  code: string | null;
  limit: number;
}

/** @public */
export const browserSearchBibleVersesFts = async (query: string, code: string | null = null, limit = 50) =>
  searchFts<BookVerseHit>('fts_bible_verses', 'resource_code, book, chapter, verse', "4, '…', '…', '…', 32", {
    query,
    code,
    limit,
  });
export const browserSearchDictionaryFts = async (query: string, code: string | null = null, limit = 50) =>
  searchFts<BookDictionaryHit>('fts_dictionary', 'resource_code, headword', "2, '…', '…', '…', 48", {
    query,
    code,
    limit,
  });

/** The first six different words of at least two letters. */
function likeSearchTokens(query: string): string[] {
  const words = query
    .toLowerCase()
    .replace(/[^\p{L}\p{N}\s]+/gu, ' ')
    .split(/\s+/);
  return [...new Set(words)].filter((word) => word.length >= 2).slice(0, 6);
}

/** Every word must occur in one of the columns; rows with more of them in the text come first. */
function searchLike<Hit extends object>(
  select: string,
  text: string,
  columns: string[],
  order: string,
  search: Search,
) {
  const { query, code, limit } = search;
  const tokens = likeSearchTokens(query);
  if (!tokens.length) return [];
  const contains = (column: string, i: number) => `${column} LIKE ?${i + 3}`;
  const words = tokens.map((_, i) => `(${columns.map((column) => contains(column, i)).join(' OR ')})`);
  const relevance = tokens.map((_, i) => `(${contains(text, i)})`).join(' + ');
  return bookDb.all<Hit>(
    `${select} JOIN resources r ON r.id = resource_id WHERE (?1 IS NULL OR r.code = ?1) AND ${words.join(' AND ')}
     ORDER BY ${relevance} DESC, ${order} LIMIT ?2`,
    [code, limit, ...tokens.map((token) => `%${token}%`)],
  );
}

/** @public */
export const browserSearchBibleVersesLike = async (query: string, code: string | null = null, limit = 50) =>
  searchLike<BookVerseHit>(
    'SELECT r.code AS resource_code, book, chapter, verse, text AS snippet FROM bible_verses',
    'text',
    ['text'],
    'book, chapter, verse',
    { query, code, limit },
  );
export const browserSearchDictionaryLike = async (query: string, code: string | null = null, limit = 50) =>
  searchLike<BookDictionaryHit>(
    'SELECT r.code AS resource_code, headword, body AS snippet FROM dictionary_entries',
    'body',
    ['headword', 'body'],
    'headword',
    { query, code, limit },
  );
