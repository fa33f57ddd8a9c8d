import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '../../../api';
import { I18nProvider } from '../../../platform/ui';
import { SermonTodoCard } from './SermonTodoCard';

test.each([
  ['', '주보 만들기'],
  ['전화하기', '주보 만들기 전화하기'],
])('a to-do that failed comes back, with what was typed while it was being saved: "%s"', async (next, left) => {
  let fail = () => {};
  vi.spyOn(api, 'saveSermonTodo').mockReturnValueOnce(
    new Promise((_, reject) => {
      fail = () => reject(new Error('no space'));
    }),
  );
  const data = { todos: [], todosFailed: false, loadTodos: async () => {} };
  render(<SermonTodoCard title="할 일" className="" data={data} />, { wrapper: I18nProvider });
  const field = screen.getByRole<HTMLInputElement>('textbox');
  fireEvent.change(field, { target: { value: '주보 만들기' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(field.value).toBe('');
  fireEvent.change(field, { target: { value: next } });
  fail();
  await waitFor(() => expect(field.value).toBe(left));
  screen.getByRole('alert');
});
