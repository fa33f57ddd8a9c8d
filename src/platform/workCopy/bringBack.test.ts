import { deleteDB, openDB } from 'idb';
import { expect, test } from 'vitest';
import { bringBack, bringBackValue } from './bringBack';
import { LOG } from './changeLog';
import type { CopyHead, Entries } from './copyFormat';
import { entryOf, type Pieces } from './entries';
import type { HostCopy } from './hostCopy';
import { entryName } from './packedValues';

type Values = [key: IDBValidKey, value: unknown][];
/** By database. */
type Holdings = Record<string, Values>;

const SHAPE = {
  mark: { number: 7, word: 'x' },
  version: 1001,
  stores: ['data', 'blocks'].map((name) => ({ name, keyPath: null, autoIncrement: false, indexes: [] })),
};
const storeIn = (name: string) => (name === 'blocks' ? name : 'data');

async function fillBrowser(holdings: Holdings): Promise<void> {
  for (const [name, values] of Object.entries(holdings)) {
    await deleteDB(name);
    const db = await openDB(name, SHAPE.version, {
      upgrade(db) {
        db.createObjectStore(LOG, { autoIncrement: true });
        for (const { name } of SHAPE.stores) db.createObjectStore(name);
      },
    });
    for (const [key, value] of values) await db.put(storeIn(name), value, key);
    db.close();
  }
}

async function readBrowser(names: string[]): Promise<Holdings> {
  const found: Holdings = {};
  for (const name of names) {
    const db = await openDB(name);
    const store = storeIn(name);
    const keys = await db.getAllKeys(store);
    found[name] = await Promise.all(keys.map(async (key): Promise<Values[number]> => [key, await db.get(store, key)]));
    db.close();
  }
  return found;
}

/** A host whose disk has damaged the value under this key. */
async function hostWith(holdings: Holdings, damaged?: IDBValidKey): Promise<HostCopy> {
  const pieces: Pieces = new Map();
  const lost = new Set<string>();
  const copied = new Map<string, Entries>();
  for (const [name, values] of Object.entries(holdings)) {
    const entries: Entries = [];
    for (const [key, value] of values) {
      const entry = await entryOf(value, pieces);
      entries.push([entryName(storeIn(name), key), entry]);
      if (String(damaged) === String(key)) for (const digest of entry.flat()) lost.add(digest);
    }
    copied.set(name, entries);
  }
  const databases = Object.fromEntries(Object.keys(holdings).map((name) => [name, SHAPE]));
  const head: CopyHead = { id: 'copy', count: 1, time: 1, databases, isDamaged: false };
  const host: Partial<HostCopy> = {
    head: async () => head,
    entries: async (database) => copied.get(database) ?? [],
    damaged: async (digests) => digests.filter((digest) => lost.has(digest)),
    piece: async (digest) => (lost.has(digest) ? null : (pieces.get(digest) as Uint8Array<ArrayBuffer>)),
    setAside: async () => head,
  };
  return host as HostCopy;
}

test('what is damaged in the copy stays as the browser has it, though that is older', async () => {
  await fillBrowser({ sermons: Object.entries({ sermon: 'old sermon', note: 'old note' }) });
  const copy = { sermons: Object.entries({ sermon: 'a new sermon '.repeat(500), note: 'new note' }) };
  expect(await bringBack(await hostWith(copy, 'sermon'), 'browser')).toMatchObject({ isWhole: false });
  expect(await readBrowser(['sermons'])).toEqual({
    sermons: Object.entries({ note: 'new note', sermon: 'old sermon' }),
  });
});

test('what only the browser has outlives an end of the app while the rest is brought back', async () => {
  await fillBrowser({ sermons: Object.entries({ sermon: 'old sermon' }) });
  const host = await hostWith({ sermons: Object.entries({ sermon: 'a new sermon '.repeat(500) }) }, 'sermon');
  const cutOff = { ...host, piece: () => Promise.reject(new Error('the end')) };
  await expect(bringBack(cutOff, 'browser')).rejects.toThrow('the end');
  await bringBack(host, 'browser');
  expect(await readBrowser(['sermons'])).toEqual({ sermons: Object.entries({ sermon: 'old sermon' }) });
});

