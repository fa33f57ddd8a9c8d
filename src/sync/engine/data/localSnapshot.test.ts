import { expect, test } from 'vitest';
import { dbRun, mobileIllustrationStore } from '../../../storage';
import type { StoredEntry } from '../versions/syncStore';
import { createSnapshotReader } from './localSnapshot';

const addPicture = (id: string) => dbRun('idea-bank', 'INSERT INTO blobs VALUES (?, ?)', [id, new Uint8Array([1])]);

test('the upload reads again what has changed, also while it was reading, and nothing else', async () => {
  const read = createSnapshotReader();
  let last: StoredEntry[] = [];
  /** The data sets that were read again. */
  async function readAgain(reading = read()) {
    const before = new Set(last);
    last = await reading;
    return last.filter((entry) => !before.has(entry)).map(({ name }) => name);
  }
  // The first opening of a database completes it, which is a change.
  await read();
  expect(await readAgain()).toHaveLength(8);
  expect(await readAgain()).toEqual([]);

  await addPicture('a');
  const reading = read();
  await Promise.all([addPicture('b'), mobileIllustrationStore.list.change((list) => void list.push({} as never))]);
  expect(await readAgain(reading)).toContain('idea-bank');
  await readAgain();
  const sums = (entries: StoredEntry[]) => entries.map(({ sha256 }) => sha256);
  expect(sums(last)).toEqual(sums(await createSnapshotReader()()));
  expect(await readAgain()).toEqual([]);
});
