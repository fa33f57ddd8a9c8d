/*
 * Stores, changes and deletes the documents of the library together with the rows that hang on
 * them in other tables. Saving removes what the id held before and inserts document, pages and
 * index rows as a stream, within one change of bookDb. Deleting has two stages, a mark in
 * deleted_at and the removal of the rows. Long work yields to the page in between. Hand
 * corrections leave their earlier text in the version history, and a later import uses that
 * history to recognise corrected pages.
 */
import { CodedError, pickLocaleText, visitWithPauses, yieldToPage } from '../../platform';
import { bookDb } from '../book/browserSqliteStore';
import type { SqliteDatabase } from '../sqlite/sqliteDatabase';
import type { SqlParam } from '../sqlite/sqliteValues';
import { DOCUMENT_ROWS } from './documentLibrarySchema';
import { type DocumentRow, insertDocumentRow, pageIndexRows, pageRows } from './documentRows';
import type { LibraryDocument, LibraryDocumentPage } from './libraryDocument';

const DONE = { ok: true } as const;

/** What the user added to a document, or what tells its past: it stays when the document is imported again. */
const KEPT_ON_SAVING_AGAIN: readonly string[] = ['document_topics', 'document_version_history', 'document_bookmarks'];

/**
 * The most rows that one DELETE removes before the page gets a turn.
 */
const ROWS_AT_ONCE = 2000;

/**
 * Deletes the rows of a document table by table, except for the kept tables. The row in
 * imported_documents goes in either case, so whoever keeps tables must insert the document again
 * within the same change.
 */
async function deleteDocumentRows(db: SqliteDatabase, id: string, kept: readonly string[] = []): Promise<void> {
  for (const [table, column] of Object.entries(DOCUMENT_ROWS)) {
    if (kept.includes(table)) continue;
    const some = `SELECT rowid FROM ${table} WHERE ${column} = ? LIMIT ${ROWS_AT_ONCE}`;
    // A full batch means that there may be more. With 5000 rows the runs delete 2000, 2000 and
    // 1000, and the third ends the loop; with exactly 4000 a last run deletes none.
    while (db.run(`DELETE FROM ${table} WHERE rowid IN (${some})`, [id]) === ROWS_AT_ONCE) await yieldToPage();
  }
  // DOCUMENT_ROWS names one column for each table, so links in which another document points to
  // this one need a statement of their own.
  db.run('DELETE FROM document_related_documents WHERE related_document_id = ?', [id]);
  db.run('DELETE FROM imported_documents WHERE id = ?', [id]);
}

/**
 * Most defaults use ||, so 0 and empty strings are replaced as well; an empty checksum becomes
 * NULL. deleted_at is not among the values, so a document that is saved again does not take its
 * old trash mark along.
 */
const documentValues = (document: LibraryDocument): Record<string, SqlParam> => ({
  id: document.id,
  title: document.title || 'Untitled',
  original_title: document.originalTitle,
  categories_json: JSON.stringify(document.categories ?? []),
  subcategory: document.subcategory,
  tags_json: JSON.stringify(document.tags ?? []),
  language: document.language || 'ko',
  authors_json: JSON.stringify(document.authors ?? []),
  publisher: document.publisher,
  publication_year: document.publicationYear,
  edition: document.edition,
  isbn: document.isbn,
  bible_version: document.bibleVersion,
  subject: document.subject,
  keywords_json: JSON.stringify(document.keywords ?? []),
  description: document.description,
  series: document.series,
  volume: document.volume,
  copyright: document.copyright,
  ocr_quality_score: document.ocrQualityScore || 0,
  import_date: document.importDate || Date.now(),
  last_modified: document.lastModified || Date.now(),
  source_file: document.sourceFile,
  file_size: document.fileSize || 0,
  page_count: document.pageCount || 0,
  checksum: document.checksum || null,
  ocr_engine: document.ocrEngine || 'PDF text layer',
  ocr_version: document.ocrVersion || '1.0',
  processing_version: document.processingVersion || '1.0',
  user_notes: document.userNotes,
  custom_fields_json: JSON.stringify(document.customFields ?? {}),
});

/**
 * Documents in the trash count too. The document's own id is left out, or it could never be
 * imported again. Without a checksum there is nothing to compare.
 */
