// Foreign keys are declared for older installations and other tools; nothing enforces them here, so whoever deletes a
// document deletes its rows in every table.

const DOCUMENT_COLUMNS = `
  id TEXT PRIMARY KEY, title TEXT NOT NULL, original_title TEXT, categories_json TEXT, subcategory TEXT, tags_json TEXT,
  language TEXT, authors_json TEXT, publisher TEXT, publication_year INTEGER, edition TEXT, isbn TEXT,
  bible_version TEXT, subject TEXT, keywords_json TEXT, description TEXT, series TEXT, volume TEXT, copyright TEXT,
  ocr_quality_score REAL, import_date INTEGER, last_modified INTEGER, source_file TEXT`;
/**
 * Kept apart from DOCUMENT_COLUMNS because LIBRARY_DB_SCHEMA puts file_path between the two
 * groups, while the script of `book.db` joins them directly. Neither string begins or ends with a
 * comma, so the templates supply it. A column added here reaches newly created tables only: CREATE
 * TABLE IF NOT EXISTS leaves an existing table as it is, and such a table needs an ALTER statement
 * like those in DOCUMENT_COLUMNS_V2.
 */
const FILE_COLUMNS = `
  file_size INTEGER, page_count INTEGER, checksum TEXT, ocr_engine TEXT, ocr_version TEXT, processing_version TEXT,
  user_notes TEXT, custom_fields_json TEXT`;
/**
 * A table constraint, which SQLite accepts only after the last column definition, so each template
 * puts it at the end. SQLite acts on the cascade only on connections that switch foreign_keys on.
 * research_search_chunks spells out its own key because its column is called book_id.
 */
const OF_DOCUMENT = 'FOREIGN KEY (document_id) REFERENCES imported_documents(id) ON DELETE CASCADE';

/**
 * One row for each page of a document. The key also serves storedPages, which selects by document
 * and sorts by page number, so no further index is needed for that. A page without text needs an
 * empty string as its body: with the INSERT OR IGNORE of insertDocumentRow a null here would drop
 * the row without an error. The closing semicolon belongs to the string, so the scripts can insert
 * it as it stands.
 */
const DOCUMENT_PAGES = `
CREATE TABLE IF NOT EXISTS document_pages (
  document_id TEXT NOT NULL, page_number INTEGER NOT NULL, title TEXT, body TEXT NOT NULL, ocr_quality_score REAL,
  page_metadata_json TEXT, PRIMARY KEY (document_id, page_number), ${OF_DOCUMENT});`;

/**
 * Only the id is unique; the index on document, page and chunk merely speeds up reading. Chunk
 * numbers come from blockRows, which uses the block's index on its page, so a chunk_index means
 * something only together with its page_number, and the index keeps them in that order. blockRows
 * leaves embedding_id null.
 */
const DOCUMENT_CHUNKS = `
CREATE TABLE IF NOT EXISTS document_chunks (
  id TEXT PRIMARY KEY, document_id TEXT NOT NULL, page_number INTEGER NOT NULL, chunk_index INTEGER NOT NULL,
  source_block_ids_json TEXT, text TEXT NOT NULL, token_count INTEGER, embedding_id TEXT, metadata_json TEXT,
  ${OF_DOCUMENT});
CREATE INDEX IF NOT EXISTS idx_doc_chunks_doc ON document_chunks(document_id, page_number, chunk_index);`;

/**
 * The key holds the normalized term and its kind but not the term as written. Two spellings on one
 * page that normalize alike therefore share a row, while the same word under another kind gets its
 * own. The key begins with the document and cannot serve a search for a word across documents,
 * which is why the index begins with normalized_term. A lookup by document and page can use the
 * start of the key.
 */
const DOCUMENT_SEARCH_TERMS = `
CREATE TABLE IF NOT EXISTS document_search_terms (
  document_id TEXT NOT NULL, page_number INTEGER NOT NULL, term TEXT NOT NULL, normalized_term TEXT NOT NULL,
  kind TEXT NOT NULL, weight REAL NOT NULL DEFAULT 1,
  PRIMARY KEY (document_id, page_number, normalized_term, kind), ${OF_DOCUMENT});
CREATE INDEX IF NOT EXISTS idx_doc_search_term ON document_search_terms(normalized_term, kind);`;

/**
 * Entries belong to no document: there is no document_id, the table is absent from DOCUMENT_ROWS,
 * and deleting a document by that list leaves the dictionary alone. Only the id is unique, so two
 * entries may share a canonical name, for instance under different types. The weight becomes 1
 * when an insert omits it, but an explicit null is stored as null, so readers have to allow for
 * that.
 */
