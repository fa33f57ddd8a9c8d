import { expect, test, vi } from 'vitest';
import * as platform from '../../platform';
import { bookDb } from '../book/browserSqliteStore';
import { browserDeleteResource, browserListResources, browserUpsertResource } from '../book/resourceRows';
import { browserDocumentLibraryPermanentDeleteDocs, browserDocumentLibrarySaveDoc } from '../documents/documentLibrary';
import { readDomainDbSnapshot } from '../domains/domainSnapshots';
import { ideaTables } from '../domains/ideaTables';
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

test('a note that was changed only here comes back with its photo, though the other browser has deleted both', async () => {
  const note = {
    id: 'note',
    updatedAt: '',
    deletedAt: '',
    kind: 'image',
    year: 2026,
    month: 1,
    images: [{ blobId: 'photo' }],
  };
  const fileWith = async (text: string) => {
    const written = { ...note, text };
    await ideaTables.change({ put: [written] });
    return (await readDomainDbSnapshot(['idea-bank']))['idea-bank'];
  };
  await ideaTables.putBlob('photo', Uint8Array.of(1, 2, 3));
  await ideaTables.putBlob('photo of another note', Uint8Array.of(4));
  const [before, own] = [await fileWith('처음'), await fileWith('고친 말')];
  await ideaTables.change({ remove: ['note'], removeBlobs: ['photo', 'photo of another note'] });

  vi.spyOn(platform, 'joinWorkApart').mockImplementation(async (joinFiles) => {
    const stored = (value: Uint8Array) =>
      async function* (database: string) {
        if (database === IMAGE_STORES.domains.name) yield { store: '', key: 'idea-bank.db', value, before: undefined };
      };
    const work = { values: stored(own), valuesBefore: stored(before), changes: stored(own) };
    expect(await joinFiles(work)).toMatchObject({ joined: 1 });
  });
  await joinWork(() => {});
  expect(await ideaTables.readItems()).toHaveLength(1);
  expect(await ideaTables.blobSizes()).toEqual([{ id: 'photo', size: 3 }]);
});
