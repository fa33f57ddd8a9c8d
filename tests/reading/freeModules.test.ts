// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { readFile } from 'node:fs/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { installModuleFromRegistry } from '../../src/modules';
import {
  fetchAllReadVersions,
  getInstalledReferenceModules,
  hydrateInstalledPassagesIntoCache,
  lookupDictionaryEntry,
  searchBibleWord,
  searchInstalledDictionaries,
} from '../../src/scripture';

// The modules are installed once, through the same function the app uses, and both tests read them
// from the in-memory database.
beforeAll(async () => {
  // Only the path of an address counts: '/a.json?x=1' reads public/a.json. A file that is missing
  // rejects, as a failed request would.
  vi.stubGlobal(
    'fetch',
    async (address: string) => new Response(await readFile(`public${new URL(address, location.href).pathname}`)),
  );
  // Installing one after the other fixes the order in which the Bibles are expected below.
  for (const code of ['asv', 'web', 'ylt', 'easton', 'hitchcock', 'smith'])
    expect(await installModuleFromRegistry(code)).toEqual({ ok: true });
});
afterAll(() => vi.unstubAllGlobals());

test('installed free Bibles are offered and read beside the built-in ones', async () => {
  const versions = await fetchAllReadVersions();
  // The built-in versions come first and the installed ones follow.
  expect(versions.map(({ code }) => code)).toEqual(['krv', 'kjv', 'wlc', 'sblgnt', 'asv', 'web', 'ylt']);
  // The keys of the cache tell both sorts apart by the prefix 'bundled:' or 'user:'.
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
  // The lower-case word has to find the entry as well.
  expect((await lookupDictionaryEntry('easton', 'aaron'))?.body).toContain('his brother Moses');
  const hits = await searchInstalledDictionaries('Aaron');
  // A dictionary may give several hits, so the sets compare only which dictionaries answered.
  expect(new Set(hits.map((hit) => hit.resource_code))).toEqual(new Set(['easton', 'hitchcock', 'smith']));
});