const SEARCH_DICTIONARY = `
CREATE TABLE IF NOT EXISTS search_dictionary (
  id TEXT PRIMARY KEY, type TEXT NOT NULL, canonical_name TEXT NOT NULL, aliases_json TEXT, related_terms_json TEXT,
  bible_refs_json TEXT, weight REAL DEFAULT 1);
CREATE INDEX IF NOT EXISTS idx_search_dictionary_name ON search_dictionary(canonical_name);`;

/**
 * A job can exist before its document does, so document_id may be null and has no foreign key. The
 * table is not in DOCUMENT_ROWS either, so a deletion that follows that list keeps the job with
 * the id of a document that is gone. Both timestamps are required and have no default, so the
 * writer must supply them. The database accepts any text as status.
 */
const PDF_IMPORT_JOBS = `
CREATE TABLE IF NOT EXISTS pdf_import_jobs (
  id TEXT PRIMARY KEY, file_name TEXT NOT NULL, file_hash TEXT, file_size INTEGER, status TEXT NOT NULL, phase TEXT,
  progress_percent REAL DEFAULT 0, total_pages INTEGER DEFAULT 0, error_message TEXT, document_id TEXT,
  created_at INTEGER NOT NULL, updated_at INTEGER NOT NULL);`;

/** The library's part of the creation script of `book.db`. */
export const DOCUMENT_LIBRARY_SCHEMA_SQL = `
CREATE TABLE IF NOT EXISTS imported_documents (${DOCUMENT_COLUMNS}, ${FILE_COLUMNS});
CREATE INDEX IF NOT EXISTS idx_impdoc_date ON imported_documents(import_date DESC);
${DOCUMENT_PAGES}
CREATE TABLE IF NOT EXISTS document_blocks (
  id TEXT PRIMARY KEY, document_id TEXT NOT NULL, page_number INTEGER NOT NULL, block_type TEXT NOT NULL,
  block_index INTEGER NOT NULL, heading_level INTEGER, text TEXT, plain_text TEXT, html TEXT, markdown TEXT,
  source_path TEXT, bbox_json TEXT, style_json TEXT, order_index INTEGER, ${OF_DOCUMENT});
CREATE INDEX IF NOT EXISTS idx_doc_blocks_doc_page ON document_blocks(document_id, page_number, block_index);
CREATE TABLE IF NOT EXISTS document_paragraphs (
  id TEXT PRIMARY KEY, document_id TEXT NOT NULL, page_number INTEGER NOT NULL, block_id TEXT NOT NULL,
  paragraph_index INTEGER NOT NULL, text TEXT NOT NULL, style_json TEXT, ${OF_DOCUMENT});
CREATE TABLE IF NOT EXISTS document_tables (
  id TEXT PRIMARY KEY, document_id TEXT NOT NULL, page_number INTEGER NOT NULL, block_id TEXT NOT NULL,
  table_index INTEGER NOT NULL, text TEXT, html TEXT, markdown TEXT, table_json TEXT, ${OF_DOCUMENT});
CREATE TABLE IF NOT EXISTS document_footnotes (
  id TEXT PRIMARY KEY, document_id TEXT NOT NULL, page_number INTEGER NOT NULL, block_id TEXT NOT NULL, note_type TEXT,
  note_number TEXT, text TEXT NOT NULL, ${OF_DOCUMENT});
${DOCUMENT_CHUNKS}
CREATE TABLE IF NOT EXISTS research_search_chunks (
  id TEXT PRIMARY KEY, book_id TEXT NOT NULL, source_title TEXT NOT NULL, author TEXT, publisher TEXT,
  page_start INTEGER NOT NULL, page_end INTEGER NOT NULL, paragraph_index INTEGER NOT NULL, content_type TEXT,
  bible_book TEXT, bible_chapter_start INTEGER, bible_chapter_end INTEGER, bible_verse_start INTEGER,
  bible_verse_end INTEGER, bible_reference_text TEXT, topic_tags_json TEXT, person_tags_json TEXT, place_tags_json TEXT,
  event_tags_json TEXT, theology_tags_json TEXT, period_tags_json TEXT, language TEXT, raw_text TEXT NOT NULL,
  clean_text TEXT NOT NULL, summary TEXT, keywords_json TEXT, embedding_vector_json TEXT, created_at INTEGER NOT NULL,
  updated_at INTEGER NOT NULL, FOREIGN KEY (book_id) REFERENCES imported_documents(id) ON DELETE CASCADE);
CREATE INDEX IF NOT EXISTS idx_research_chunks_book_page
  ON research_search_chunks(book_id, page_start, paragraph_index);
CREATE INDEX IF NOT EXISTS idx_research_chunks_bible
  ON research_search_chunks(bible_book, bible_chapter_start, bible_verse_start);
CREATE INDEX IF NOT EXISTS idx_research_chunks_type ON research_search_chunks(content_type, language);
CREATE TABLE IF NOT EXISTS document_topics (
  document_id TEXT NOT NULL, topic TEXT NOT NULL, PRIMARY KEY (document_id, topic), ${OF_DOCUMENT});
CREATE INDEX IF NOT EXISTS idx_doc_topic ON document_topics(topic);
CREATE TABLE IF NOT EXISTS document_bible_references (
  document_id TEXT NOT NULL, page_number INTEGER NOT NULL, book TEXT NOT NULL, chapter INTEGER NOT NULL,
  verse INTEGER NOT NULL, raw_reference TEXT NOT NULL,
  PRIMARY KEY (document_id, page_number, book, chapter, verse), ${OF_DOCUMENT});
CREATE TABLE IF NOT EXISTS document_detected_references (
  id TEXT PRIMARY KEY, document_id TEXT NOT NULL, page_number INTEGER NOT NULL, paragraph_index INTEGER NOT NULL,
  book_name TEXT NOT NULL, chapter INTEGER NOT NULL, verse_start INTEGER NOT NULL, verse_end INTEGER NOT NULL,
  raw_reference TEXT NOT NULL, normalized_reference TEXT NOT NULL, context_text TEXT, confidence_score REAL NOT NULL,
  ${OF_DOCUMENT});
CREATE INDEX IF NOT EXISTS idx_doc_detected_ref
  ON document_detected_references(normalized_reference, document_id, page_number);
${DOCUMENT_SEARCH_TERMS}
CREATE INDEX IF NOT EXISTS idx_doc_search_doc ON document_search_terms(document_id, page_number);
CREATE TABLE IF NOT EXISTS document_strong_links (
  document_id TEXT NOT NULL, page_number INTEGER NOT NULL, strong TEXT NOT NULL, context TEXT,
  PRIMARY KEY (document_id, page_number, strong, context), ${OF_DOCUMENT});
CREATE INDEX IF NOT EXISTS idx_doc_strong ON document_strong_links(strong);
CREATE TABLE IF NOT EXISTS document_original_language_terms (
  document_id TEXT NOT NULL, page_number INTEGER NOT NULL, term TEXT NOT NULL, language TEXT, context TEXT,
  PRIMARY KEY (document_id, page_number, term), ${OF_DOCUMENT});
CREATE INDEX IF NOT EXISTS idx_doc_original_term ON document_original_language_terms(term);
CREATE TABLE IF NOT EXISTS document_cross_references (
  document_id TEXT NOT NULL, page_number INTEGER NOT NULL, source_reference TEXT NOT NULL,
  target_reference TEXT NOT NULL, confidence REAL NOT NULL DEFAULT 0.75,
  PRIMARY KEY (document_id, page_number, source_reference, target_reference), ${OF_DOCUMENT});
CREATE TABLE IF NOT EXISTS document_related_documents (
  document_id TEXT NOT NULL, related_document_id TEXT NOT NULL, relation_type TEXT NOT NULL,
  score REAL NOT NULL DEFAULT 0, reason TEXT, PRIMARY KEY (document_id, related_document_id, relation_type),
  ${OF_DOCUMENT});
CREATE TABLE IF NOT EXISTS document_version_history (
  id INTEGER PRIMARY KEY AUTOINCREMENT, document_id TEXT NOT NULL, page_number INTEGER NOT NULL,
  version_timestamp INTEGER NOT NULL, edited_by TEXT NOT NULL DEFAULT 'user', original_body TEXT NOT NULL,
  edited_body TEXT NOT NULL, ${OF_DOCUMENT});
`;

