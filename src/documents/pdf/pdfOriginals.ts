/*
 * Keeps the bytes of one PDF for each document id in a browser database. A second save under an id
 * replaces the first, and loading gives a Uint8Array, or null where nothing is stored.
 */
import type { DBSchema } from 'idb';
import { recordDb } from '../../platform';

interface PdfOriginals extends DBSchema {
  pdfs: { key: string; value: Uint8Array | ArrayBuffer };
}

const connect = recordDb<PdfOriginals>({
  name: 'halvenmoor-pdf-originals',
  holds: 'work',
  version: 1,
  // The store has no key path, so each put must pass the document id as its key.
  upgrade: (db) => db.createObjectStore('pdfs'),
});

/**
 * An ArrayBuffer gets a view over the same memory, not a copy.
 */
const asBytes = (bytes: Uint8Array | ArrayBuffer) => (bytes instanceof Uint8Array ? bytes : new Uint8Array(bytes));

/** Keeps the file of a library document, so that its pages can be shown as they were printed. */
export async function savePdfOriginal(documentId: string, bytes: Uint8Array | ArrayBuffer): Promise<void> {
  await (await connect()).put('pdfs', asBytes(bytes), documentId);
}

export async function loadPdfOriginal(documentId: string): Promise<Uint8Array | null> {
  const bytes = await (await connect()).get('pdfs', documentId);
  return bytes ? asBytes(bytes) : null;
}

export async function deletePdfOriginal(documentId: string): Promise<void> {
  await (await connect()).delete('pdfs', documentId);
}
