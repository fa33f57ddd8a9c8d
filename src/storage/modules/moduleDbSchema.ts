/*
 * Holds the SQL for a module's database and sets up a new one with it. createModuleTables makes
 * the ordinary tables, tries the full-text ones, notes whether that worked and records what the
 * module is; writeModuleInfo can also be called alone to renew that record.
 */
import type { SqliteDatabase } from '../sqlite/sqliteDatabase';

/** The tables of a module's own database; each statement creates only what is missing. */
export const MODULE_DB_SCHEMA_SQL = `
CREATE TABLE IF NOT EXISTS module_meta (key TEXT PRIMARY KEY, value TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS module_info (code TEXT PRIMARY KEY, category TEXT NOT NULL, loaded_at INTEGER);
CREATE TABLE IF NOT EXISTS bundle_payload (id INTEGER PRIMARY KEY CHECK (id = 1), bundle_json TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS bible_verses (
  book TEXT NOT NULL, chapter INTEGER NOT NULL, verse INTEGER NOT NULL, text TEXT NOT NULL,
  PRIMARY KEY (book, chapter, verse)
);
CREATE TABLE IF NOT EXISTS dictionary_entries (
  id INTEGER PRIMARY KEY AUTOINCREMENT, headword TEXT NOT NULL, normalized_headword TEXT, body TEXT NOT NULL,
  scripture_refs_json TEXT, strong_refs_json TEXT
);
CREATE INDEX IF NOT EXISTS idx_dictionary_headword ON dictionary_entries (normalized_headword);
CREATE TABLE IF NOT EXISTS module_install_state (
  installed_version TEXT, registry_version TEXT, indexed_at INTEGER, fts_indexed INTEGER NOT NULL DEFAULT 0
);`;

/** The full-text tables; they fail where the engine has no FTS5. */
export const MODULE_DB_FTS_SCHEMA_SQL = `
CREATE VIRTUAL TABLE IF NOT EXISTS fts_bible_verses
  USING fts5(book, chapter UNINDEXED, verse UNINDEXED, text, tokenize = 'unicode61');
CREATE VIRTUAL TABLE IF NOT EXISTS fts_dictionary USING fts5(headword, body, tokenize = 'unicode61');`;

/**
 * Meant for a new database: the flag goes in with a plain INSERT on a primary key, so a second run
 * on the same file fails there.
 */
export function createModuleTables(db: SqliteDatabase, code: string, category: string): void {
  db.script(MODULE_DB_SCHEMA_SQL);
  let hasFullText = true;
  try {
    db.script(MODULE_DB_FTS_SCHEMA_SQL);
  } catch {
    // A module without full-text search is still usable, so the failure is only noted. Code that
    // uses those tables must check that they exist.
    hasFullText = false;
  }
  db.run("INSERT INTO module_meta (key, value) VALUES ('fts5_available', ?)", [hasFullText ? '1' : '0']);
  writeModuleInfo(db, code, category);
}

/**
 * Writing the same code again renews its category and time in place; another code adds a second
 * row.
 */
export const writeModuleInfo = (db: SqliteDatabase, code: string, category: string) =>
  db.run(
    `INSERT INTO module_info (code, category, loaded_at) VALUES (?, ?, ?)
     ON CONFLICT (code) DO UPDATE SET category = excluded.category, loaded_at = excluded.loaded_at`,
    [code, category, Date.now()],
  );