function refuseSameFile(db: SqliteDatabase, { id, checksum }: LibraryDocument): void {
  if (!checksum) return;
  const other = db.get<{ title: string }>(
    'SELECT title FROM imported_documents WHERE checksum = ? AND id <> ? LIMIT 1',
    [checksum, id],
  );
  if (!other) return;
  throw new CodedError(
    'SAME_FILE',
    pickLocaleText('동일한 파일이 이미 등록되어 있습니다: ', 'This file is already in the library: ') + other.title,
  );
}

/**
 * A generator, so rows are made one at a time while they are inserted, and the index of a large
 * book need not be in memory at once.
 */
function* documentRows(document: LibraryDocument, pages: readonly LibraryDocumentPage[]): Generator<DocumentRow> {
  yield ['imported_documents', documentValues(document)];
  for (const topic of [...(document.tags ?? []), ...(document.categories ?? [])])
    if (topic.trim()) yield ['document_topics', { document_id: document.id, topic: topic.trim() }];
  for (const page of pages) {
    yield* pageRows(document, page);
    yield* pageIndexRows(document, page);
  }
}

/** Leaves the earlier text of a page in its history. */
const noteVersion = (db: SqliteDatabase, id: string, page: number, before: string, after: string) =>
  db.run(
    `INSERT INTO document_version_history (document_id, page_number, version_timestamp, original_body, edited_body)
     VALUES (?, ?, ?, ?, ?)`,
    [id, page, Date.now(), before, after],
  );

/** The pages that the user has corrected by hand, as they are now. */
const pagesByHand = (db: SqliteDatabase, id: string) =>
  db.all<{ page_number: number; body: string }>(
    `SELECT page_number, body FROM document_pages WHERE document_id = ?1
     AND page_number IN (SELECT page_number FROM document_version_history WHERE document_id = ?1)`,
    [id],
  );

/**
 * Stores a document with its pages, in the place of what its id held before. Refuses a file that is there already. What
 * was corrected by hand stays among the earlier texts of its page.
 */
export async function browserDocumentLibrarySaveDoc(
  document: LibraryDocument,
  pages: readonly LibraryDocumentPage[],
): Promise<typeof DONE> {
  const { id } = document;
  // Check, deletion and insertion belong in this one change: if an insert fails, the old pages
  // must come back.
  await bookDb.changeWithPauses(async (db) => {
    refuseSameFile(db, document);
    // Must be read before the deletion, which takes the pages away; the history that marks them as
    // corrected is kept.
    const corrected = pagesByHand(db, id);
    await deleteDocumentRows(db, id, KEPT_ON_SAVING_AGAIN);
    await visitWithPauses(documentRows(document, pages), (row) => insertDocumentRow(db, row));
    for (const { page_number, body } of corrected) {
      // A page that the new import no longer has counts as empty, so its corrected text still goes
      // into the history.
      const now = pages.find(({ pageNumber }) => pageNumber === page_number)?.body ?? '';
      // If the import brings the very text that the user had typed, nothing was lost and no entry
      // is needed.
      if (now !== body) noteVersion(db, id, page_number, body, now);
    }
  });
  return DONE;
}

export async function browserDocumentLibraryDeleteDoc(id: string): Promise<typeof DONE> {
  await browserDocumentLibraryPermanentDeleteDocs([id]);
  return DONE;
}

/** What happened to how many documents. */
interface DocumentCount {
  ok: true;
  count: number;
}

/**
 * Applies one change to several documents within a single change of bookDb. The count is that of
 * the distinct ids asked for, whether or not a document with that id exists.
 */
async function changeDocuments(
  ids: readonly unknown[],
  change: (db: SqliteDatabase, id: string) => unknown,
): Promise<DocumentCount> {
  // Trimmed first and then made unique, so ['a', ' a ', ''] becomes ['a'].
  const cleaned = [...new Set(ids.map((id) => String(id ?? '').trim()))].filter(Boolean);
  if (cleaned.length) {
    await bookDb.changeWithPauses(async (db) => {
      for (const id of cleaned) {
        await change(db, id);
        await yieldToPage();
      }
    });
    await bookDb.settle();
  }
  return { ok: true, count: cleaned.length };
}

/**
 * Takes a function, not a time, so that the clock is read for each document when its turn comes
 * and not when the list is handed over. Restoring passes null and also moves last_modified.
 */
const setDeleted = (deletedAt: () => number | null) => (db: SqliteDatabase, id: string) =>
  db.run('UPDATE imported_documents SET deleted_at = ?, last_modified = ? WHERE id = ?', [deletedAt(), Date.now(), id]);

export const browserDocumentLibrarySoftDeleteDocs = (ids: readonly string[]) =>
  changeDocuments(ids, setDeleted(Date.now));
