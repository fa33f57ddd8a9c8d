import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../platform/ui';
import { saveEverything } from '../../shell';
import { sqliteDocumentLibraryGetPages, sqliteDocumentLibrarySaveDoc } from '../../storage';
import { BookPages } from './BookPages';

test('a correction that is still being typed is stored when the app ends, and when the page is closed', async () => {
  const id = 'typed';
  await sqliteDocumentLibrarySaveDoc({ id, title: '책' }, [{ pageNumber: 1, body: '처음' }]);
  const stored = async () => (await sqliteDocumentLibraryGetPages(id))[0]?.body;
  const { unmount } = render(<BookPages id={id} />, { wrapper: I18nProvider });
  const field = await screen.findByRole('textbox');
  fireEvent.change(field, { target: { value: '고친 글' } });
  await saveEverything();
  expect(await stored()).toBe('고친 글');
  fireEvent.change(field, { target: { value: '다시 고친 글' } });
  unmount();
  await vi.waitFor(async () => expect(await stored()).toBe('다시 고친 글'));
});
