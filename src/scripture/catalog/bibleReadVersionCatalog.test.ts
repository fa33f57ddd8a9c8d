import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getInstantBundledCatalog } from '../bundles/coreBibles';
import type { PassageCache } from '../passages/passageCache';
import {
  extendCatalogWithResults,
  getInstantBundledReadVersions,
  mapAllReadVersions,
  pickDefaultSelectedVersionKeys,
  pickFastPaintVersionKeys,
} from './bibleReadVersionCatalog';
import { moduleBible } from './installedBible';

const versions = mapAllReadVersions([
  ...getInstantBundledCatalog(),
  { ...moduleBible('import-a', '개역한글 ', 'ko'), isWhole: true },
  moduleBible('import-b', '새 번역', 'ko'),
  moduleBible('import-c', '새 번역', 'ko'),
]);

beforeEach(() => localStorage.clear());
afterEach(() => vi.restoreAllMocks());

test('the own Bible stands in for a built-in one of the same name, and each name is offered once', () => {
  expect(versions.map(({ key }) => key)).toEqual([
    'bundled:kjv',
    'bundled:wlc',
    'bundled:sblgnt',
    'user:import-a',
    'user:import-b',
  ]);
  expect(versions[3]).toMatchObject({ kvCode: 'import-a', sourceFile: 'local:import-a', replaces: 'bundled:krv' });
});

test('a part of a Bible never takes the place of the whole text', () => {
  const part = { ...moduleBible('import-a', '개역한글', 'ko'), isWhole: false };
  expect(mapAllReadVersions([...getInstantBundledCatalog(), part]).map(({ key, title }) => [key, title])).toEqual([
    ...getInstantBundledCatalog().map(({ key, title }) => [key, title]),
    ['user:import-a', '개역한글 (가져옴)'],
  ]);
});

test('the first versions to read are the preferred one and the usual ones', () => {
  const keys = (preference: Parameters<typeof pickFastPaintVersionKeys>[1]) =>
    pickFastPaintVersionKeys(versions, preference).join(' ');
  expect(keys({})).toBe('bundled:kjv bundled:wlc');
  expect(keys({ preferredCode: 'import-b' })).toBe('user:import-b bundled:kjv');
  expect(keys({ preferredTitle: '새 번역', compare: true })).toBe(
    'user:import-b bundled:kjv bundled:wlc bundled:sblgnt user:import-a',
  );
  expect(keys({ selectedKeys: ['gone', 'user:import-a'] })).toBe('user:import-a');
  expect(keys({ selectedKeys: ['gone'] })).toBe('bundled:kjv');
  expect(pickFastPaintVersionKeys([])).toEqual([]);
});

test('the version on show is one that has the passage', () => {
  const cache: PassageCache = { 'bundled:wlc': { version: 'WLC', verses: [], originalLang: 'he' } };
  expect(pickDefaultSelectedVersionKeys(versions, cache, { preferredCode: 'import-b' })).toEqual(['bundled:wlc']);
  expect(pickDefaultSelectedVersionKeys(versions, {})).toEqual(['bundled:kjv']);
});

test('the KJV is not offered in the United Kingdom, from whatever source', () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  const offered = getInstantBundledReadVersions();
  expect(offered.map(({ code }) => code)).toEqual(['krv', 'wlc', 'sblgnt']);
  const results = ['King James Version', 'NIV', 'NIV', '개역한글'].map((version) => ({ version, verses: [] }));
  expect(extendCatalogWithResults(offered, results).map(({ key }) => key)).toEqual([
    'bundled:krv',
    'bundled:wlc',
    'bundled:sblgnt',
    'result:NIV',
  ]);
});
