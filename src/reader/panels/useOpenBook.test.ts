import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useOpenBook } from './useOpenBook';

const destroy = vi.hoisted(() => vi.fn(async () => {}));
vi.mock('../../storage/documents', async (original) => ({
  ...(await original<object>()),
  loadPdfOriginal: async () => new Uint8Array(1),
}));
vi.mock('../../documents/pdf', () => ({
  loadPdfjsModule: async () => ({}),
  createPdfDocumentLoadingTask: () => ({ promise: Promise.resolve({ numPages: 3, loadingTask: { destroy } }) }),
}));

test('a book that is ready only after it was closed stays closed, and lets go of its file', async () => {
  const { result } = renderHook(useOpenBook);
  await act(async () => {
    const opening = result.current.open('pdfdoc:late', '늦은 책', 1);
    result.current.close();
    await opening;
  });
  expect(result.current.book).toBeNull();
  expect(destroy).toHaveBeenCalledOnce();

  await act(() => result.current.open('pdfdoc:book', '책', 2));
  expect(result.current.book).toMatchObject({ page: 2, pages: { length: 3 } });
  expect(destroy).toHaveBeenCalledOnce();
});
