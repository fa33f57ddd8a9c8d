/*
 * Holds the SQL that creates the tables of `book.db` and `ai.db`, the statements that bring older
 * tables up to date, and the list of what a factory reset empties. Nothing is run here. The CREATE
 * statements pass over a table that exists, whatever columns it has, so a column added later also
 * needs an ALTER TABLE statement in one of the lists. Tables that both databases have are built
 * from the same constants, which keeps their columns alike for the move from one to the other.
 */
import {
  DOCUMENT_COLUMNS_V2,
  DOCUMENT_LIBRARY_SCHEMA_SQL,
  DOCUMENT_ROWS,
  DOCUMENT_TRASH_V3,
} from '../documents/documentLibrarySchema';

/**
 * Both databases have this table, and each keeps its own flags in it. Since `key` is the primary
 * key, INSERT OR REPLACE changes a record instead of adding a second one.
 */
const APP_META = 'CREATE TABLE IF NOT EXISTS app_meta (key TEXT PRIMARY KEY, value TEXT NOT NULL);';

/**
 * A row is active while `deleted_at` is NULL and in the trash once it holds a time. AUTOINCREMENT
 * never gives the id of a deleted row to a new one. There is no index on `deleted_at` here,
 * because on an older table without that column creating it would fail in the middle of the schema
 * script; it stands in `RESEARCH_TABLES_V2`, after the statement that adds the column.
 */
const RESEARCH_ITEMS = `
CREATE TABLE IF NOT EXISTS research_items (
  id INTEGER PRIMARY KEY AUTOINCREMENT, type TEXT NOT NULL, title TEXT NOT NULL, created_at INTEGER NOT NULL,
  deleted_at INTEGER, payload_json TEXT NOT NULL);
CREATE INDEX IF NOT EXISTS idx_research_items_type ON research_items(type);
CREATE INDEX IF NOT EXISTS idx_research_items_created ON research_items(created_at DESC);`;

/**
 * `channel` is not a channel name but the SQL that follows NOT NULL in that column's definition:
 * either nothing or a DEFAULT clause. The id is text that the writer supplies, which lets a copied
 * search be recognised by its id. As with the research items, the indexes on columns that an older
 * table may lack are left to the later statements.
 */
const researchHistory = (channel: string) => `
CREATE TABLE IF NOT EXISTS local_research_search_history (
  id TEXT PRIMARY KEY, channel TEXT NOT NULL ${channel}, source TEXT NOT NULL, query TEXT NOT NULL, research_mode TEXT,
  ref_tab TEXT, resource_code TEXT, result_count INTEGER, created_at INTEGER NOT NULL, deleted_at INTEGER,
  updated_at INTEGER);
CREATE INDEX IF NOT EXISTS idx_lrsh_created ON local_research_search_history(created_at DESC);
CREATE INDEX IF NOT EXISTS idx_lrsh_channel ON local_research_search_history(channel);`;

/**
 * Without a default, every insert has to name its channel, and one that leaves it out fails on NOT
 * NULL. In `book.db` the channel matters: the split takes the rows with 'ai' out, and the factory
 * reset spares them.
 */
export const RESEARCH_HISTORY_SCHEMA_SQL = researchHistory('');

/** What older tables lack. Each runs by itself, since adding a column that is there fails. */
export const RESEARCH_HISTORY_V2 = [
  'ALTER TABLE local_research_search_history ADD COLUMN deleted_at INTEGER',
  'ALTER TABLE local_research_search_history ADD COLUMN updated_at INTEGER',
  'CREATE INDEX IF NOT EXISTS idx_lrsh_deleted ON local_research_search_history(deleted_at)',
  'CREATE INDEX IF NOT EXISTS idx_lrsh_ref_tab ON local_research_search_history(ref_tab)',
];
/**
 * The order counts: an index on `deleted_at` can only be created once the column is there. On a
 * new table, which has the column from the start, the ALTER fails and the index is still needed,
 * so a failure must not stop the statements after it.
 */
export const RESEARCH_TABLES_V2 = [
  'ALTER TABLE research_items ADD COLUMN deleted_at INTEGER',
  'CREATE INDEX IF NOT EXISTS idx_research_items_deleted ON research_items(deleted_at)',
  ...RESEARCH_HISTORY_V2,
];

/**
 * The research tables have the same columns as in `book.db`, so the split can copy rows without
 * converting them. The one difference is that a search saved without a channel belongs to 'ai'.
 * The indexes on `deleted_at` and `ref_tab` are not part of this script.
 */
