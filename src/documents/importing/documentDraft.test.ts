import { expect, onTestFinished, test, vi } from 'vitest';
import {
  sqliteDocumentLibraryGetDoc,
  sqliteDocumentLibraryListDocs,
  sqliteDocumentLibrarySoftDeleteDocs,
  sqliteDocumentLibraryUpdateDoc,
} from '../../storage';
import { documentDraft, editDocument, parseDocumentForImport, saveDocumentToLibrary } from './documentDraft';

const basics = { category: 'general_book', language: 'ko' };

test('a document that is saved again keeps what was noted about it in the list', async () => {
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
  expect(documentDraft.getState()).toMatchObject({ isSaved: false, error: undefined, note: expect.any(String) });
  expect((await sqliteDocumentLibraryListDocs()).docs.filter(({ title }) => title === '소망')).toMatchObject([{ id }]);
});
