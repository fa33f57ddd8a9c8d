/*
 * Answers the library's questions from the document tables of bookDb: whether a file is already
 * there, what a document, its pages and their earlier texts hold, and which documents or field
 * values a list should offer. Rows come back with JSON in some columns, and the two parsers turn
 * these into lists and records, giving an empty one for content of the wrong shape. The duplicate
 * search and the list share one SQL condition for the trash, while a fetch by id finds a document
 * in either state.
 */
import { isPlainObject, parseJsonLoose } from '../../platform';
import { bookDb } from '../book/browserSqliteStore';
import type {
  DocumentColumns,
  LibraryDocument,
  LibraryDocumentSummary,
  PageVersion,
  StoredDocument,
  StoredPage,
} from './libraryDocument';

/** A list as its column holds it; a damaged one reads as empty. */
export function parseStringListJson(json: string | null): string[] {
  const list = parseJsonLoose(json);
  // Null items become empty strings and are then dropped, while other values turn into text: ["a",
  // null, 0, ""] gives ["a", "0"].
  return Array.isArray(list) ? list.map((item) => String(item ?? '')).filter(Boolean) : [];
}
function parseRecordJson(json: string | null): Record<string, unknown> {
  const record = parseJsonLoose(json);
  return isPlainObject(record) ? record : {};
}

/** The condition for documents in the trash, or for those that are not. */
export const deletedAtScopeSql = (scope: string, alias = '') =>
  scope === 'trash' ? `${alias}deleted_at > 0` : `(${alias}deleted_at IS NULL OR ${alias}deleted_at = 0)`;

/** The document that has this file already; one in the trash only when there is no other. */
export async function browserDocumentLibraryFindByChecksum(
  checksum: string,
): Promise<{ id: string; title: string; isTrashed: boolean } | null> {
  const find = (scope: 'active' | 'trash') =>
    bookDb.get<{ id: string; title: string }>(
      `SELECT id, title FROM imported_documents WHERE checksum = ? AND ${deletedAtScopeSql(scope)} LIMIT 1`,
      [checksum],
    );
  // A second copy that the user asked for has no checksum.
  const findCopy = () =>
    bookDb.get<{ id: string; title: string }>(
      `SELECT copy.id, copy.title FROM imported_documents AS copy JOIN imported_documents AS first USING (file_size)
       WHERE first.checksum = ? AND copy.checksum IS NULL AND file_size > 0 AND ${deletedAtScopeSql('active', 'copy.')} LIMIT 1`,
      [checksum],
    );
  // An empty checksum runs no query and gives null. Otherwise an active document with the checksum
  // comes first, then an active copy of the same size, and the trash last. If the original is in
  // the trash but such a copy is active, the copy is returned with isTrashed false.
  const active = checksum ? (find('active') ?? findCopy()) : null;
  const found = active ?? (checksum ? find('trash') : null);
  return found && { ...found, isTrashed: !active };
}

/**
 * The JSON columns stay in the result beside the parsed lists, so changing a list does not change
 * its column.
 */
const toStoredDocument = (row: DocumentColumns): StoredDocument => ({
  ...row,
  categories: parseStringListJson(row.categories_json),
  tags: parseStringListJson(row.tags_json),
  authors: parseStringListJson(row.authors_json),
  keywords: parseStringListJson(row.keywords_json),
  customFields: parseRecordJson(row.custom_fields_json),
});

export async function browserDocumentLibraryGetDoc(id: string): Promise<StoredDocument | null> {
  const row = bookDb.get<DocumentColumns>('SELECT * FROM imported_documents WHERE id = ?', [id]);
  return row && toStoredDocument(row);
}

export const storedPages = (id: string): StoredPage[] =>
  bookDb
    .all<Omit<StoredPage, 'metadata'> & { page_metadata_json: string | null }>(
      'SELECT * FROM document_pages WHERE document_id = ? ORDER BY page_number',
      [id],
    )
    .map(({ page_metadata_json, ...page }) => ({ ...page, metadata: parseRecordJson(page_metadata_json) }));

export const browserDocumentLibraryGetPages = async (id: string) => storedPages(id);

/** The page's earlier texts, the newest first. */
export const browserDocumentLibraryGetVersionHistory = async (id: string, pageNumber: number): Promise<PageVersion[]> =>
  bookDb.all<PageVersion>(
    `SELECT * FROM document_version_history WHERE document_id = ? AND page_number = ?
     ORDER BY version_timestamp DESC, id DESC`,
    [id, pageNumber],
  );

export interface LibraryListQuery {
  scope?: 'active' | 'trash';
  query?: string;
  category?: string;
  sort?: 'newest' | 'oldest' | 'title';
  offset?: number;
  limit?: number;
}
export interface DocumentList {
  docs: LibraryDocumentSummary[];
  /** All documents that fit the query, also those outside the asked part. */
  total: number;
}