export const AI_DB_SCHEMA_SQL = `
${APP_META}
${RESEARCH_ITEMS}
${researchHistory("DEFAULT 'ai'")}
`;

/** Creates what a `book.db` lacks; runs at every opening. */
export const BOOK_DB_SCHEMA_SQL = `
${APP_META}
${RESEARCH_ITEMS}
CREATE TABLE IF NOT EXISTS bible_bundles (
  translation_id TEXT PRIMARY KEY, bundle_json TEXT NOT NULL, loaded_at INTEGER);
CREATE TABLE IF NOT EXISTS bible_meta (key TEXT PRIMARY KEY, value_json TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS tagged_bundles (lang TEXT PRIMARY KEY, bundle_json TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS tagged_chapters (cache_key TEXT PRIMARY KEY, verses_json TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS tagged_meta (key TEXT PRIMARY KEY, value_json TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS strongs_entries (strong TEXT PRIMARY KEY, entry_json TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS strongs_meta (key TEXT PRIMARY KEY, value_json TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS strongs_ko (
  strong TEXT PRIMARY KEY, gloss_ko TEXT NOT NULL, definition_ko TEXT NOT NULL, lang TEXT);
CREATE TABLE IF NOT EXISTS strongs_ko_meta (key TEXT PRIMARY KEY, value_json TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS voice_documents (
  id INTEGER PRIMARY KEY AUTOINCREMENT, title TEXT NOT NULL, body TEXT NOT NULL, language TEXT NOT NULL DEFAULT 'ko',
  engine TEXT, created_at INTEGER NOT NULL, updated_at INTEGER NOT NULL, deleted_at INTEGER);
CREATE INDEX IF NOT EXISTS idx_voice_documents_created ON voice_documents(created_at DESC);
CREATE INDEX IF NOT EXISTS idx_voice_documents_updated ON voice_documents(updated_at DESC);
CREATE INDEX IF NOT EXISTS idx_voice_documents_deleted ON voice_documents(deleted_at);
${RESEARCH_HISTORY_SCHEMA_SQL}
CREATE TABLE IF NOT EXISTS resources (
  id INTEGER PRIMARY KEY AUTOINCREMENT, code TEXT UNIQUE NOT NULL, title TEXT NOT NULL, category TEXT NOT NULL,
  language_code TEXT, source_provider TEXT, source_url TEXT, license_name TEXT, license_url TEXT,
  distribution_license_raw TEXT, redistribution_allowed INTEGER NOT NULL DEFAULT 0,
  commercial_allowed INTEGER NOT NULL DEFAULT 0, attribution_required INTEGER NOT NULL DEFAULT 0,
  include_by_default INTEGER NOT NULL DEFAULT 0, install_mode TEXT NOT NULL DEFAULT 'blocked', format TEXT,
  local_path TEXT, checksum TEXT, last_checked_at INTEGER, notes TEXT);
CREATE INDEX IF NOT EXISTS idx_resources_category ON resources(category);
CREATE INDEX IF NOT EXISTS idx_resources_install_mode ON resources(install_mode);
CREATE TABLE IF NOT EXISTS dictionary_entries (
  id INTEGER PRIMARY KEY AUTOINCREMENT, resource_id INTEGER NOT NULL, headword TEXT NOT NULL, normalized_headword TEXT,
  body TEXT NOT NULL, scripture_refs_json TEXT, strong_refs_json TEXT,
  FOREIGN KEY (resource_id) REFERENCES resources(id));
CREATE INDEX IF NOT EXISTS idx_dictionary_entries_resource ON dictionary_entries(resource_id);
CREATE INDEX IF NOT EXISTS idx_dictionary_entries_headword ON dictionary_entries(normalized_headword);
CREATE TABLE IF NOT EXISTS bible_verses (
  id INTEGER PRIMARY KEY AUTOINCREMENT, resource_id INTEGER NOT NULL, book TEXT NOT NULL, chapter INTEGER NOT NULL,
  verse INTEGER NOT NULL, text TEXT NOT NULL, FOREIGN KEY (resource_id) REFERENCES resources(id));
CREATE UNIQUE INDEX IF NOT EXISTS idx_bible_verses_ref ON bible_verses(resource_id, book, chapter, verse);
CREATE TABLE IF NOT EXISTS resource_bundles (
  resource_code TEXT PRIMARY KEY, category TEXT NOT NULL, bundle_json TEXT NOT NULL, loaded_at INTEGER);
CREATE INDEX IF NOT EXISTS idx_resource_bundles_category ON resource_bundles(category);
${DOCUMENT_LIBRARY_SCHEMA_SQL}
CREATE TABLE IF NOT EXISTS user_dictionary (word TEXT PRIMARY KEY, category TEXT, created_at INTEGER);
CREATE TABLE IF NOT EXISTS learned_dictionary (
  original TEXT PRIMARY KEY, corrected TEXT NOT NULL, frequency INTEGER NOT NULL DEFAULT 1, last_used INTEGER);
`;

