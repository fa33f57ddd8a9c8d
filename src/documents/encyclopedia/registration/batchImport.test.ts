import { expect, test, vi } from 'vitest';
import { sqliteDocumentLibraryListDocs, sqliteDocumentLibrarySaveDoc } from '../../../storage';
import { runPdfLibraryBatchImport } from './batchImport';
import { pendingBatchRow } from './batchRows';

vi.mock('../../../storage', async (load) => {
  const storage = await load<typeof import('../../../storage')>();
  return { ...storage, sqliteDocumentLibrarySaveDoc: vi.fn(storage.sqliteDocumentLibrarySaveDoc) };
});
vi.mock('../../pdf', async (load) => ({ ...(await load<typeof import('../../pdf')>()), withPdf: async () => 1 }));
vi.mock('../pageStore', () => ({ ensurePdfEncyclopediaSearchIndex: async () => ({ searchablePages: 1 }) }));

const importBook = () =>
  new Promise((onComplete) => {
    const row = pendingBatchRow(new File(['%PDF'], 'handbook.pdf'), 'handbook.pdf');
    runPdfLibraryBatchImport([row], { skipExisting: false, onUpdate() {}, onComplete });
  });

test('a book is stored a second time only when that was asked for, not when storing it failed', async () => {
  expect(await importBook()).toMatchObject({ completed: 1 });
  expect(await importBook()).toMatchObject({ completed: 1 });
  vi.mocked(sqliteDocumentLibrarySaveDoc).mockRejectedValueOnce(new Error('the disk is full'));
  expect(await importBook()).toMatchObject({ failed: 1 });
  expect(await sqliteDocumentLibraryListDocs()).toMatchObject({ total: 2 });
});