/** Tables of the second version; they carry no foreign keys. */
export const PDF_LIBRARY_SCHEMA_SQL = `
${SEARCH_DICTIONARY}
CREATE INDEX IF NOT EXISTS idx_search_dictionary_type ON search_dictionary(type);
CREATE TABLE IF NOT EXISTS search_logs (
  id TEXT PRIMARY KEY, query_text TEXT NOT NULL, parsed_query_json TEXT, result_count INTEGER,
  created_at INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS chunk_embeddings (
  id TEXT PRIMARY KEY, chunk_id TEXT NOT NULL, document_id TEXT NOT NULL, page_number INTEGER NOT NULL, model_name TEXT,
  vector_json TEXT NOT NULL, dim INTEGER NOT NULL, created_at INTEGER NOT NULL);
CREATE INDEX IF NOT EXISTS idx_chunk_embeddings_doc ON chunk_embeddings(document_id, page_number);
CREATE TABLE IF NOT EXISTS document_bookmarks (
  id TEXT PRIMARY KEY, document_id TEXT NOT NULL, page_number INTEGER NOT NULL, chunk_id TEXT, memo TEXT,
  created_at INTEGER NOT NULL);
${PDF_IMPORT_JOBS}
CREATE INDEX IF NOT EXISTS idx_pdf_import_jobs_status ON pdf_import_jobs(status);
CREATE TABLE IF NOT EXISTS pdf_import_queue (
  id TEXT PRIMARY KEY, batch_id TEXT NOT NULL, file_name TEXT NOT NULL, relative_path TEXT, file_hash TEXT,
  file_size INTEGER, status TEXT NOT NULL, phase TEXT, progress_percent REAL DEFAULT 0, total_pages INTEGER DEFAULT 0,
  error_message TEXT, document_id TEXT, skip_reason TEXT, created_at INTEGER NOT NULL, updated_at INTEGER NOT NULL);
CREATE INDEX IF NOT EXISTS idx_pdf_import_queue_batch ON pdf_import_queue(batch_id, status);
`;