const ORDERS = { newest: 'import_date DESC', oldest: 'import_date', title: 'title COLLATE NOCASE' };

export async function browserDocumentLibraryListDocs(asked: LibraryListQuery = {}): Promise<DocumentList> {
  const { scope = 'active', query = '', category = '', sort = 'newest', offset = 0, limit = 200 } = asked;
  // The list and the count share this text, so total always follows the same conditions as the
  // rows. The numbered parameters let one value serve several comparisons, and a null switches its
  // condition off.
  const fitting = `FROM imported_documents WHERE ${deletedAtScopeSql(scope)}
    AND (?1 IS NULL OR title LIKE ?1 OR original_title LIKE ?1 OR source_file LIKE ?1 OR authors_json LIKE ?1
      OR publisher LIKE ?1) AND (?2 IS NULL OR categories_json LIKE ?2)`;
  // ' faith ' becomes '%faith%', and a blank input becomes null. The category keeps the quotation
  // marks of its JSON item, so Law matches ["Law"] but not ["Lawsuit"].
  const patterns = [query.trim() && `%${query.trim()}%`, category.trim() && `%"${category.trim()}"%`].map(
    (pattern) => pattern || null,
  );
  // A sort order cannot be bound as a parameter, so its SQL comes from ORDERS, with the newest
  // first for an unknown name. The limit is kept within 1 to 500, so 0 gives 1 and 9999 gives 500;
  // SQLite would read a negative limit as no limit.
  const rows = bookDb.all<DocumentColumns>(
    `SELECT * ${fitting} ORDER BY ${ORDERS[sort] ?? ORDERS.newest} LIMIT ?3 OFFSET ?4`,
    [...patterns, Math.min(Math.max(limit, 1), 500), Math.max(offset, 0)],
  );
  const total = bookDb.get<{ total: number }>(`SELECT count(*) AS total ${fitting}`, patterns)?.total ?? 0;
  return { docs: rows.map(toLibraryDocumentSummary), total };
}

/**
 * An empty title also becomes 'Untitled', and a deleted_at of 0 becomes null, in line with
 * deletedAtScopeSql, which treats both as not deleted.
 */
const toLibraryDocumentSummary = (row: DocumentColumns): LibraryDocumentSummary => ({
  id: row.id ?? '',
  title: row.title || 'Untitled',
  originalTitle: row.original_title,
  categories: parseStringListJson(row.categories_json),
  subcategory: row.subcategory,
  tags: parseStringListJson(row.tags_json),
  authors: parseStringListJson(row.authors_json),
  language: row.language,
  publisher: row.publisher,
  publicationYear: row.publication_year,
  description: row.description,
  sourceFile: row.source_file,
  fileSize: row.file_size ?? 0,
  pageCount: row.page_count ?? 0,
  ocrQualityScore: row.ocr_quality_score ?? 0,
  importDate: row.import_date,
  lastModified: row.last_modified,
  deletedAt: row.deleted_at || null,
});

/** A stored document in the form in which it was saved, as far as the search needs it. */
export const toLibraryDocument = (row: DocumentColumns): LibraryDocument => {
  const { categories, tags, authors, keywords } = toStoredDocument(row);
  return {
    id: row.id,
    categories,
    tags,
    authors,
    keywords,
    subcategory: row.subcategory,
    subject: row.subject,
    publisher: row.publisher,
    language: row.language ?? undefined,
    bibleVersion: row.bible_version,
    publicationYear: row.publication_year,
  };
};

/**
 * Column names cannot be bound as parameters, so a field reaches the SQL only through these two
 * maps. A field in neither gives an empty list.
 */
const LIST_FIELDS = new Map([
  ['authors', 'authors_json'],
  ['tags', 'tags_json'],
  ['categories', 'categories_json'],
]);
const TEXT_FIELDS = new Map([
  ['subcategory', 'subcategory'],
  ['language', 'language'],
  ['bibleVersion', 'bible_version'],
  ['publisher', 'publisher'],
]);

/** What the documents hold in a field, each value once, for the filters of the library. */
export async function browserDocumentLibraryListMetadataValues(field: string): Promise<string[]> {
  const valuesOf = (column: string) =>
    bookDb
      .all<{ value: string }>(
        `SELECT DISTINCT ${column} AS value FROM imported_documents WHERE ${column} IS NOT NULL ORDER BY ${column}`,
      )
      .map(({ value }) => value);
  const text = TEXT_FIELDS.get(field);
  if (text) return valuesOf(text);
  const list = LIST_FIELDS.get(field);
  // DISTINCT compares whole JSON texts, so the items still need the Set: '["a","b"]' and '["b"]'
  // are two values in SQL but give a and b once each.
  return list ? [...new Set(valuesOf(list).flatMap(parseStringListJson))].sort() : [];
}