const large = (fill: number) => new Uint8Array(5000).fill(fill);
/** A file as it was stored whole, and a block that was changed since. */
const file = (fill: number, stamp: number): Values => Object.entries({ 'a.db': large(fill), 'a.db stamp': stamp });
const block = (stamp: number, number: number, fill: number): Values[number] => [['a.db', stamp, number], large(fill)];
const picture = (name: string): Values[number] => [`record-picture://lists/notes/url/png/${name}`, name];
const edit = (verse: number, kind: string): Values[number] => [
  ['KRV', 'Gen', 1, verse, kind],
  `${verse}${kind}`.repeat(999),
];
const CHECKSUM = Uint32Array.of(5000, ...large(1).slice(0, 600));

test.each<[string, Holdings, Holdings, IDBValidKey, Holdings]>([
  [
    'a file that only the browser still has keeps its own later changes',
    { files: file(1, 1), blocks: [block(1, 0, 11), block(1, 3, 13)] },
    { files: file(2, 2), blocks: [block(2, 0, 20)] },
    'a.db',
    { files: file(1, 1), blocks: [block(1, 0, 11), block(1, 3, 13), block(2, 0, 20)] },
  ],
  [
    'one that the copy has changed since takes those changes, and none of another state',
    { files: file(1, 1), blocks: [block(1, 0, 11), block(1, 3, 13)] },
    { files: file(1, 1), blocks: [block(1, 0, 12)] },
    'a.db',
    { files: file(1, 1), blocks: [block(1, 0, 12)] },
  ],
  [
    'a file does without its later changes when one of them is damaged',
    { files: file(1, 1), blocks: [block(1, 0, 11)] },
    { files: file(2, 2), blocks: [block(2, 0, 20), block(2, 1, 21)] },
    ['a.db', 2, 1],
    { files: file(2, 2), blocks: [block(1, 0, 11)] },
  ],
  [
    'an older list keeps the pictures that it names',
    { lists: [['notes', 'old'], picture('old')] },
    { lists: [['notes', 'new'.repeat(999)], picture('new')] },
    'notes',
    { lists: [['notes', 'old'], picture('new'), picture('old')] },
  ],
  [
    'a damaged edit of a verse takes no other one along, and none comes back that was deleted',
    { edits: [edit(1, 'deleted')] },
    { edits: [edit(1, 'note'), edit(1, 'text'), edit(2, 'text')] },
    edit(1, 'text')[0],
    { edits: [edit(1, 'note'), edit(2, 'text')] },
  ],
  [
    'what the browser has lost too is no better than what the copy has left',
    { files: [...file(1, 1), ['a.db checksum', CHECKSUM]] },
    { files: file(2, 2) },
    'a.db',
    { files: [['a.db', expect.any(Uint8Array)], file(2, 2)[1] as Values[number]] },
  ],
  [
    'a whole file does without its checksum',
    { files: [...file(1, 1), ['a.db checksum', CHECKSUM]] },
    { files: [...file(2, 2), ['a.db checksum', CHECKSUM]] },
    'a.db checksum',
    { files: file(2, 2) },
  ],
])('%s', async (_, browser, copy, damaged, expected) => {
  await fillBrowser(browser);
  expect(await bringBack(await hostWith(copy, damaged), 'browser')).toMatchObject({ isWhole: false });
  expect(await readBrowser(Object.keys(expected))).toEqual(expected);
});

test.each([
  ['an older file comes from the copy with the changes that belong to it', 1, [block(1, 0, 11), block(2, 0, 20)]],
  ['the same file comes back without changes that are older than those of the browser', 2, [block(2, 0, 20)]],
])('%s', async (_, stamp, blocks) => {
  await fillBrowser({ files: file(9, 2), blocks: [block(2, 0, 20)] });
  const host = await hostWith({ files: file(1, stamp), blocks: [block(stamp, 0, 11)] });
  expect(await bringBackValue(host, 'files', 'data', 'a.db')).toBe(1);
  expect(await readBrowser(['files', 'blocks'])).toEqual({ files: file(1, stamp), blocks });
});
