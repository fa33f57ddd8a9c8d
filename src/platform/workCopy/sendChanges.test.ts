import { openDB } from 'idb';
import { expect, test } from 'vitest';
import { checksumKey, putChecked } from '../settings/checkedValues';
import { allChanges, type Change, LOG } from './changeLog';
import type { Commit, CopyHead, Entries } from './copyFormat';
import type { HostCopy } from './hostCopy';
import { entryName } from './packedValues';
import { sendTo } from './sendChanges';

const PICTURE = 'record-picture://work/notes/url/png/old';

test.each([
  ['a file that is stored anew takes the blocks and pictures of the old one along', false],
  ['while the new file is damaged, the copy keeps the old one with its blocks and pictures', true],
])('%s', async (_, isDamaged) => {
  const db = await openDB(`work ${isDamaged}`, 1001, {
    upgrade(db) {
      db.createObjectStore(LOG, { autoIncrement: true });
      for (const store of ['files', 'blocks']) db.createObjectStore(store);
    },
  });
  const writing = db.transaction('files', 'readwrite');
  await putChecked(writing.store, 'a.db', Uint8Array.of(1, 2, 3, 4));
  if (isDamaged) await writing.store.put(Uint8Array.of(1, 2, 3, 5), 'a.db');
  await writing.done;
  const changes: Omit<Change, 'word'>[] = [
    ...['a.db', checksumKey('a.db'), PICTURE, 'deleted'].map((key) => ({ store: 'files', key })),
    { store: 'blocks' },
  ];
  for (const change of changes) await db.add(LOG, { ...change, word: 'x' });
  expect(await db.count(LOG, allChanges())).toBe(changes.length);

  const block = entryName('blocks', ['a.db', 1, 0]);
  const copied: Entries = [[block, ['']]];
  const mark = { number: 0, word: '' };
  const head: CopyHead = {
    id: 'copy',
    count: 1,
    time: 1,
    isDamaged: false,
    databases: { [db.name]: { mark, version: 1001, stores: [] } },
  };
  const commits: Commit[] = [];
  const host: Partial<HostCopy> = {
    entries: async (name) => (name === db.name ? copied : []),
    commit: async (commit) => {
      commits.push(commit);
      return head;
    },
  };
  await sendTo(host as HostCopy, head, [db], { browser: 'browser', changedAt: 1, values: [] });
  db.close();
  const sent = new Map(commits[0]?.databases[db.name]?.entries);
  expect(sent.get(entryName('files', 'deleted'))).toBeNull();
  const parts = [block, entryName('files', PICTURE)];
  expect(parts.map((name) => sent.get(name))).toEqual(isDamaged ? [undefined, undefined] : [null, null]);
  expect(sent.has(entryName('files', 'a.db'))).toBe(!isDamaged);
});
