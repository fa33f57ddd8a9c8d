import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import * as storage from '../../storage';
import { forgetResourceBundleCache } from '../bundles/bundleMemory';
import { clearResourceBundle, storeResourceBundle } from '../bundles/resourceBundles';
import {
  fetchLocalBibleCatalog,
  forgetExtraCatalogEntry,
  installedBibles,
  invalidateBibleRegistryIndex,
  loadBibleRegistrySnapshot,
  patchBibleRegistryIndexForModule,
  peekBibleRegistrySnapshot,
  refreshBibleRegistryIndex,
} from './installedBibles';
import type { BibleRegistrySnapshot } from './installedBiblesRecord';

const KEY = 'halvenmoor.bible_registry_index.v6';
const META_KEY = 'bible_registry_index:v6';
const bible = { books: { 시편: [{ chapter: 1, verses: [{ verse: 1, text: 'text' }] }] } };

const register = (title: string) =>
  storage.sqliteUpsertResource({
    code: 'mine',
    module_id: 'a',
    title,
    category: 'bible',
    source_provider: storage.USER_IMPORT_PROVIDER,
    install_mode: 'import_only',
  });
const report = (key: string, fields: object) =>
  storage.sqliteSetAppMeta(`user_import_report:${key}`, JSON.stringify({ version: 1, moduleId: 'a', ...fields }));
/** As earlier releases have written it, too. */
const asStored = (snapshot: BibleRegistrySnapshot) => ({
  ...snapshot,
  catalog: snapshot.catalog.map(({ key, ...stored }) => ({ ...stored, available: true })),
});
const installedCodes = () =>
  installedBibles
    .now()
    .slice(4)
    .map(({ code }) => code);

beforeAll(async () => {
  for (const code of ['mine', 'asv']) await storeResourceBundle(code, 'bible', bible);
  const state = { installed_version: '1', registry_version: '1', indexed_at: 1, fts_indexed: 1 };
  await storage.moduleDbUpsertInstallState('asv', state);
  await register('Mine');
  await report('a', { importedAt: 5, installStatus: 'installed', indexedVerseCount: 7, sourceFileName: 'mine.json' });
  await report('later', { importedAt: 9, status: 'failed' });
});
afterEach(() => vi.restoreAllMocks());

test('the snapshot is stored twice, in the place of those of earlier releases', async () => {
  localStorage.setItem('halvenmoor.bible_registry_index.v3', '{}');
  const snapshot = await refreshBibleRegistryIndex();
  expect(snapshot).toMatchObject({
    version: 5,
    catalog: ['krv', 'kjv', 'wlc', 'sblgnt', 'mine'].map((code) => ({ code })),
    registryActive: [{ moduleId: 'a', importedAt: 5, verseCount: 7, fileName: 'mine.json' }],
    knownModuleIds: ['a'],
    fingerprints: { a: 'mine|Mine||0|0|5|installed|7|1' },
    installedCatalogCodes: ['asv'],
  });
  for (const copy of [localStorage.getItem(KEY), await storage.sqliteGetAppMeta(META_KEY)])
    expect(JSON.parse(copy ?? '')).toEqual(asStored(snapshot));
  expect(localStorage.getItem('halvenmoor.bible_registry_index.v3')).toBeNull();
});

test('a check that finds nothing new opens no Bible and writes nothing; a change is found unless no check is wanted', async () => {
  forgetResourceBundleCache();
  const read = vi.spyOn(storage, 'sqliteGetResourceBundle');
  const write = vi.spyOn(storage, 'sqliteSetAppMeta');
  await refreshBibleRegistryIndex();
  expect([read.mock.calls, write.mock.calls]).toEqual([[], []]);

  await register('Renamed');
  expect((await refreshBibleRegistryIndex({ incremental: false })).registryActive[0]?.title).toBe('Mine');
  expect((await refreshBibleRegistryIndex()).registryActive[0]?.title).toBe('Renamed');
});

/** Holds the next listing back after it has read the rows. */
function holdListing() {
  const list = storage.sqliteListResources;
  const spy = vi.spyOn(storage, 'sqliteListResources');
  const held = new Promise<() => void>((hold) =>
    spy.mockImplementationOnce(async () => {
      const rows = await list();
      await new Promise<void>(hold);
      return rows;
    }),
  );
  return held;
}

test('who asks during a refresh gets the next one, which all that wait share', async () => {
  const held = holdListing();
  const running = refreshBibleRegistryIndex();
  const release = await held;
  await register('Newest');
  const waiting = [refreshBibleRegistryIndex({ incremental: false }), patchBibleRegistryIndexForModule('a')];
  release();
  const [older, first, second] = await Promise.all([running, ...waiting]);
  expect([older, first].map((snapshot) => snapshot?.registryActive[0]?.title)).toEqual(['Renamed', 'Newest']);
  expect(second).toBe(first);
  expect(peekBibleRegistrySnapshot()).toEqual(first);
});

test('the copy in the database outlives the settings, but not an invalidation', async () => {
  const snapshot = await refreshBibleRegistryIndex();
  await storage.sqliteSetAppMeta('bible_registry_index:v2', '{}');
  await invalidateBibleRegistryIndex();
  expect([await loadBibleRegistrySnapshot(), await storage.sqliteListAppMetaKeys('bible_registry')]).toEqual([
    null,
    [],
  ]);

  await storage.sqliteSetAppMeta(META_KEY, JSON.stringify(snapshot));
  expect(await loadBibleRegistrySnapshot()).toEqual(snapshot);
  expect(JSON.parse(localStorage.getItem(KEY) ?? '')).toEqual(asStored(snapshot));
});

test('databases that fail leave what was known; the full list then has the built-in Bibles only', async () => {
  vi.spyOn(storage, 'sqliteListResources').mockRejectedValue(new Error('locked'));
  await expect(refreshBibleRegistryIndex({ force: true })).rejects.toThrow('locked');
  expect(installedCodes()).toEqual(['asv', 'mine']);
  expect(await fetchLocalBibleCatalog()).toHaveLength(4);
});

test('a Bible that is deleted during a refresh does not come back', async () => {
  const keys = storage.sqliteListAppMetaKeys;
  vi.spyOn(storage, 'sqliteListAppMetaKeys').mockImplementation(async (prefix) => {
    // The reports are read last, when the Bible was found already.
    if (prefix === 'user_import_report:') {
      await clearResourceBundle('mine');
      forgetExtraCatalogEntry('mine');
    }
    return keys(prefix);
  });
  expect((await refreshBibleRegistryIndex({ force: true })).catalog).toHaveLength(4);
});
