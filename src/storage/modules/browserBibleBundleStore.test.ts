import { beforeEach, expect, it, vi } from 'vitest';
import type { BibleBundle } from '../../scripture/references';
import { bookDb, initBrowserSqlite } from '../book/browserSqliteStore';
import {
  ensureBrowserBibleBundleStoreReady,
  idbClearBibleBundleStore,
  idbGetBibleBundle,
  idbGetBibleMeta,
  idbHasBibleBundle,
  idbPutBibleBundle,
  idbPutBibleMeta,
} from './browserBibleBundleStore';

const bible = (versionName: string): BibleBundle => ({ versionName, source: '', copyright: '', books: { 창세기: [] } });

const putLegacy = (code: string, bundle: object) =>
  bookDb.run('INSERT OR REPLACE INTO bible_bundles (translation_id, bundle_json, loaded_at) VALUES (?, ?, 0)', [
    code,
    JSON.stringify(bundle),
  ]);
const legacyRows = () => bookDb.get('SELECT count(*) AS count FROM bible_bundles')?.count;

beforeEach(async () => {
  vi.restoreAllMocks();
  await initBrowserSqlite();
  await bookDb.script('DELETE FROM bible_bundles; DELETE FROM bible_meta');
  await idbClearBibleBundleStore();
});

it('takes over the Bibles of an older release once, and keeps what is there already', async () => {
  await putLegacy('krv', bible('old krv'));
  await putLegacy('kjv', bible('old kjv'));
  await putLegacy('wlc', { versionName: 'no books' });
  await bookDb.run("INSERT INTO bible_meta (key, value_json) VALUES ('status', ?)", [
    JSON.stringify({ loaded: ['krv'], loadedAt: 1 }),
  ]);
  await idbPutBibleBundle('kjv', bible('new kjv'));

  await Promise.all([ensureBrowserBibleBundleStoreReady(), ensureBrowserBibleBundleStoreReady()]);
  expect((await idbGetBibleBundle('krv'))?.versionName).toBe('old krv');
  expect((await idbGetBibleBundle('kjv'))?.versionName).toBe('new kjv');
  expect(await idbHasBibleBundle('wlc')).toBe(false);
  expect(await idbGetBibleMeta()).toEqual({ loaded: ['krv'], loadedAt: 1 });
  expect(legacyRows()).toBe(0);

  await putLegacy('krv', bible('later'));
  await ensureBrowserBibleBundleStoreReady();
  expect(legacyRows()).toBe(1);
});

it('keeps the old tables until their content is safely here, and tries again', async () => {
  await putLegacy('krv', bible('old krv'));
  await idbPutBibleMeta({ loaded: [], loadedAt: 2 });
  const { put } = IDBObjectStore.prototype;
  const fullDisk = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (
    this: IDBObjectStore,
    ...args
  ) {
    const request = put.apply(this, args);
    // The request succeeds; that nothing is kept shows only when the transaction ends.
    request.addEventListener('success', () => this.transaction.abort());
    return request;
  });
  await expect(ensureBrowserBibleBundleStoreReady()).rejects.toThrow();
  expect(legacyRows()).toBe(1);

  fullDisk.mockRestore();
  await ensureBrowserBibleBundleStoreReady();
  expect((await idbGetBibleBundle('krv'))?.versionName).toBe('old krv');
  expect(await idbGetBibleMeta()).toEqual({ loaded: [], loadedAt: 2 });
  expect(legacyRows()).toBe(0);
});
