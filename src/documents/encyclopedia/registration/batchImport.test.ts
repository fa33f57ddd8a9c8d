import { expect, test, vi } from 'vitest';
import {
  sqliteDocumentLibraryListDocs,
  sqliteDocumentLibrarySaveDoc,
  sqliteDocumentLibrarySoftDeleteDocs,
} from '../../../storage';
import { runPdfLibraryBatchImport } from './batchImport';
import { type BatchImportRow, pendingBatchRow } from './batchRows';
import { bringBackBook } from './registerPdf';

vi.mock('../../../storage', async (load) => {
  const storage = await load<typeof import('../../../storage')>();
  return { ...storage, sqliteDocumentLibrarySaveDoc: vi.fn(storage.sqliteDocumentLibrarySaveDoc) };
});
vi.mock('../../pdf', async (load) => ({ ...(await load<typeof import('../../pdf')>()), withPdf: async () => 1 }));
vi.mock('../pageStore', () => ({ ensurePdfEncyclopediaSearchIndex: async () => ({ searchablePages: 1 }) }));

const importBook = (onUpdate = (_row: BatchImportRow) => {}) =>
  new Promise((onComplete) => {
    const row = pendingBatchRow(new File(['%PDF'], 'handbook.pdf'), 'handbook.pdf');
    runPdfLibraryBatchImport([row], { skipExisting: false, onUpdate, onComplete });
  });

test('a book is stored a second time only when that was asked for, not when storing it failed', async () => {
  expect(await importBook()).toMatchObject({ completed: 1 });
  expect(await importBook()).toMatchObject({ completed: 1 });
  vi.mocked(sqliteDocumentLibrarySaveDoc).mockRejectedValueOnce(new Error('the disk is full'));
  expect(await importBook()).toMatchObject({ failed: 1 });
  expect(await sqliteDocumentLibraryListDocs()).toMatchObject({ total: 2 });
});

test('a book in the trash gets no copy beside it, and can be taken out', async () => {
  const { docs } = await sqliteDocumentLibraryListDocs();
  const ids = docs.map(({ id }) => id);
  await sqliteDocumentLibrarySoftDeleteDocs(ids);
  let last: BatchImportRow | undefined;
  for (let times = 0; times < 2; times++)
    expect(await importBook((row) => (last = row))).toMatchObject({ completed: 0, skipped: 1 });
  expect(ids).toContain(last?.trashedId);
  await bringBackBook(last?.trashedId ?? '');
  expect(await sqliteDocumentLibraryListDocs()).toMatchObject({ total: 1 });
});
