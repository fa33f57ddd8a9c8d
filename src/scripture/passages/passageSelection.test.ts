import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { onAppEvent } from '../../platform';
import * as storage from '../../storage';
import { forgetResourceBundleCache } from '../bundles/bundleMemory';
import { storeResourceBundle } from '../bundles/resourceBundles';
import {
  appendPassageSelection,
  prunePassageSelection,
  readPassageSelection,
  removeFromPassageSelection,
  savePassageSelection,
} from './passageSelection';

const store = (value: unknown) => localStorage.setItem('kv_passage_compare_selection', JSON.stringify(value));
const changes: string[][] = [];
let stop: () => void;
beforeEach(() => {
  localStorage.clear();
  changes.length = 0;
  stop = onAppEvent('kv-passage-selection-changed', ({ codes }) => changes.push(codes));
});
afterEach(() => {
  stop();
  vi.restoreAllMocks();
});

test.each([
  [
    ['kor_old', 'asv'],
    ['krv', 'asv'],
  ],
  [
    ['commentary:jfb:GEN:1', ' '],
    ['krv', 'kjv'],
  ],
  [[], ['krv', 'kjv']],
  [{ krv: 1 }, ['krv', 'kjv']],
])('a stored selection of %j reads as %j', (stored, codes) => {
  store(stored);
  expect(readPassageSelection()).toEqual(codes);
});

test('each change is told once', () => {
  const answers = [appendPassageSelection(' asv '), appendPassageSelection('asv'), removeFromPassageSelection('web')];
  for (const answer of answers) expect(answer).toEqual(['krv', 'kjv', 'asv']);
  for (const code of ['krv', 'kjv', 'asv']) removeFromPassageSelection(code);
  expect(changes).toEqual([['krv', 'kjv', 'asv'], ['kjv', 'asv'], ['asv'], ['krv', 'kjv']]);
});

test('a selection is saved silently, and one that the store refuses is not taken for saved', () => {
  savePassageSelection(['asv']);
  vi.spyOn(localStorage, 'setItem').mockImplementationOnce(() => {
    throw new Error('full');
  });
  expect(() => appendPassageSelection('web')).toThrow('저장하지 못했습니다');
  expect([readPassageSelection(), changes]).toEqual([['asv'], []]);
});

test('in the United Kingdom the KJV is neither selected nor offered', () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  store(['kjv']);
  appendPassageSelection('kjv');
  expect([readPassageSelection(), changes]).toEqual([['krv'], []]);
});

test('Bibles that are gone are taken out, but none when that cannot be found out', async () => {
  const bible = { books: { 창세기: [{ chapter: 1, verses: [{ verse: 1, text: 'text' }] }] } };
  await storeResourceBundle('mine', 'bible', bible);
  const own = { title: 'Own', install_mode: 'import_only', source_provider: storage.USER_IMPORT_PROVIDER } as const;
  await storage.sqliteUpsertResource({ ...own, code: 'textless', category: 'bible' });
  await storage.sqliteUpsertResource({ ...own, code: 'words', category: 'dictionary' });
  const selected = ['mine', 'gone', 'textless', 'words', 'sblgnt'];
  store(selected);
  const read = vi.spyOn(storage, 'sqliteGetResourceByCode').mockRejectedValueOnce(new Error('locked'));
  await expect(prunePassageSelection()).rejects.toThrow('locked');
  expect(readPassageSelection()).toEqual(selected);
  read.mockRestore();
  forgetResourceBundleCache();
  await prunePassageSelection();
  expect(changes).toEqual([await prunePassageSelection()]);
  expect(changes).toEqual([['mine', 'textless', 'sblgnt']]);
});
