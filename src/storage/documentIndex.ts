import { runOnce } from '../platform';
import { bookDb } from './browserSqliteStore';
import { storedPages, toLibraryDocument } from './documentReading';
import { type DocumentRow, insertDocumentRow, PAGE_INDEX_TABLES, pageIndexRows } from './documentRows';
import type { DocumentColumns } from './libraryDocument';
import { visitWithPauses } from './longTransaction';

function* indexRows(): Generator<DocumentRow> {
  for (const row of bookDb.all<DocumentColumns>('SELECT * FROM imported_documents')) {
    const document = toLibraryDocument(row);
    for (const { page_number: pageNumber, body, metadata } of storedPages(row.id))
      yield* pageIndexRows(document, { pageNumber, body, metadata });
  }
}

/** Makes the index of all pages anew from their stored texts; gives the number of its terms. */
export const reindexDocumentSearchTerms = (): Promise<number> =>
  bookDb.changeWithPauses(async (db) => {
    for (const table of PAGE_INDEX_TABLES) db.run(`DELETE FROM ${table}`);
    await visitWithPauses(indexRows(), (row) => insertDocumentRow(db, row));
    return db.get<{ terms: number }>('SELECT count(*) AS terms FROM document_search_terms')?.terms ?? 0;
  });

/** Documents of older releases have no index. Looked for once for each page load, before the first search. */
export const ensureDocumentSearchTermsIndexed = runOnce(async () => {
  const missing = bookDb.get(
    `SELECT 1 FROM imported_documents d WHERE EXISTS (SELECT 1 FROM document_pages p WHERE p.document_id = d.id)
       AND NOT EXISTS (SELECT 1 FROM document_search_terms t WHERE t.document_id = d.id) LIMIT 1`,
  );
  if (missing) await reindexDocumentSearchTerms();
});
