import { expect, test, vi } from 'vitest';
import * as platform from '../../platform';
import { bookDb } from '../book/browserSqliteStore';
import { browserDeleteResource, browserListResources, browserUpsertResource } from '../book/resourceRows';
import { browserDocumentLibraryPermanentDeleteDocs, browserDocumentLibrarySaveDoc } from '../documents/documentLibrary';
import { IMAGE_STORES } from '../images/imageRecords';
import { joinWork } from './joinWork';

test('the books and modules that only this browser had join those of the other one', async () => {
  await bookDb.open();
  const module = { title: '내 성경', category: 'bible', install_mode: 'bundled' as const };
  for (const code of ['mine', 'deleted there']) await browserUpsertResource({ ...module, code });
  const page = { pageNumber: 1, title: '', body: '한 번뿐인 문장' };
  for (const [id, lastModified] of [
    ['new', 2000],
    ['deleted there', 500],
  ] as const)
    await browserDocumentLibrarySaveDoc({ id, title: id, importDate: lastModified, lastModified }, [page]);
  const own = await bookDb.export();
  await browserDocumentLibraryPermanentDeleteDocs(['new', 'deleted there']);
  for (const code of ['mine', 'deleted there']) await browserDeleteResource(code);

  vi.spyOn(platform, 'joinWorkApart').mockImplementation(async (joinFiles) => {
    const stored = { [IMAGE_STORES.main.name]: [['book.db', own]], [IMAGE_STORES.modules.name]: [['mine', own]] };
    const work = {
      since: () => 1000,
      async *values(database: string) {
        for (const [key, value] of stored[database] ?? []) yield { store: '', key: String(key), value };
      },
    };
    expect(await joinFiles(work)).toMatchObject({ joined: 1 });
    // A join that was cut off begins again.
    expect(await joinFiles(work)).toMatchObject({ joined: 0 });
  });
  await joinWork(() => {});
  expect(bookDb.all('SELECT document_id, body FROM document_pages')).toEqual([
    { document_id: 'new', body: '한 번뿐인 문장' },
  ]);
  expect((await browserListResources({})).map(({ code }) => code)).toEqual(['mine']);
});
