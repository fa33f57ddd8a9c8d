import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sqliteUpsertResource } from '../../storage';
import { releaseInactiveBibleBundles } from '../bundles/builtInBibles';
import { storeResourceBundle } from '../bundles/resourceBundles';
import { parsePassageReference } from '../references';
import { loadPassageForTranslation } from './loadPassage';
import { textLayer } from './textLayer';
import { fnv1a64Hex } from './verseEdits';

const bible = {
  versionName: '',
  source: '',
  copyright: '',
  books: {
    요한복음: [3, 4].map((chapter) => ({
      chapter,
      verses: Array.from({ length: 36 }, (_, index) => ({ verse: index + 1, text: `text ${chapter}` })),
    })),
  },
};

beforeEach(() => {
  releaseInactiveBibleBundles([]);
  vi.stubGlobal('fetch', async () => Response.json(bible));
});
afterEach(() => vi.unstubAllGlobals());

const load = (code: string, text: string, ...layers: [{ purpose: 'ppt' }?]) => {
  const reference = parsePassageReference(text);
  if (!reference) throw new Error(text);
  return loadPassageForTranslation(code, reference, ...layers);
};

test('a passage comes as numbered lines, under the name of its Bible', async () => {
  expect(await load('krv', 'John 3:16-17')).toEqual({
    versionName: '개역한글 (Korean Revised Version)',
    language: 'ko',
    verses: [16, 17].map((verse) => ({ chapter: 3, verse, text: 'text 3' })),
    text: '16. text 3\n17. text 3',
  });
  expect((await load('kjv', 'John 3:36-4:1'))?.text).toBe('3:36. text 3\n4:1. text 4');
  expect(await load('krv', '마태복음 1:1')).toBeNull();
  expect(await load('unknown', 'John 3:16')).toBeNull();

  await storeResourceBundle('mine', 'bible', bible);
  await sqliteUpsertResource({
    code: 'mine',
    title: '내 성경',
    category: 'bible',
    language_code: 'de',
    install_mode: 'import_only',
  });
  expect(await load('mine', 'John 3:16')).toMatchObject({ versionName: '내 성경', language: 'de', text: '16. text 3' });
});

test('only what is asked for a purpose carries the edits of the user, and tells of them', async () => {
  const edit = { text: 'mine', baseFingerprint: fnv1a64Hex('text 3') };
  const undo = textLayer.fill(async () => ({
    loadOverrides: async () => ({ verses: new Map(), texts: new Map([['krv|요한복음|3|17', edit]]) }),
    applyTextCorrections: (text) => `${text}!`,
  }));
  expect((await load('krv', 'John 3:16-17'))?.text).toBe('16. text 3\n17. text 3');
  const layered = await load('krv', 'John 3:16-17', { purpose: 'ppt' });
  expect(layered).toMatchObject({ text: '16. text 3!\n17. mine!', layerInfo: { textEdited: 1 } });
  undo();
});

test('the KJV is not read in the United Kingdom', async () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  expect(await load('kjv', 'John 3:16')).toBeNull();
  vi.restoreAllMocks();
});
