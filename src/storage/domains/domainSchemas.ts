/** The databases of what the user writes and collects. */
export const APP_DB = {
  sermons: 'sermons',
  ideaBank: 'idea-bank',
  library: 'library',
  catalog: 'catalog',
} as const;
export type AppDbName = (typeof APP_DB)[keyof typeof APP_DB];
export const APP_DB_NAMES: readonly AppDbName[] = Object.values(APP_DB);

/** The file of each, in the browser's store and in the phone's data folder. */
export const APP_DB_FILE: Readonly<Record<AppDbName, string>> = {
  sermons: 'sermons.db',
  'idea-bank': 'idea-bank.db',
  library: 'library.db',
  catalog: 'catalog.db',
};

/** The table by which a file is recognised as this database. */
export const DOMAIN_DB_MARKER_TABLES: Readonly<Record<AppDbName, string>> = {
  sermons: 'sermons',
  'idea-bank': 'items',
  library: 'imported_documents',
  catalog: 'resources',
};

// Every statement creates only what is missing and has its semicolon at the end: phones run them one by one.

const SERMONS_DB_SCHEMA = `
CREATE TABLE IF NOT EXISTS sermons (
  id TEXT PRIMARY KEY, title TEXT NOT NULL DEFAULT '', topic TEXT NOT NULL DEFAULT '', content TEXT NOT NULL DEFAULT '',
  status TEXT NOT NULL DEFAULT 'draft', category TEXT, tags TEXT, bible_verses TEXT,
  created_at TEXT NOT NULL, updated_at TEXT NOT NULL, deleted_at TEXT, extra_json TEXT NOT NULL DEFAULT '{}'
);
CREATE INDEX IF NOT EXISTS idx_sermons_updated ON sermons (updated_at DESC);
CREATE INDEX IF NOT EXISTS idx_sermons_deleted ON sermons (deleted_at);
CREATE TABLE IF NOT EXISTS sermon_categories (
  id TEXT PRIMARY KEY, name TEXT NOT NULL, priority INTEGER NOT NULL DEFAULT 0, created_at TEXT NOT NULL
);
CREATE TABLE IF NOT EXISTS analysis_sermons (
  id TEXT PRIMARY KEY, title TEXT NOT NULL DEFAULT '', topic TEXT NOT NULL DEFAULT '', content TEXT NOT NULL DEFAULT '',
  source_manuscript TEXT NOT NULL DEFAULT '', status TEXT NOT NULL DEFAULT 'draft', classification TEXT,
  created_at TEXT NOT NULL, updated_at TEXT NOT NULL, deleted_at TEXT, extra_json TEXT NOT NULL DEFAULT '{}'
);
CREATE INDEX IF NOT EXISTS idx_analysis_updated ON analysis_sermons (updated_at DESC);
CREATE INDEX IF NOT EXISTS idx_analysis_deleted ON analysis_sermons (deleted_at);
CREATE TABLE IF NOT EXISTS analysis_categories (
  id TEXT PRIMARY KEY, name TEXT NOT NULL, priority INTEGER NOT NULL DEFAULT 0, created_at TEXT NOT NULL
);`;

const IDEA_BANK_DB_SCHEMA = `
CREATE TABLE IF NOT EXISTS items (
  id TEXT PRIMARY KEY, json TEXT NOT NULL, updated_at TEXT, deleted_at TEXT, kind TEXT, year INTEGER, month INTEGER
);
CREATE INDEX IF NOT EXISTS idx_idea_updated ON items (updated_at DESC);
CREATE INDEX IF NOT EXISTS idx_idea_kind ON items (kind);
CREATE TABLE IF NOT EXISTS meta (key TEXT PRIMARY KEY, value TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS blobs (id TEXT PRIMARY KEY, data BLOB);`;

