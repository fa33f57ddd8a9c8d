/*
 * Checks that what is typed into the page and book forms isn't lost when the app ends, the page
 * turns or the form goes. The tests render the real components over the real storage functions and
 * read the result back from storage. Each test uses a book id of its own, so their stored data
 * don't mix.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { saveEverything } from '../../shell';
import {
  sqliteDocumentLibraryGetPages,
  sqliteDocumentLibraryGetVersionHistory,
  sqliteDocumentLibrarySaveDoc,
} from '../../storage';
import { BookForm } from './BookForm';
import { BookPages } from './BookPages';

test('a correction that is still being typed is stored when the app ends, and when the page is closed', async () => {
  const id = 'typed';
  await sqliteDocumentLibrarySaveDoc({ id, title: '책' }, [{ pageNumber: 1, body: '처음' }]);
  const stored = async () => (await sqliteDocumentLibraryGetPages(id))[0]?.body;
  const { unmount } = render(<BookPages id={id} />, { wrapper: I18nProvider });
  const field = await screen.findByRole('textbox');
  fireEvent.change(field, { target: { value: '고친 글' } });
  // The field hasn't been left, so no blur has stored the text; it must come from the hook that
  // BookPages registers for the app's end.
  await saveEverything();
  expect(await stored()).toBe('고친 글');
  fireEvent.change(field, { target: { value: '다시 고친 글' } });
  unmount();
  // Unmounting starts the store without waiting for it, hence the polling.
  await vi.waitFor(async () => expect(await stored()).toBe('다시 고친 글'));
});

test('a correction stays in sight when that of the next page is stored at the same time', async () => {
  const pages = ['하나', '둘'].map((body, at) => ({ pageNumber: at + 1, body }));
  await sqliteDocumentLibrarySaveDoc({ id: 'two', title: '책' }, pages);
  const { unmount } = render(<BookPages id="two" />, { wrapper: I18nProvider });
  fireEvent.change(await screen.findByDisplayValue('하나'), { target: { value: '첫째' } });
  const [back, next] = screen.getAllByRole('button') as [HTMLElement, HTMLElement];
  // Turning the page removes the first field without a blur, which starts its store; the blur
  // below starts the second while the first may still be running.
  fireEvent.click(next);
  const second = screen.getByDisplayValue('둘');
  fireEvent.change(second, { target: { value: '둘째' } });
  fireEvent.blur(second);
  const stored = async () => (await sqliteDocumentLibraryGetPages('two')).map(({ body }) => body);
  await vi.waitFor(async () => expect(await stored()).toEqual(['첫째', '둘째']));
  await vi.waitFor(() => {
    // Going forth and back mounts the first page's field afresh, so the text must come from the
    // state of BookPages. Each retry repeats the whole round.
    for (const button of [next, back]) fireEvent.click(button);
    expect(screen.getByDisplayValue('첫째')).toBeTruthy();
  });
  unmount();
});

test('a correction is in sight when the user turns back before it is stored, and can be taken back', async () => {
  const pages = ['하나', '둘'].map((body, at) => ({ pageNumber: at + 1, body }));
  await sqliteDocumentLibrarySaveDoc({ id: 'back', title: '책' }, pages);
  const { unmount } = render(<BookPages id="back" />, { wrapper: I18nProvider });
  fireEvent.change(await screen.findByDisplayValue('하나'), { target: { value: '첫째' } });
  const [back, next] = screen.getAllByRole('button') as [HTMLElement, HTMLElement];
  for (const button of [next, back]) fireEvent.click(button);
  // Looked up at once, without waiting, because the correction must show before the store has
  // answered.
  const first = screen.getByDisplayValue('첫째');
  fireEvent.change(first, { target: { value: '하나' } });
  unmount();
  const stored = async () => (await sqliteDocumentLibraryGetVersionHistory('back', 1)).length;
  // The final text equals the first one, so it alone would prove nothing. Two earlier versions
  // show that both writes took place: 하나 to 첫째, then 첫째 back to 하나.
  await vi.waitFor(async () => expect(await stored()).toBe(2));
  expect((await sqliteDocumentLibraryGetPages('back'))[0]?.body).toBe('하나');
});

test('the page is held while a note on a book is not saved', async () => {
  // The category is needed, as the form keeps its save button disabled without one.
  await sqliteDocumentLibrarySaveDoc({ id: 'noted', title: '책', categories: ['general_book'] }, []);
  // dispatchEvent returns false once a listener has prevented a cancelable event, so false means
  // that the page is held.
  const goes = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
  const close = vi.fn();
  const { unmount } = render(<BookForm id="noted" onClose={close} />, { wrapper: I18nProvider });
  const note = await screen.findByLabelText(/메모/);
  expect(goes()).toBe(true);
  fireEvent.change(note, { target: { value: '3장을 다시 읽기' } });
  expect(goes()).toBe(false);
  fireEvent.click(screen.getByRole('button', { name: '저장' }));
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  unmount();
  // The mocked close removes nothing, so the form is unmounted by hand before the guard is tested
  // again.
  expect(goes()).toBe(true);
});
