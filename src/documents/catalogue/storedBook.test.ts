import { expect, test } from 'vitest';
import { listUserImportsForManage, trashRegisteredModules, updateUserImportMetadata } from '../../modules';
import { pdfDocCode, sqliteDocumentLibraryGetDoc, sqliteDocumentLibrarySaveDoc } from '../../storage';
import { announceBook } from '../encyclopedia/registration';
import { formFromStored } from './catalogue';
import { saveBookForm } from './storedBook';

test('a book of any kind is listed, changed and thrown away in the list and the library alike', async () => {
  const id = 'sermon-craft';
  const book = { id, title: '설교학', categories: ['general_book'], sourceFile: '설교학.hwp' };
  const stored = async () => {
    const row = await sqliteDocumentLibraryGetDoc(id);
    if (!row) throw new Error('the book is gone');
    return row;
  };
  const listed = async () => (await listUserImportsForManage(9, 'active', true)).map(({ title }) => title);
  await sqliteDocumentLibrarySaveDoc(book, [{ pageNumber: 1, body: '본문은 하나의 중심을 갖는다.' }]);
  await announceBook(book);
  expect(await listed()).toEqual(['설교학']);

  await saveBookForm(id, { ...formFromStored(await stored()), title: '설교의 길', authors: '김하늘, 이바다' });
  expect(await listed()).toEqual(['설교의 길']);
  expect((await stored()).authors).toEqual(['김하늘', '이바다']);

  await updateUserImportMetadata(pdfDocCode(id), { title: '길' });
  expect((await stored()).title).toBe('길');
  await trashRegisteredModules([{ code: pdfDocCode(id) }]);
  expect([await listed(), Boolean((await stored()).deleted_at)]).toEqual([[], true]);
});
