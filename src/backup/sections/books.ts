import { api } from '../../api';
import { isBooksFeatureEnabled, isPlainObject } from '../../platform';
import {
  addBookRows,
  checkBookRows,
  listLibraryBooks,
  readBookRows,
  sqliteDocumentLibraryPermanentDeleteDocs,
} from '../../storage';
import { deletePdfOriginal, loadPdfOriginal, savePdfOriginal } from '../../storage/documents';
import type { Bytes } from '../archive/content';
import type { Section } from './section';

/** The program keeps these itself, in its data folder; the PDF files are the user's own. */
async function countVaultBooks(): Promise<number> {
  if (!isBooksFeatureEnabled()) return 0;
  // No backup fails for want of this number.
  const answer = await api.getMetadataStats().catch(console.warn);
  return isPlainObject(answer?.data) ? Number(answer.data.totalBooks) || 0 : 0;
}

/** PDF books with their notes and corrected pages. A book that is there stays; the snapshot names the new ones. */
export const books: Section<string[]> = {
  name: 'books',

  async count(into) {
    into.books = (await listLibraryBooks()).length;
  },

  async read(into, { includeImportedModules, signal }) {
    const ofVault = await countVaultBooks();
    if (ofVault) into.leftOut.vaultBooks = ofVault;
    const listed = await listLibraryBooks();
    if (!includeImportedModules) {
      if (listed.length) into.leftOut.books = listed.length;
      return;
    }
    for (const { id } of listed) {
      signal?.throwIfAborted();
      const original = await loadPdfOriginal(id);
      const rows = new Blob([JSON.stringify(await readBookRows(id))]);
      into.books.push({ id, rows, original: original && new Blob([original as Bytes]) });
    }
  },

  async check({ books = [] }) {
    for (const { id, rows } of books) await checkBookRows(id, rows);
  },

  async snapshot({ books = [] }) {
    const present = books.length ? await listLibraryBooks() : [];
    const isNew = ({ id, rows }: (typeof books)[number]) =>
      !present.some((it) => it.id === id || (it.checksum && it.checksum === rows.imported_documents?.[0]?.checksum));
    return books.filter(isNew).map(({ id }) => id);
  },

  async replace({ books = [] }, newIds) {
    for (const { id, rows, original } of books.filter(({ id }) => newIds.includes(id))) {
      await addBookRows(rows);
      if (original) await savePdfOriginal(id, await original.arrayBuffer());
    }
  },

  async putBack(newIds) {
    await sqliteDocumentLibraryPermanentDeleteDocs(newIds);
    for (const id of newIds) await deletePdfOriginal(id);
  },
};
