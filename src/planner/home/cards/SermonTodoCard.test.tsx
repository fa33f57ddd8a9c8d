import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '../../../api';
import { I18nProvider } from '../../../platform/ui';
import { SermonTodoCard } from './SermonTodoCard';

test('a to-do typed while the one before is still being saved is one of its own, and one that failed comes back', async () => {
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
  fail();
  await waitFor(() => expect(field.value).toBe('주보 만들기'));
  screen.getByRole('alert');
});
