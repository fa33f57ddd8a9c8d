import type { DBSchema } from 'idb';
import { afterEach, expect, test, vi } from 'vitest';
import { recordDb } from './recordDb';

interface Notes extends DBSchema {
  notes: { key: string; value: string };
}

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const notesDb = (name: string) =>
  recordDb<Notes>({ name, holds: 'work', version: 1, upgrade: (db) => db.createObjectStore('notes') });

test('a save that the browser never answers fails, and the next one has a new connection', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const connect = notesDb('silent');
  const first = await connect();
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const silent = Object.assign(new EventTarget(), { db: first, abort() {} });
  const begin = vi.spyOn(IDBDatabase.prototype, 'transaction').mockReturnValueOnce(silent as never);
  const ended = vi.fn();
  first.transaction('notes', 'readwrite').addEventListener('abort', ended);
  expect(begin).toHaveBeenCalledWith(['notes'], 'readwrite', { durability: 'strict' });
  vi.advanceTimersByTime(60_000);
  expect(ended).toHaveBeenCalledOnce();

  const second = await connect();
  expect(second).not.toBe(first);
  await second.put('notes', '태초에', 'a');
  expect(await second.get('notes', 'a')).toBe('태초에');
});

test('a read that is cut off fails only for who asked', async () => {
  const begin = vi.spyOn(IDBDatabase.prototype, 'transaction');
  const db = await notesDb('cut off')();
  const reading = db.get('notes', 'a');
  begin.mock.results.at(-1)!.value.abort();
  await expect(reading).rejects.toThrow();
});
