import { openDB } from 'idb';
import { expect, test } from 'vitest';
import { bringBack } from './bringBack';
import { LOG } from './changeLog';
import type { CopyHead, Entries } from './copyFormat';
import { entryOf, type Pieces } from './entries';
import type { HostCopy } from './hostCopy';
import { entryName } from './packedValues';

test('what is damaged in the copy stays as the browser has it, though that is older', async () => {
  const name = 'sermons';
  const old = await openDB(name, 1001, {
    upgrade(db) {
      db.createObjectStore(LOG, { autoIncrement: true });
      db.createObjectStore('data');
    },
  });
  await old.put('data', 'old sermon', 'sermon');
  await old.put('data', 'old note', 'note');
  old.close();

  const pieces: Pieces = new Map();
  const entries: Entries = [
    [entryName('data', 'sermon'), await entryOf('a new sermon '.repeat(500), pieces)],
    [entryName('data', 'note'), await entryOf('new note', pieces)],
  ];
  const stores = [{ name: 'data', keyPath: null, autoIncrement: false, indexes: [] }];
  const databases = { [name]: { mark: { number: 7, word: 'x' }, version: 1001, stores } };
  const head: CopyHead = { id: 'copy', count: 1, time: 1, databases, isDamaged: false };
  const host: Partial<HostCopy> = {
    head: async () => head,
    entries: async (database) => (database === name ? entries : []),
    piece: async () => null,
    setAside: async () => head,
  };
  expect(await bringBack(host as HostCopy, 'browser')).toMatchObject({ isWhole: false });

  const db = await openDB(name);
  expect([await db.get('data', 'sermon'), await db.get('data', 'note')]).toEqual(['old sermon', 'new note']);
  db.close();
});
