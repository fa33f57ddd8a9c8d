import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { startServer } from '../../api/testing';
import { I18nProvider } from '../../platform/ui';
import { BookTable } from './BookTable';
import { BookShelf } from './bookShelf';
import { BookFieldsForm } from './detail/BookFieldsForm';

const waiting = { id: 7, filename: 'a.pdf', title: '', author: '' };
const found = { ...waiting, title: '창세기 강해', author: '김은혜', published_date: '2019' };
const forms = {
  row: (shelf: BookShelf, book: typeof waiting) => <BookTable shelf={shelf} books={[book]} />,
  'opened book': (shelf: BookShelf, book: typeof waiting) => (
    <BookFieldsForm shelf={shelf} book={book} subjects={[]} onChanged={() => {}} onDone={() => {}} />
  ),
};

test.each(Object.entries(forms))('what is found while the form of the %s is open stays', async (_, form) => {
  const received = await startServer({ 'PATCH /api/books/7': () => ({}) });
  const shelf = Object.assign(new BookShelf(), { loadSubjects: async () => {} });
  const { rerender } = render(form(shelf, waiting), { wrapper: I18nProvider });
  const edit = screen.queryByRole('button', { name: '수정' });
  if (edit) fireEvent.click(edit);
  fireEvent.change(await screen.findByRole('textbox', { name: '메모' }), { target: { value: '두 번 읽음' } });
  rerender(form(shelf, found));
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: '저자' }).value).toBe('김은혜');
  fireEvent.submit(screen.getByRole('textbox', { name: '메모' }));
  const sent = () => received.find(({ route }) => route.startsWith('PATCH'))?.body;
  await expect.poll(sent).toEqual({ notes: '두 번 읽음' });
});

test('what was typed in one row does not go unasked when another is opened', async () => {
  const asked = vi.fn(() => false);
  vi.stubGlobal('confirm', asked);
  render(<BookTable shelf={new BookShelf()} books={[waiting, { ...found, id: 8 }]} />, { wrapper: I18nProvider });
  fireEvent.click(screen.getAllByRole('button', { name: '수정' })[0] as HTMLElement);
  const notes = await screen.findByRole<HTMLInputElement>('textbox', { name: '메모' });
  fireEvent.change(notes, { target: { value: '두 번 읽음' } });
  fireEvent.click(screen.getByRole('button', { name: '수정' }));
  await expect.poll(() => asked.mock.calls.length).toBe(1);
  expect(screen.getByRole<HTMLInputElement>('textbox', { name: '메모' }).value).toBe('두 번 읽음');
});
