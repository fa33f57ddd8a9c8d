// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import {
  fetchAllReadVersions,
  finalizeBibleModuleBundle,
  getInstalledReferenceModules,
  getRegistryModule,
  hydrateInstalledPassagesIntoCache,
  lookupDictionaryEntry,
  refreshBibleRegistryIndex,
  searchBibleWord,
  searchInstalledDictionaries,
  storeResourceBundle,
} from '../src/scripture';
import { moduleDbEnsureDictionarySearchIndex, moduleDbUpsertInstallState, sqliteUpsertResource } from '../src/storage';

const readPublic = (path: string) => readFile(`public/${path}`, 'utf8');

/** As the installer does it, with the files that come with the app. */
async function install(code: string): Promise<void> {
  const module = getRegistryModule(code);
  if (module?.category === 'commentary' || !module?.download_url) throw new Error(code);
  const { category, name: title, language: language_code, version } = module;
  const bundle = JSON.parse(await readPublic(module.download_url));
  await storeResourceBundle(code, category, bundle);
  if (category === 'bible') await finalizeBibleModuleBundle(code, bundle);
  else await moduleDbEnsureDictionarySearchIndex(code);
  const state = { installed_version: version, registry_version: version, indexed_at: Date.now(), fts_indexed: 1 };
  await moduleDbUpsertInstallState(code, state);
  await sqliteUpsertResource({ code, title, category, language_code, install_mode: 'bundled' });
}

beforeAll(async () => {
  vi.stubGlobal('fetch', async (path: string) => new Response(await readPublic(path)));
  for (const code of ['asv', 'web', 'ylt', 'easton', 'hitchcock', 'smith']) await install(code);
  await refreshBibleRegistryIndex();
});
afterAll(() => vi.unstubAllGlobals());

test('installed free Bibles are offered and read beside the built-in ones', async () => {
  const versions = await fetchAllReadVersions();
  expect(versions.map(({ code }) => code)).toEqual(['krv', 'kjv', 'wlc', 'sblgnt', 'asv', 'web', 'ylt']);
  const cache = await hydrateInstalledPassagesIntoCache(versions, '요한복음 3:16', {});
  const texts = ['bundled:krv', 'bundled:kjv', 'user:asv', 'user:web', 'user:ylt'].map(
    (key) => cache[key]?.verses[0]?.text,
  );
  expect(texts).toEqual([
    expect.stringContaining('하나님이 세상을 이처럼 사랑하사'),
    expect.stringContaining('For God so loved the world'),
    expect.stringContaining('For God so loved the world'),
    expect.stringContaining('For God so loved the world'),
    expect.stringContaining('for God did so love the world'),
  ]);
  expect((await searchBibleWord('krv', '빛')).similarHits.length).toBeGreaterThan(50);
});

test('installed dictionaries are listed, opened and searched', async () => {
  const { dictionary } = await getInstalledReferenceModules();
  expect(dictionary.map(({ name }) => name)).toEqual([
    "Easton's Bible Dictionary",
    "Hitchcock's Bible Names Dictionary",
    "Smith's Bible Dictionary",
  ]);
  expect((await lookupDictionaryEntry('easton', 'aaron'))?.body).toContain('his brother Moses');
  const hits = await searchInstalledDictionaries('Aaron');
  expect(new Set(hits.map((hit) => hit.resource_code))).toEqual(new Set(['easton', 'hitchcock', 'smith']));
});