/** The text index of installed modules as older releases kept it; modules have databases of their own since. */
export const MODULE_INSTALL_STATE_SQL = `
CREATE TABLE IF NOT EXISTS module_install_state (
  resource_code TEXT PRIMARY KEY, installed_version TEXT, registry_version TEXT, indexed_at INTEGER,
  fts_indexed INTEGER NOT NULL DEFAULT 0);`;
/**
 * UNINDEXED columns are stored and returned but never matched, so a search for a number does not
 * hit chapter or verse columns. `resource_code` is indexed like the text, so a search that names
 * no column can match it too. `unicode61` ignores case and splits at spaces and punctuation; a
 * Korean word with its particle is therefore one token. The four tables made here are also named
 * in `RESET_ROWS`; a table added here needs its entry there to be emptied by the reset.
 */
export const MODULE_INDEX_SCHEMA_SQL = `
${MODULE_INSTALL_STATE_SQL}
CREATE VIRTUAL TABLE IF NOT EXISTS fts_bible_verses USING fts5(
  resource_code, book, chapter UNINDEXED, verse UNINDEXED, text, tokenize = 'unicode61');
CREATE VIRTUAL TABLE IF NOT EXISTS fts_dictionary USING fts5(resource_code, headword, body, tokenize = 'unicode61');
CREATE VIRTUAL TABLE IF NOT EXISTS fts_commentary USING fts5(
  resource_code, book, chapter UNINDEXED, verse UNINDEXED, text, tokenize = 'unicode61');`;

/** The registry's second name for the user's own modules. */
export const RESOURCE_MODULE_ID = [
  'ALTER TABLE resources ADD COLUMN module_id TEXT',
  'CREATE UNIQUE INDEX IF NOT EXISTS idx_resources_module_id ON resources(module_id) WHERE module_id IS NOT NULL',
];
/**
 * None of these columns is in the CREATE TABLE of `resources`, so a new database gets them from
 * these statements as well, not only an older one. The `map` makes one statement for each name,
 * such as `ALTER TABLE resources ADD COLUMN country TEXT`. SQLite cannot add a column that is
 * UNIQUE, which is why `module_id` is kept unique by an index that comes after it.
 */
export const RESOURCE_COLUMNS_V2 = [
  ...['country', 'publisher', 'registry_version', 'installed_version'].map(
    (column) => `ALTER TABLE resources ADD COLUMN ${column} TEXT`,
  ),
  'ALTER TABLE resources ADD COLUMN size_bytes INTEGER',
  'ALTER TABLE resources ADD COLUMN description TEXT',
  'ALTER TABLE resources ADD COLUMN copyright_notice TEXT',
  ...RESOURCE_MODULE_ID,
];

/** What a `book.db` of an older release lacks beside whole tables. Each runs by itself and may fail. */
export const BOOK_DB_LATER_COLUMNS = [
  ...RESEARCH_TABLES_V2,
  ...DOCUMENT_COLUMNS_V2,
  ...DOCUMENT_TRASH_V3,
  ...RESOURCE_COLUMNS_V2,
];

/** What the factory reset deletes: everything but the user's two word lists. The flags in `app_meta` go last. */
export const RESET_ROWS = [
  'research_items',
  'bible_bundles',
  'bible_meta',
  'tagged_bundles',
  'tagged_chapters',
  'tagged_meta',
  'strongs_entries',
  'strongs_meta',
  'strongs_ko',
  'strongs_ko_meta',
  'voice_documents',
  "local_research_search_history WHERE channel IS NOT 'ai'",
  'resources',
  'resource_bundles',
  'dictionary_entries',
  'bible_verses',
  'module_install_state',
  'fts_bible_verses',
  'fts_dictionary',
  'fts_commentary',
  'imported_documents',
  ...Object.keys(DOCUMENT_ROWS),
  'pdf_import_jobs',
  'pdf_import_queue',
  'app_meta',
];
