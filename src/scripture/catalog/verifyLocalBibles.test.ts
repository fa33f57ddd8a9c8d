import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as storage from '../../storage';
import { storeResourceBundle } from '../bundles/resourceBundles';
import { isLocalBibleRegistered, verifyLocalBibleCatalog } from './verifyLocalBibles';

const LONG = 'word '.repeat(40).trim();
const bibleWith = (book: string, chapter: number, verse: number) => ({
  books: { [book]: [{ chapter, verses: [{ verse, text: LONG }] }] },
});

beforeEach(() => {
  vi.stubGlobal('fetch', async (path: string) =>
    path.includes('kjv') ? new Response('', { status: 404 }) : Response.json(bibleWith('창세기', 1, 1)),
  );
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('each Bible tells what was found in it', async () => {
  await storage.moduleDbInsertVersesBatch('john', [{ book: '요한복음', chapter: 3, verse: 16, text: LONG }]);
  await storeResourceBundle('psalms', 'bible', bibleWith('시편', 1, 1));
  await storage.moduleDbUpsertInstallState('void', {
    installed_version: '1',
    registry_version: '1',
    indexed_at: 1,
    fts_indexed: 0,
  });
  for (const code of ['john', 'psalms', 'void'])
    await storage.sqliteUpsertResource({ code, title: code, category: 'bible', install_mode: 'import_only' });

  const { ok, results } = await verifyLocalBibleCatalog();
  const [krv, kjv, , , john, psalms, empty] = results;
  expect(ok).toBe(false);
  expect(krv).toEqual({
    code: 'krv',
    title: '개역한글',
    language: 'ko',
    fileExists: true,
    bundlePath: 'client/public/bible/krv',
    lookupOk: true,
    verifyQuery: '창세기 1:1',
    sampleText: `1. ${LONG}`.slice(0, 120),
    stats: null,
    ok: true,
  });
  const missing = { ok: false, fileExists: false, bundlePath: null, stats: null, verifyQuery: '요한복음 3:16' };
  expect(kjv).toMatchObject({ ...missing, error: '내장 역본에서 구절을 찾지 못했습니다.' });
  expect(empty).toMatchObject({ ...missing, error: '로컬 DB에 구절이 없습니다.' });
  expect(john).toMatchObject({
    bundlePath: 'module_dbs/john',
    sampleText: LONG.slice(0, 120),
    stats: { books: 66, verses: 1 },
  });
  expect(psalms).toMatchObject({ ok: true, lookupOk: false, stats: { books: 0, chapters: 0, verses: 1 } });
  expect(psalms).not.toHaveProperty('error');

  const areRegistered = await Promise.all([' krv ', 'psalms', 'kjv', 'void', ''].map(isLocalBibleRegistered));
  expect(areRegistered).toEqual([true, true, false, false, false]);
});

test('an English reader is told the sample by its English name', async () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  const { results } = await verifyLocalBibleCatalog();
  expect(results.find(({ code }) => code === 'krv')).toMatchObject({ lookupOk: true, verifyQuery: 'Genesis 1:1' });
});

test('Bibles that could not be listed are not reported as sound', async () => {
  vi.spyOn(storage, 'sqliteListResources').mockRejectedValue(new Error('locked'));
  await expect(verifyLocalBibleCatalog()).rejects.toThrow('locked');
});
