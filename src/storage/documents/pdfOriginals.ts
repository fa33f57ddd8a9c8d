import type { DBSchema } from 'idb';
import { pickLocaleText, recordDb } from '../../platform';

interface PdfOriginals extends DBSchema {
  pdfs: { key: string; value: Uint8Array | ArrayBuffer };
}

const connect = recordDb<PdfOriginals>({
  name: 'halvenmoor-pdf-originals',
  holds: 'work',
  version: 1,
  upgrade: (db) => db.createObjectStore('pdfs'),
});

const asBytes = (bytes: Uint8Array | ArrayBuffer) => (bytes instanceof Uint8Array ? bytes : new Uint8Array(bytes));

const FAILURES = {
  open: ['PDF 원본 저장소를 열지 못했습니다.', 'Could not open the PDF original store.'],
  save: ['PDF 원본을 저장하지 못했습니다.', 'Could not save the PDF original.'],
  load: ['PDF 원본을 읽지 못했습니다.', 'Could not read the PDF original.'],
  delete: ['PDF 원본을 삭제하지 못했습니다.', 'Could not delete the PDF original.'],
} as const;

/** The browser doesn't always give a reason. */
const failedTo = (step: keyof typeof FAILURES) => (error: unknown) => {
  const [korean, english] = FAILURES[step];
  throw error ?? new Error(pickLocaleText(korean, english));
};
const open = () => connect().catch(failedTo('open'));

/** Keeps the file of a library document, so that its pages can be shown as they were printed. */
export async function savePdfOriginal(documentId: string, bytes: Uint8Array | ArrayBuffer): Promise<void> {
  await (await open()).put('pdfs', asBytes(bytes), documentId).catch(failedTo('save'));
}

export async function loadPdfOriginal(documentId: string): Promise<Uint8Array | null> {
  const bytes = await (await open()).get('pdfs', documentId).catch(failedTo('load'));
  return bytes ? asBytes(bytes) : null;
}

export async function deletePdfOriginal(documentId: string): Promise<void> {
  await (await open()).delete('pdfs', documentId).catch(failedTo('delete'));
}

/** What all originals weigh. One at a time is read: together they may be larger than the memory. */
export async function pdfOriginalsSize(): Promise<{ count: number; bytes: number }> {
  const { store } = (await open()).transaction('pdfs');
  const size = { count: 0, bytes: 0 };
  for (let original = await store.openCursor(); original; original = await original.continue()) {
    size.count += 1;
    size.bytes += original.value.byteLength;
  }
  return size;
}
