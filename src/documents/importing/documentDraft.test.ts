import { expect, onTestFinished, test, vi } from 'vitest';
import {
  sqliteDocumentLibraryGetDoc,
  sqliteDocumentLibraryGetPages,
  sqliteDocumentLibraryListDocs,
  sqliteDocumentLibrarySearch,
  sqliteDocumentLibrarySoftDeleteDocs,
  sqliteDocumentLibraryUpdateDoc,
  sqliteDocumentLibraryUpdatePageText,
} from '../../storage';
import { documentDraft, editDocument, parseDocumentForImport, saveDocumentToLibrary } from './documentDraft';

const basics = { category: 'general_book', language: 'ko' };

test('a document that is saved again keeps what was noted about it in the list, also from the trash', async () => {
  await parseDocumentForImport(new File(['은혜는 값없이 온다.'], '은혜.txt'));
  await saveDocumentToLibrary(basics);
  const { id } = documentDraft.getState();
  await sqliteDocumentLibraryUpdateDoc(id, { userNotes: '3장을 다시 읽기', description: '은혜론' });
  editDocument({ title: '은혜의 글' });
  await saveDocumentToLibrary(basics);
  expect(documentDraft.getState()).toMatchObject({ isSaved: true, error: undefined });
  expect(await sqliteDocumentLibraryGetDoc(id)).toMatchObject({
    title: '은혜의 글',
    user_notes: '3장을 다시 읽기',
    description: '은혜론',
  });

  await sqliteDocumentLibrarySoftDeleteDocs([id]);
  editDocument({ title: '은혜의 말' });
  await saveDocumentToLibrary(basics);
  expect(await sqliteDocumentLibraryGetDoc(id)).toMatchObject({
    title: '은혜의 말',
    user_notes: '3장을 다시 읽기',
    deleted_at: null,
  });
});

test('a document that is saved again keeps what was corrected in the list, but for what is typed here', async () => {
  await parseDocumentForImport(new File(['사랑은 오래 참고 온유하다.'], '사랑.txt'));
  await saveDocumentToLibrary(basics);
  const { id, details } = documentDraft.getState();
  await sqliteDocumentLibraryUpdateDoc(id, { title: '사랑의 장', authors: ['바울'], publisher: '고린도' });
  await sqliteDocumentLibraryUpdatePageText(id, 1, '사랑은 오래 참고, 사랑은 온유하며');
  const bodyOf = async () => (await sqliteDocumentLibraryGetPages(id)).map(({ body }) => body);
  editDocument({ details: { ...details, publisher: '에베소' } });
  await saveDocumentToLibrary(basics);
  expect(await sqliteDocumentLibraryGetDoc(id)).toMatchObject({
    title: '사랑의 장',
    authors: ['바울'],
    publisher: '에베소',
  });
  expect(await bodyOf()).toEqual(['사랑은 오래 참고, 사랑은 온유하며']);
  editDocument({ pages: ['사랑은 언제까지나 떨어지지 아니한다.'] });
  await saveDocumentToLibrary(basics);
  expect(await bodyOf()).toEqual(['사랑은 언제까지나 떨어지지 아니한다.']);
});

test('a document is found by its subjects as a PDF book is, however they are written in it', async () => {
  await parseDocumentForImport(new File(['믿음으로 의롭다 하심을 받아 하나님 나라를 얻는다.'], '로마서 읽기.txt'));
  await saveDocumentToLibrary(basics);
  for (const word of ['칭의', '하나님나라'])
    expect(await sqliteDocumentLibrarySearch({ pageResults: true }, word), word).toMatchObject([
      { title: '로마서 읽기 - 1' },
    ]);
});

test('the page is held until a corrected document is stored', async () => {
  const goes = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
  await parseDocumentForImport(new File(['믿음은 바라는 것들의 실상이다.'], '믿음.txt'));
  editDocument({ title: '믿음의 글' });
  const saving = saveDocumentToLibrary(basics);
  expect(goes()).toBe(false);
  await saving;
  expect(goes()).toBe(true);
});

test('a document that lies in the trash is offered from there', async () => {
  vi.stubGlobal('confirm', () => true);
  onTestFinished(() => void vi.unstubAllGlobals());
  const file = new File(['소망은 부끄럽게 하지 않는다.'], '소망.txt');
  await parseDocumentForImport(file);
  await saveDocumentToLibrary(basics);
  const { id } = documentDraft.getState();
  await sqliteDocumentLibrarySoftDeleteDocs([id]);
  await parseDocumentForImport(file);
  await saveDocumentToLibrary(basics);
  expect(documentDraft.getState()).toMatchObject({ isSaved: false, error: undefined, note: expect.any(Function) });
  expect((await sqliteDocumentLibraryListDocs()).docs.filter(({ title }) => title === '소망')).toMatchObject([{ id }]);
});
