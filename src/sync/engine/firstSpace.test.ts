// @vitest-environment node
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { ostrelDrafts, pellisandDrafts } from '../../api';
import { dbQuery, joinInWorker, mobileIllustrationStore, mobileResearchRecordStore } from '../../storage';
import { applyPendingSyncBeforeMount } from '../applyPendingSync';
import type { EditLease } from '../lease';
import { deriveSyncKeys, SYNC_ENTRIES, type SyncProvider, sha256Hex } from '../space';
import { readLocalSnapshot, validateEntryBytes } from './data/localSnapshot';
import { downloadSyncGeneration } from './versions/download';
import { opensSpace } from './versions/spaceRecord';
import { applyAtStart, startOutcome } from './versions/startApply';
import { getSyncStore } from './versions/syncStore';

await vi.hoisted(async () => (await import('./testing')).openPageOnNode());

const SPACE = '5e'.repeat(16);
const VERSION = 'm-000000000001-6578a19c.hvsync';
const read = async (path: string) => new Uint8Array(readFileSync(`tests/sync/first-release/${SPACE}/${path}`));
const provider = {
  getManifest: (_, name) => read(`manifests/${name}`),
  getObject: (_, name) => read(`objects/${name.slice(0, 2)}/${name}.hvsync`),
} as Partial<SyncProvider> as SyncProvider;

test('a new device gets all that a space of the first release has, also once more kinds of data travel', async () => {
  const keys = await deriveSyncKeys('ab'.repeat(32), SPACE);
  expect(await opensSpace(keys, await read('space.hvsync'))).toBe(true);
  const store = getSyncStore();
  const context = {
    keys,
    provider,
    store,
    readLocal: readLocalSnapshot,
    validateEntry: validateEntryBytes,
    join: joinInWorker,
  };
  const published = {
    space_id: SPACE,
    published_generation: 1,
    manifest_name: VERSION,
    manifest_digest: await sha256Hex(await read(`manifests/${VERSION}`)),
    published_by_label: '서재',
  } as EditLease;
  const local = await readLocalSnapshot();
  (SYNC_ENTRIES as unknown as object[]).push({ kind: 'json', name: 'added later' });
  const download = downloadSyncGeneration({ ...context, readLocal: async () => local, now: () => '' }, published);
  expect(await download.finally(() => (SYNC_ENTRIES as unknown as object[]).pop())).toMatchObject({ kind: 'staged' });

  await store.change({ staging: { ...(await store.getStaging())!, approved: true } });
  applyAtStart.set(true);
  await applyPendingSyncBeforeMount({ deviceLabel: '노트북' });
  expect(startOutcome.current).toEqual({ kind: 'applied', generation: 1, conflictCopy: false });
  expect(await dbQuery('sermons', 'SELECT title FROM sermons')).toEqual([{ title: '은혜' }]);
  expect(await dbQuery('idea-bank', 'SELECT hex(data) AS data FROM blobs')).toEqual([{ data: '010203' }]);
  const lists = [mobileResearchRecordStore.list, mobileIllustrationStore.list, ostrelDrafts.records];
  expect(await Promise.all([...lists, pellisandDrafts.records].map((list) => list.read()))).toMatchObject(
    ['r', 'i', 'o', 'p'].map((id) => [{ id }]),
  );
});
