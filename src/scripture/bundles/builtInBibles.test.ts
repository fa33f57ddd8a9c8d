import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { moduleDbDelete, moduleDbHas, moduleDbPutBundle, sqliteGetBibleMeta } from '../../storage';
import { BUILT_IN_BIBLE_CODES } from '../references';
import {
  ensureAllBibleTranslationsLoaded,
  ensureBibleTranslationLoaded,
  getBibleCopyrightNotice,
  getBibleTranslationBundle,
  getChapterVerses,
  isBibleTranslationLoaded,
  releaseInactiveBibleBundles,
} from './builtInBibles';

const bible = (text: string, copyright = '') => ({
  versionName: text,
  source: 'test',
  copyright,
  books: { 창세기: [{ chapter: 1, verses: [{ verse: 1, text }] }] },
});

let files: Record<string, Response | undefined>;
const fetched = vi.fn(
  async (path: string) => files[path.split('/')[2] ?? '']?.clone() ?? new Response('', { status: 404 }),
);

beforeEach(async () => {
  vi.stubGlobal('fetch', fetched);
  fetched.mockClear();
  files = Object.fromEntries(BUILT_IN_BIBLE_CODES.map((code) => [code, Response.json(bible(code))]));
  releaseInactiveBibleBundles([]);
  for (const code of BUILT_IN_BIBLE_CODES) await moduleDbDelete(code);
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe('a built-in Bible', () => {
  it('is fetched once for all who ask, and read from its stored copy afterwards', async () => {
    const [verses] = await Promise.all([getChapterVerses('krv', '창세기', 1), ensureBibleTranslationLoaded('krv')]);
    expect(verses).toEqual([{ verse: 1, text: 'krv' }]);
    expect(await getChapterVerses('krv', '창세기', 51)).toBeNull();
    expect(await getChapterVerses('krv', 'Genesis', 1)).toBeNull();
    expect(await getChapterVerses('krv', 'constructor', 1)).toBeNull();

    await vi.waitFor(async () => expect(await moduleDbHas('krv')).toBe(true));
    expect(releaseInactiveBibleBundles([])).toBe(1);
    expect(await isBibleTranslationLoaded('krv')).toBe(true);
    expect((await getBibleTranslationBundle('krv'))?.versionName).toBe('krv');
    expect(fetched).toHaveBeenCalledTimes(1);
  });

  it('is fetched again when its stored copy has nothing to read', async () => {
    await moduleDbPutBundle('wlc', 'bible', { ...bible('empty'), books: {} });
    expect(await getChapterVerses('wlc', '창세기', 1)).toEqual([{ verse: 1, text: 'wlc' }]);
  });

  it('takes the place of the faulty Korean text of earlier releases, once its file can be had', async () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    await moduleDbPutBundle('krv', 'bible', { ...bible('old'), source: 'Wikisource / CrossWire Bible Society' });
    const readAtNextStart = async (file?: Response) => {
      files.krv = file;
      releaseInactiveBibleBundles([]);
      return (await getChapterVerses('krv', '창세기', 1))?.[0]?.text;
    };
    expect(await readAtNextStart()).toBe('old');
    expect(await readAtNextStart(Response.json(bible('new')))).toBe('new');
    await vi.waitFor(async () => expect(await readAtNextStart()).toBe('new'));
  });

  it('says which Bible could not be had, and is tried again', async () => {
    files.wlc = undefined;
    await expect(ensureBibleTranslationLoaded('wlc')).rejects.toThrow('Could not load Hebrew (WLC) Bible data (404)');
    files.wlc = Response.json(bible('wlc'));
    await ensureBibleTranslationLoaded('wlc');
  });
});

it('notes every loaded Bible, also of those that are read at the same time', async () => {
  await ensureAllBibleTranslationsLoaded();
  await vi.waitFor(async () =>
    expect(new Set((await sqliteGetBibleMeta())?.loaded)).toEqual(new Set(BUILT_IN_BIBLE_CODES)),
  );
  expect(releaseInactiveBibleBundles(['krv', 'kjv'])).toBe(2);
  expect(releaseInactiveBibleBundles()).toBe(1);
});

it('credits the Bibles by their own lines, else by those of the app', async () => {
  expect(await getBibleCopyrightNotice()).toContain('대한성서공회 번역');
  releaseInactiveBibleBundles([]);
  files.krv = Response.json(bible('krv', 'Credit of the file'));
  await moduleDbDelete('krv');
  expect(await getBibleCopyrightNotice()).toBe('Credit of the file');
});

it('withholds the KJV in the United Kingdom, also a stored copy', async () => {
  await ensureBibleTranslationLoaded('kjv');
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  expect(await isBibleTranslationLoaded('kjv')).toBe(false);
  await expect(getChapterVerses('kjv', '창세기', 1)).rejects.toThrow(
    'unavailable as a free text in the United Kingdom',
  );
  await ensureAllBibleTranslationsLoaded();
});

it('asks the desktop host that keeps the Bibles itself', async () => {
  const bibleData = {
    ensureTranslation: vi.fn(async (code: unknown) => {
      if (code === 'sblgnt') throw new Error('no such Bible');
    }),
    getChapterVerses: async (...place: unknown[]) => [{ verse: 1, text: place.join(' ') }],
  };
  vi.stubGlobal('__KV_IPC_HOST__', { isIpcHost: true, bibleData });
  expect(await getChapterVerses('krv', '창세기', 2)).toEqual([{ verse: 1, text: 'krv 창세기 2' }]);
  expect(await isBibleTranslationLoaded('sblgnt')).toBe(false);
  expect(fetched).not.toHaveBeenCalled();
});
