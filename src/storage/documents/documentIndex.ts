import { runOnce, visitWithPauses } from '../../platform';
import { bookDb } from '../book/browserSqliteStore';
import { storedPages, toLibraryDocument } from './documentReading';
import { type DocumentRow, insertDocumentRow, PAGE_INDEX_TABLES, pageIndexRows } from './documentRows';
import type { DocumentColumns } from './libraryDocument';

function* indexRows(documents: readonly DocumentColumns[]): Generator<DocumentRow> {
  for (const row of documents) {
    const document = toLibraryDocument(row);
    for (const { page_number: pageNumber, body, metadata } of storedPages(row.id))
      yield* pageIndexRows(document, { pageNumber, body, metadata });
  }
}

/** Makes the index of these documents anew from the stored texts of their pages. */
const reindex = (documents: readonly DocumentColumns[]): Promise<void> =>
  bookDb.changeWithPauses(async (db) => {
    const ids = JSON.stringify(documents.map(({ id }) => id));
    for (const table of PAGE_INDEX_TABLES)
      db.run(`DELETE FROM ${table} WHERE document_id IN (SELECT value FROM json_each(?))`, [ids]);
    await visitWithPauses(indexRows(documents), (row) => insertDocumentRow(db, row));
  });

/** Makes the index of all pages anew; gives the number of its terms. @public */
export async function reindexDocumentSearchTerms(): Promise<number> {
  await reindex(bookDb.all<DocumentColumns>('SELECT * FROM imported_documents'));
  return bookDb.get<{ terms: number }>('SELECT count(*) AS terms FROM document_search_terms')?.terms ?? 0;
}

/** Documents of older releases have no index. Scans without text never have one, so the others are left alone. */
export async function indexMissingDocuments(): Promise<void> {
  const missing = bookDb.all<DocumentColumns>(
    `SELECT * FROM imported_documents d WHERE EXISTS (SELECT 1 FROM document_pages p WHERE p.document_id = d.id)
       AND NOT EXISTS (SELECT 1 FROM document_search_terms t WHERE t.document_id = d.id)`,
  );
  if (missing.length) await reindex(missing);
}

/** Looked for once for each page load, before the first search. */
export const ensureDocumentSearchTermsIndexed = runOnce(indexMissingDocuments);
