import { api } from '../../api';
import { bookTexts } from '../../i18n';
import { pickTexts, showAlertDialog, showConfirmDialog } from '../../platform';
import type { BookShelf } from './bookShelf';
import { bookTitle, failureOf } from './vaultBook';

type Failure = 'deleteFailed' | 'restoreFailed' | 'trashFailed';

async function change(shelf: BookShelf, failure: Failure, write: () => Promise<unknown>): Promise<void> {
  try {
    await write();
    shelf.state.setState({ selection: new Set() });
  } catch (error) {
    void showAlertDialog([pickTexts(bookTexts).errors[failure], failureOf(error)].filter(Boolean).join('\n'));
  }
  // A part of them may be done.
  shelf.reload();
}

const agreed = (question: 'emptyConfirm' | 'eraseConfirm' | 'eraseAllConfirm' | 'deleteAllConfirm', title?: string) => {
  const { trash } = pickTexts(bookTexts);
  const confirmLabel = question === 'deleteAllConfirm' ? trash.deleteAll : trash.erase;
  return showConfirmDialog({ title, message: trash[question], confirmLabel, tone: 'danger' });
};

const texts = (ids: readonly number[]) => ids.map(String);

export const trashBook = (shelf: BookShelf, id: number): Promise<void> =>
  change(shelf, 'deleteFailed', () => api.deleteBook(String(id)));

export const undoRecentDelete = (shelf: BookShelf): Promise<void> =>
  change(shelf, 'restoreFailed', () =>
    Promise.all(shelf.state.getState().recentlyDeleted.map((id) => api.restoreBook(String(id)))),
  );

export const restoreBooks = (shelf: BookShelf, ids: readonly number[]): Promise<void> =>
  change(shelf, 'restoreFailed', () => api.restoreLibraryBooks(texts(ids)));

export async function trashBooks(shelf: BookShelf, ids: readonly number[], { all = false } = {}): Promise<void> {
  if (ids.length && (!all || (await agreed('deleteAllConfirm'))))
    await change(shelf, 'deleteFailed', () => api.deleteLibraryBooks(texts(ids)));
}

export async function eraseBooks(shelf: BookShelf, ids: readonly number[], { all = false } = {}): Promise<void> {
  const book = ids.length === 1 && shelf.state.getState().books.find(({ id }) => id === ids[0]);
  if (ids.length && (await agreed(all ? 'eraseAllConfirm' : 'eraseConfirm', book ? bookTitle(book) : undefined)))
    await change(shelf, 'deleteFailed', () => api.permanentlyDeleteLibraryBooks(texts(ids)));
}

export async function emptyBookTrash(shelf: BookShelf): Promise<void> {
  // Without ids the whole trash is meant.
  if (await agreed('emptyConfirm')) await change(shelf, 'trashFailed', () => api.permanentlyDeleteLibraryBooks());
}