/**
 * UNINDEXED columns are stored but not searched; they lead from a hit back to its chunk, document
 * and page. An FTS5 table has no unique keys, so writing a chunk twice gives two hits unless its
 * old row is deleted first. The unicode61 tokenizer splits at spaces and punctuation and keeps a
 * run of Hangul together: a search for 은혜 misses 은혜로, but the prefix search 은혜* finds it.
 * Functions such as bm25 and snippet address columns by position, so a new column in the middle
 * shifts their arguments.
 */
export const DOCUMENT_CHUNKS_FTS_SQL = `
CREATE VIRTUAL TABLE IF NOT EXISTS document_chunks_fts USING fts5(
  chunk_id UNINDEXED, document_id UNINDEXED, page_number UNINDEXED, title, heading, clean_text, bible_refs, persons,
  places, topics, keywords, tokenize = 'unicode61');`;

/**
 * SQLite has no IF NOT EXISTS for ADD COLUMN, so each statement may run only once on a database; a
 * second run fails with a duplicate column. For the same reason they must not run on a table made
 * by LIBRARY_DB_SCHEMA, which has these columns from the start. Rows that exist already take the
 * defaults too: an older document reads as 'pending' in both status columns and has a null
 * file_path.
 */
export const DOCUMENT_COLUMNS_V2 = [
  'ALTER TABLE imported_documents ADD COLUMN file_path TEXT',
  "ALTER TABLE imported_documents ADD COLUMN indexing_status TEXT DEFAULT 'pending'",
  "ALTER TABLE imported_documents ADD COLUMN ocr_status TEXT DEFAULT 'pending'",
];

/**
 * Kept out of the creation script of `book.db`, whose table has no deleted_at until the third
 * version adds it; creating the index earlier would fail. The string has no closing semicolon
 * because it is also a list entry of its own, so LIBRARY_DB_SCHEMA adds one.
 */
const DELETED_DOCUMENTS_INDEX = 'CREATE INDEX IF NOT EXISTS idx_impdoc_deleted ON imported_documents(deleted_at)';
/**
 * The order matters, since the index needs the column. Existing rows get a null deleted_at, which
 * deletedAtScopeSql counts as not deleted, so no document lands in the trash through the upgrade.
 * The first statement cannot be repeated on the same database, though the second can.
 */
export const DOCUMENT_TRASH_V3 = [
  'ALTER TABLE imported_documents ADD COLUMN deleted_at INTEGER',
  DELETED_DOCUMENTS_INDEX,
];

/** The tables that hold rows of a document, each with the column that names it. */
export const DOCUMENT_ROWS = {
  document_pages: 'document_id',
  document_blocks: 'document_id',
  document_paragraphs: 'document_id',
  document_tables: 'document_id',
  document_footnotes: 'document_id',
  document_chunks: 'document_id',
  // Only books and backups of earlier releases have any.
  research_search_chunks: 'book_id',
  document_topics: 'document_id',
  document_bible_references: 'document_id',
  document_detected_references: 'document_id',
  document_search_terms: 'document_id',
  document_strong_links: 'document_id',
  document_original_language_terms: 'document_id',
  document_cross_references: 'document_id',
  document_related_documents: 'document_id',
  document_version_history: 'document_id',
  chunk_embeddings: 'document_id',
  document_bookmarks: 'document_id',
  document_chunks_fts: 'document_id',
} as const;

/** The reduced set of the domain database `library`. @public */
export const LIBRARY_DB_SCHEMA = `
CREATE TABLE IF NOT EXISTS imported_documents (${DOCUMENT_COLUMNS}, file_path TEXT, ${FILE_COLUMNS},
  indexing_status TEXT DEFAULT 'pending', ocr_status TEXT DEFAULT 'pending', deleted_at INTEGER);
CREATE INDEX IF NOT EXISTS idx_impdoc_date ON imported_documents(import_date DESC);
${DELETED_DOCUMENTS_INDEX};
${DOCUMENT_PAGES}
${DOCUMENT_CHUNKS}
${DOCUMENT_SEARCH_TERMS}
${SEARCH_DICTIONARY}
${PDF_IMPORT_JOBS}
`;
