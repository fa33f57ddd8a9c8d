import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { SearchForm } from './SearchForm';
import { useResourceSearch } from './useResourceSearch';

const run = vi.fn(() => new Promise<void>(() => {}));
const Panel = () => <SearchForm search={useResourceSearch(run)} placeholder="찾을 말" />;

test('the next question can be asked while a search still runs', () => {
  render(<Panel />, { wrapper: I18nProvider });
  for (const value of ['아론', '모세']) {
    fireEvent.change(screen.getByRole('searchbox'), { target: { value } });
    fireEvent.click(screen.getByRole('button', { name: '검색' }));
  }
  expect(run.mock.calls).toMatchObject([
    [{ query: '아론', signal: { aborted: true } }],
    [{ query: '모세', signal: { aborted: false } }],
  ]);
});
