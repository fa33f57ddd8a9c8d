import { expect, test } from 'vitest';
import { sqliteDocumentLibraryGetDoc, sqliteDocumentLibraryUpdateDoc } from '../../storage';
import { documentDraft, editDocument, parseDocumentForImport, saveDocumentToLibrary } from './documentDraft';

test('a document that is saved again keeps what was noted about it in the list', async () => {
  const basics = { category: 'general_book', language: 'ko' };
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
