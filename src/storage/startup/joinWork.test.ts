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
  const save = (id: string) =>
    browserDocumentLibrarySaveDoc({ id, title: id, importDate: 500, lastModified: 500 }, [page]);
  await save('deleted there');
  const before = await bookDb.export();
  await save('new');
  const own = await bookDb.export();
  await browserDocumentLibraryPermanentDeleteDocs(['new', 'deleted there']);
  for (const code of ['mine', 'deleted there']) await browserDeleteResource(code);

  vi.spyOn(platform, 'joinWorkApart').mockImplementation(async (joinFiles) => {
    const stored = (key: string, value: unknown) =>
      async function* (database: string) {
        const holds = key === 'mine' ? IMAGE_STORES.modules : IMAGE_STORES.main;
        if (database === holds.name) yield { store: '', key, value, before: undefined };
      };
    const work = {
      values: stored('book.db', own),
      valuesBefore: stored('book.db', before),
      changes: stored('mine', own),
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
