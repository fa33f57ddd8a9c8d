import { afterEach, expect, test, vi } from 'vitest';
import { storeResourceBundle } from '../bundles/resourceBundles';
import { searchBibleWord } from './bibleWordSearch';

const TEXTS = [
  '빛이 있으라 하시니',
  '그 빛을 낮이라',
  '빛나는 별',
  '하나님이 세상을 이처럼 사랑하사',
  '5. 세례를 베풀며',
  'Beloved, let us love one another: for love is of God',
  '땅이 혼돈하고 공허하며',
  '쉬지 말고 기도하라',
  "It is the LORD's passover",
  'A burnt-offering by the threshingfloor of the kings',
  'Honour thy neighbour for ever, every one, to day',
];

afterEach(() => vi.restoreAllMocks());

const find = async (word: string) => {
  const verses = TEXTS.map((text, index) => ({ verse: index + 1, text }));
  await storeResourceBundle('mine', 'bible', { books: { 창세기: [{ chapter: 1, verses }] } });
  const { primaryHits, similarHits } = await searchBibleWord('mine', word);
  return [primaryHits, similarHits].map((hits) => hits.map(({ verse }) => verse));
};

test.each([
  ['빛', [1], [2]],
  ['빛을', [], [2]],
  ['이처럼', [], [4]],
  ['세상을 사랑', [], [4]],
  ['사랑과 세상', [], [4]],
  ['하나님이세상을', [4], []],
  ['세례', [5], []],
  ['침례', [], []],
  ['beloved let', [6], []],
  ['"love one"', [], [6]],
  ['“love one”', [], [6]],
  ['기도', [], [8]],
  ["lord's", [], [9]],
  ['burnt offering', [], [10]],
  ['threshing floor', [], [10]],
  ["king's", [], []],
  ['neighbor', [], [11]],
  ['honor', [11], []],
  ['everyone today', [], [11]],
  ['forever', [], [11]],
  ['?', [], []],
])('%s stands at the beginning of %j and inside %j', async (word, primary, similar) => {
  expect(await find(word)).toEqual([primary, similar]);
});

test('who says "침례" finds what a Bible calls "세례", and is told so', async () => {
  localStorage.setItem('olvex_baptism_view', 'credo');
  expect(await find('침례')).toEqual([[5], []]);
  expect((await searchBibleWord('mine', '침례')).terms).toEqual(['침례', '세례']);
  localStorage.clear();
});

test('a result counts its verses and how often the word stands in them', async () => {
  await find('love');
  expect(await searchBibleWord(' MINE ', ' love ')).toMatchObject({
    bibleCode: 'mine',
    word: 'love',
    hits: [{ verse: 6, matchKind: 'similar', occurrenceCount: 2 }],
    verseCount: 1,
    primaryVerseCount: 0,
    similarVerseCount: 1,
    occurrenceCount: 2,
  });
});

test('a Bible that is not here is no Bible without hits', async () => {
  await expect(searchBibleWord('unknown', '빛')).rejects.toMatchObject({ code: 'BIBLE_NOT_INSTALLED' });
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('en-GB');
  await expect(searchBibleWord('kjv', 'light')).rejects.toMatchObject({ code: 'BIBLE_NOT_INSTALLED' });
});
