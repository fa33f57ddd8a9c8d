import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import {
  moduleDbDelete,
  moduleDbGetBundle,
  moduleDbHas,
  moduleDbInsertVersesBatch,
  moduleDbListAllRawKeys,
  moduleDbPutBundle,
} from '../../storage';
import { getResourceBibleChapter } from '../passages/resourceBibleChapter';
import type { BibleBundle } from '../references';
import {
  clearResourceBundleMemoryCache,
  forgetResourceBundleCache,
  pruneResourceBundleMemoryCache,
} from './bundleMemory';
import {
  clearResourceBundle,
  finalizeBibleModuleBundle,
  getBibleResourceBundle,
  hasReadableBibleModuleContent,
  isResourceBundleInstalled,
  listInstalledResourceCodes,
  storeResourceBundle,
} from './resourceBundles';

const bible = (text: string, versionName = 'Mine'): BibleBundle => ({
  versionName,
  source: 'test',
  copyright: 'credit',
  books: text ? { 창세기: [{ chapter: 1, verses: [{ verse: 1, text }] }] } : {},
});

beforeEach(async () => {
  for (const key of await moduleDbListAllRawKeys()) await moduleDbDelete(key);
  forgetResourceBundleCache();
});
afterEach(() => vi.unstubAllGlobals());

describe('a stored Bible', () => {
  it('is cleaned, held in memory, and gone after its deletion', async () => {
    expect(await isResourceBundleInstalled('asv')).toBe(false);
    await storeResourceBundle('asv', 'bible', {
      versionName: 'ASV',
      books: { Gen: [{ chapter: '1', verses: [{ verse: 1, text: '<b>In</b> the' }] }] },
    });
    expect(await isResourceBundleInstalled('asv')).toBe(true);
    expect(await hasReadableBibleModuleContent(' asv ')).toBe(true);
    expect(await listInstalledResourceCodes('bible')).toEqual(['asv']);

    clearResourceBundleMemoryCache();
    const read = await getBibleResourceBundle('asv');
    expect(read?.books).toEqual({ 창세기: [{ chapter: 1, verses: [{ verse: 1, text: 'In the' }] }] });
    expect(await getBibleResourceBundle('asv')).toBe(read);

    await clearResourceBundle('asv');
    expect(await getBibleResourceBundle('asv')).toBeNull();
    expect(await isResourceBundleInstalled('asv')).toBe(false);
    expect(await moduleDbListAllRawKeys()).toEqual([]);
  });

  it('is made of its verse rows when its document has no text, and stored again', async () => {
    await moduleDbInsertVersesBatch('mine', [{ book: '창세기', chapter: 1, verse: 1, text: 'from the rows' }]);
    await moduleDbPutBundle('mine', 'bible', bible('', 'Title'));
    expect(await getBibleResourceBundle('mine')).toEqual(bible('from the rows', 'Title'));
    await vi.waitFor(async () => expect(await moduleDbGetBundle('mine')).toEqual(bible('from the rows', 'Title')));
  });

  it('does not come back when it is deleted while somebody reads it', async () => {
    await moduleDbInsertVersesBatch('mine', [{ book: '창세기', chapter: 1, verse: 1, text: 'from the rows' }]);
    const reading = getBibleResourceBundle('mine');
    await clearResourceBundle('mine');
    await reading;
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(await moduleDbHas('mine')).toBe(false);
    expect(await getBibleResourceBundle('mine')).toBeNull();
  });

  it('keeps its credits when an import is finished', async () => {
    await moduleDbInsertVersesBatch('mine', [{ book: 'Gen', chapter: 1, verse: 1, text: 'row' }]);
    expect(await finalizeBibleModuleBundle('mine', bible(''))).toEqual(bible('row'));
    expect(await finalizeBibleModuleBundle('whole', bible('document only'))).toEqual(bible('document only'));
  });
});

it('holds the four Bibles that were read last', async () => {
  for (const code of ['a', 'b', 'c', 'd']) await storeResourceBundle(code, 'bible', bible(code));
  const first = await getBibleResourceBundle('a');
  const second = await getBibleResourceBundle('b');
  await getBibleResourceBundle('a');
  for (const code of ['e', 'f', 'g']) await storeResourceBundle(code, 'bible', bible(code));
  expect(await getBibleResourceBundle('a')).toBe(first);
  expect(await getBibleResourceBundle('b')).not.toBe(second);
  expect([pruneResourceBundleMemoryCache(), pruneResourceBundleMemoryCache(1.5)]).toEqual([0, 3]);
});

describe('a chapter of an installed Bible', () => {
  it('is read from the verse rows, else from the document, and by default never from the network', async () => {
    const request = vi.fn(async () => Response.json({ verses: [{ verse: 1, text: 'from the service' }] }));
    vi.stubGlobal('fetch', request);
    await moduleDbInsertVersesBatch('asv', [{ book: '창세기', chapter: 1, verse: 1, text: 'row' }]);
    await storeResourceBundle('web', 'bible', bible('document'));
    expect((await getResourceBibleChapter('asv', 'Gen', 1))?.verses).toEqual([{ verse: 1, text: 'row' }]);
    expect((await getResourceBibleChapter('web', '창', 1))?.verses).toEqual([{ verse: 1, text: 'document' }]);
    expect(await getResourceBibleChapter('asv', '창세기', 2)).toBeNull();
    expect(await getResourceBibleChapter('import-ab12', '창세기', 1, { localOnly: false })).toBeNull();
    expect(request).not.toHaveBeenCalled();
    const fetched = await getResourceBibleChapter('asv', '창세기', 2, { localOnly: false });
    expect(fetched).toEqual({ chapter: 2, verses: [{ verse: 1, text: 'from the service' }] });
  });
});