export const browserDocumentLibraryRestoreDocs = (ids: readonly string[]) =>
  changeDocuments(
    ids,
    setDeleted(() => null),
  );
/**
 * Does not ask whether a document is in the trash: an active one is removed just the same.
 */
export const browserDocumentLibraryPermanentDeleteDocs = (ids: readonly string[]) =>
  changeDocuments(ids, (db, id) => deleteDocumentRows(db, id));
/**
 * A document that is not in the trash has NULL in deleted_at, and NULL > 0 is not true in SQL, so
 * it is passed over.
 */
export const browserDocumentLibraryClearTrash = async (): Promise<DocumentCount> =>
  browserDocumentLibraryPermanentDeleteDocs(
    bookDb.all<{ id: string }>('SELECT id FROM imported_documents WHERE deleted_at > 0').map(({ id }) => id),
  );

/** What the user can change about a document; a field that is left out stays. */
export interface LibraryDocumentChanges {
  title?: string | null;
  originalTitle?: string | null;
  subcategory?: string | null;
  language?: string | null;
  publisher?: string | null;
  bibleVersion?: string | null;
  description?: string | null;
  userNotes?: string | null;
  categories?: string[] | null;
  tags?: string[] | null;
  authors?: string[] | null;
  publicationYear?: number | null;
}

/**
 * Blanks alone count as no value and are stored as NULL.
 */
const text = (value?: string | null) => value?.trim() || null;
const list = (value?: string[] | null) => JSON.stringify(value ?? []);

export async function browserDocumentLibraryUpdateDoc(
  id: string,
  changes: LibraryDocumentChanges,
): Promise<typeof DONE> {
  // Values are worked out for every field, even for those left out; a missing title yields
  // 'Untitled' here. Only the filter below keeps these from being written. Column names come from
  // this table and never from the caller.
  const values: Record<keyof LibraryDocumentChanges, readonly [column: string, value: SqlParam]> = {
    title: ['title', text(changes.title) ?? 'Untitled'],
    originalTitle: ['original_title', text(changes.originalTitle)],
    subcategory: ['subcategory', text(changes.subcategory)],
    language: ['language', text(changes.language)],
    publisher: ['publisher', text(changes.publisher)],
    bibleVersion: ['bible_version', text(changes.bibleVersion)],
    description: ['description', text(changes.description)],
    userNotes: ['user_notes', text(changes.userNotes)],
    categories: ['categories_json', list(changes.categories)],
    tags: ['tags_json', list(changes.tags)],
    authors: ['authors_json', list(changes.authors)],
    publicationYear: ['publication_year', changes.publicationYear],
  };
  // Asks for the key, not the value: { publisher: null } empties the field, and so does an
  // explicit undefined, while {} leaves it alone.
  const changed = Object.entries(values).flatMap(([field, value]) => (field in changes ? [value] : []));
  // An UPDATE that meets no row would pass without an error, so the document is looked up first.
  if (!bookDb.get('SELECT 1 FROM imported_documents WHERE id = ?', [id])) throw new Error('Document not found');
  if (!changed.length) return DONE;
  const columns = [...changed.map(([column]) => column), 'last_modified'];
  // The array of assignments is joined with commas by the template. The parameters must follow the
  // same order: the changed values, the time for last_modified, then the id.
  await bookDb.run(`UPDATE imported_documents SET ${columns.map((column) => `${column} = ?`)} WHERE id = ?`, [
    ...changed.map(([, value]) => value),
    Date.now(),
    id,
  ]);
  await bookDb.settle();
  return DONE;
}

/** Corrects a page by hand; its earlier text stays in the version history. */
export async function browserDocumentLibraryUpdatePageText(
  id: string,
  pageNumber: number,
  body: string,
): Promise<typeof DONE> {
  // Reading the old text and writing the new one happen in one change, so the history gets exactly
  // the text that is replaced.
  await bookDb.change((db) => {
    const place = [id, pageNumber];
    const page = db.get<{ body: string }>(
      'SELECT body FROM document_pages WHERE document_id = ? AND page_number = ?',
      place,
    );
    if (!page) throw new Error('Page not found');
    if (page.body === body) return;
    // This entry also marks the page as corrected by hand, which is how pagesByHand finds it at
    // the next import.
    noteVersion(db, id, pageNumber, page.body, body);
    db.run('UPDATE document_pages SET body = ? WHERE document_id = ? AND page_number = ?', [body, ...place]);
  });
  return DONE;
}
