// A book of the document library has a row among the modules, but lives in the library. What happens to the row must
// happen there too, else the book would come back at the next listing.

import {
  isPdfDocCode,
  pdfDocIdFromCode,
  sqliteDocumentLibraryGetDoc,
  sqliteDocumentLibraryPermanentDeleteDocs,
  sqliteDocumentLibraryRestoreDocs,
  sqliteDocumentLibrarySoftDeleteDocs,
  sqliteDocumentLibraryUpdateDoc,
} from '../storage';
import { deletePdfOriginal } from '../storage/documents';

const forBook = (change: (id: string) => Promise<unknown>) => async (code: string) => {
  if (isPdfDocCode(code)) await change(pdfDocIdFromCode(code));
};

export const trashLibraryBook = forBook((id) => sqliteDocumentLibrarySoftDeleteDocs([id]));
export const restoreLibraryBook = forBook((id) => sqliteDocumentLibraryRestoreDocs([id]));
export const deleteLibraryBook = forBook(async (id) => {
  await sqliteDocumentLibraryPermanentDeleteDocs([id]);
  await deletePdfOriginal(id);
});

/** The reader's lists and searches name a book as the library does. */
export const updateLibraryBook = (code: string, changes: { title: string; language?: string | null }): Promise<void> =>
  forBook(async (id) => {
    if (await sqliteDocumentLibraryGetDoc(id)) await sqliteDocumentLibraryUpdateDoc(id, changes);
  })(code);