const LIBRARY_DB_SCHEMA = `
CREATE TABLE IF NOT EXISTS imported_documents (
  id TEXT PRIMARY KEY, title TEXT NOT NULL, original_title TEXT, categories_json TEXT, subcategory TEXT, tags_json TEXT,
  language TEXT, authors_json TEXT, publisher TEXT, publication_year INTEGER, edition TEXT, isbn TEXT,
  bible_version TEXT, subject TEXT, keywords_json TEXT, description TEXT, series TEXT, volume TEXT, copyright TEXT,
  ocr_quality_score REAL, import_date INTEGER, last_modified INTEGER, source_file TEXT, file_path TEXT,
  file_size INTEGER, page_count INTEGER, checksum TEXT, ocr_engine TEXT, ocr_version TEXT, processing_version TEXT,
  user_notes TEXT, custom_fields_json TEXT, indexing_status TEXT DEFAULT 'pending', ocr_status TEXT DEFAULT 'pending',
  deleted_at INTEGER
);
CREATE INDEX IF NOT EXISTS idx_impdoc_date ON imported_documents (import_date DESC);
CREATE INDEX IF NOT EXISTS idx_impdoc_deleted ON imported_documents (deleted_at);
CREATE TABLE IF NOT EXISTS document_pages (
  document_id TEXT NOT NULL, page_number INTEGER NOT NULL, title TEXT, body TEXT NOT NULL, ocr_quality_score REAL,
  page_metadata_json TEXT, PRIMARY KEY (document_id, page_number),
  FOREIGN KEY (document_id) REFERENCES imported_documents (id) ON DELETE CASCADE
);
CREATE TABLE IF NOT EXISTS document_chunks (
  id TEXT PRIMARY KEY, document_id TEXT NOT NULL, page_number INTEGER NOT NULL, chunk_index INTEGER NOT NULL,
  source_block_ids_json TEXT, text TEXT NOT NULL, token_count INTEGER, embedding_id TEXT, metadata_json TEXT,
  FOREIGN KEY (document_id) REFERENCES imported_documents (id) ON DELETE CASCADE
);
CREATE INDEX IF NOT EXISTS idx_doc_chunks_doc ON document_chunks (document_id, page_number, chunk_index);
CREATE TABLE IF NOT EXISTS document_search_terms (
  document_id TEXT NOT NULL, page_number INTEGER NOT NULL, term TEXT NOT NULL, normalized_term TEXT NOT NULL,
  kind TEXT NOT NULL, weight REAL NOT NULL DEFAULT 1, PRIMARY KEY (document_id, page_number, normalized_term, kind),
  FOREIGN KEY (document_id) REFERENCES imported_documents (id) ON DELETE CASCADE
);
CREATE INDEX IF NOT EXISTS idx_doc_search_term ON document_search_terms (normalized_term, kind);
CREATE TABLE IF NOT EXISTS search_dictionary (
  id TEXT PRIMARY KEY, type TEXT NOT NULL, canonical_name TEXT NOT NULL, aliases_json TEXT, related_terms_json TEXT,
  bible_refs_json TEXT, weight REAL DEFAULT 1
);
CREATE INDEX IF NOT EXISTS idx_search_dictionary_name ON search_dictionary (canonical_name);
CREATE TABLE IF NOT EXISTS pdf_import_jobs (
  id TEXT PRIMARY KEY, file_name TEXT NOT NULL, file_hash TEXT, file_size INTEGER, status TEXT NOT NULL, phase TEXT,
  progress_percent REAL DEFAULT 0, total_pages INTEGER DEFAULT 0, error_message TEXT, document_id TEXT,
  created_at INTEGER NOT NULL, updated_at INTEGER NOT NULL
);`;

const CATALOG_DB_SCHEMA = `
CREATE TABLE IF NOT EXISTS resources (
  code TEXT PRIMARY KEY, title TEXT NOT NULL, category TEXT NOT NULL, module_id TEXT, language_code TEXT, format TEXT,
  local_path TEXT, install_mode TEXT, installed_at TEXT
);
CREATE INDEX IF NOT EXISTS idx_catalog_category ON resources (category);
CREATE INDEX IF NOT EXISTS idx_catalog_module ON resources (module_id);`;

const SCHEMAS: Readonly<Record<AppDbName, string>> = {
  sermons: SERMONS_DB_SCHEMA,
  'idea-bank': IDEA_BANK_DB_SCHEMA,
  library: LIBRARY_DB_SCHEMA,
  catalog: CATALOG_DB_SCHEMA,
};
export const domainDbSchemaSql = (name: AppDbName): string => SCHEMAS[name];
