import { notifyUserImportChanged } from '../../modules';
import { sqliteDocumentLibraryGetDoc, sqliteDocumentLibraryUpdateDoc, sqliteFlushPersist } from '../../storage';
import { publishEncyclopediaPdfToRegistry } from '../encyclopedia/registration';
import { activeRecordOf } from '../encyclopedia/storedRecord';
import { type BookFormFields, formFromStored, recordFromForm } from './catalogue';

export async function loadBookForm(id: string): Promise<BookFormFields | null> {
  const book = await sqliteDocumentLibraryGetDoc(id);
  return book && formFromStored(book);
}

/** Changes what is known of a book, here and where it is listed among the modules. */
export async function saveBookForm(id: string, form: BookFormFields): Promise<void> {
  await sqliteDocumentLibraryUpdateDoc(id, recordFromForm(form));
  const book = await activeRecordOf(id);
  if (!book) return;
  const row = await publishEncyclopediaPdfToRegistry(book);
  await sqliteFlushPersist();
  await notifyUserImportChanged(row);
}
