import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { releaseInactiveBibleBundles } from '../bundles/builtInBibles';
import { storeResourceBundle } from '../bundles/resourceBundles';
import { getInstantBundledReadVersions } from '../catalog/bibleReadVersionCatalog';
import type { ReadVersionOption } from '../catalog/installedBible';
import {
  hydrateInstalledPassagesIntoCache,
  passageCacheMatchesQuery,
  syncPassageCacheFromResults,
} from './passageCache';

const verses = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ verse: index + 1, text: ` ${index + 1}절 ` }));
const john = {
  versionName: '',
  source: '',
  copyright: '',
  books: { 요한복음: [3, 4].map((chapter) => ({ chapter, verses: verses(36) })) },
};

beforeEach(() => {
  releaseInactiveBibleBundles([]);
  vi.stubGlobal('fetch', async (path: string) =>
    path.includes('kjv') ? new Response('', { status: 404 }) : Response.json(john),
  );
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const read = async (query: string, cache = {}, options = getInstantBundledReadVersions()) =>
  hydrateInstalledPassagesIntoCache(options, query, cache);

test('every version that can be read is filled in; the others are left out', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const cache = await read('요한복음 3:16');
  expect(Object.keys(cache)).toEqual(['bundled:krv', 'bundled:wlc', 'bundled:sblgnt']);
  expect(cache['bundled:krv']).toEqual({
    version: '개역한글',
    verses: [{ num: '16', text: '16절' }],
    textSource: 'offline',
    cacheQuery: '요한복음 3:16',
  });
  expect(cache['bundled:wlc']).toMatchObject({ verses: [], originalLang: 'he' });

  const spanning = await read('John 3:36-4:2', cache);
  expect(spanning['bundled:krv']?.verses.map(({ num }) => num)).toEqual(['3:36', '4:1', '4:2']);
  expect(await read('no such book', spanning)).not.toHaveProperty('bundled:krv');
  expect(await read(' ', spanning)).toEqual(spanning);
});

test('an installed Bible is read by the code of its module', async () => {
  await storeResourceBundle('Mine', 'bible', john);
  const option: ReadVersionOption = {
    key: 'user:x',
    id: 'x',
    code: 'x',
    kvCode: 'Mine',
    title: '내 성경',
    language: 'ko',
    source: 'user-module',
  };
  expect((await read('요 3:1', {}, [option]))['user:x']?.verses).toEqual([{ num: '1', text: '1절' }]);
});

test('a passage belongs to its query however that is spaced', () => {
  const passage = { version: '', verses: [], cacheQuery: 'John  3:16 ' };
  expect(passageCacheMatchesQuery(passage, ' john 3:16')).toBe(true);
  expect(passageCacheMatchesQuery({ ...passage, cacheQuery: ' ' }, ' ')).toBe(false);
});

test('of a study result only what was read on this device is kept', () => {
  const result = { version: '개역한글', verses: [{ num: '1', text: 'a' }] };
  const sync = (source?: string) =>
    Object.keys(syncPassageCacheFromResults([{ ...result, source }], getInstantBundledReadVersions(), {}, 'q'));
  expect([sync(), sync('Offline'), sync('api')]).toEqual([['bundled:krv'], ['bundled:krv'], []]);
});
