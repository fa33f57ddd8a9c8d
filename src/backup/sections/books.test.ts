import { expect, test, vi } from 'vitest';
import { startServer } from '../../api/testing';
import type { Gathered } from '../archive/content';
import { books } from './books';

test('a backup tells of the books that the program keeps itself, and never fails for them', async () => {
  vi.stubGlobal('__KV_HOST__', { hasBooks: true });
  const counts = [{ totalBooks: 3 }, null];
  await startServer({ 'GET /api/books/metadata-stats': (_, response) => counts.shift() ?? void response.destroy() });
  vi.spyOn(console, 'warn').mockReturnValue();
  for (const expected of [{ vaultBooks: 3 }, {}]) {
    const into = { books: [], leftOut: {} } as unknown as Gathered;
    await books.read(into, {});
    expect(into.leftOut).toEqual(expected);
  }
});
