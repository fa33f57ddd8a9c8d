import { afterEach, expect, test } from 'vitest';
import { storeResourceBundle } from '../bundles/resourceBundles';
import { searchBibleWord } from './bibleWordSearch';
import { bibleWordSearchTxtFilename, formatBibleWordSearchAsText } from './bibleWordSearchText';

afterEach(() => localStorage.clear());

async function search(word: string, ...texts: string[]) {
  const verses = texts.map((text, index) => ({ verse: index + 1, text }));
  await storeResourceBundle('mine', 'bible', { books: { 창세기: [{ chapter: 1, verses }] } });
  return searchBibleWord('mine', word);
}

test('the file of a search says what was looked for, how often it stands where, and each verse', async () => {
  const found = await search('빛', '빛이 있으라', '그 빛을 보고 빛과 어두움을', '빛나는 별');
  expect(formatBibleWordSearchAsText(found, { bibleTitle: ' 나의 성경 ' })).toBe(
    [
      'Halvenmoor — Word Finder / 단어 찾기',
      'Translation / 번역: 나의 성경',
      'Query / 검색어: 빛',
      'Total / 합계: 3 occurrence(s) · 2 verse(s)',
      'Starts-with / 문장 시작: 1 · Similar / 유사: 1',
      '',
      '— Starts with / 문장 시작 일치 —',
      '',
      '창세기 1:1',
      '1. 빛이 있으라',
      '',
      '— Similar / 유사 구절 —',
      '',
      '창세기 1:2 (2×)',
      '2. 그 빛을 보고 빛과 어두움을',
      '',
    ].join('\n'),
  );
});

test('in English only whole words count, and a search without hits ends after its totals', async () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  const counts = async (word: string) => {
    const { primaryHits, similarHits } = await search(
      word,
      'My beloved',
      'We love, for love is of God',
      'Love is kind',
    );
    return [...primaryHits, ...similarHits].map(({ verse, occurrenceCount }) => [verse, occurrenceCount]);
  };
  expect(await counts('love')).toEqual([
    [3, 1],
    [1, 1],
    [2, 2],
  ]);
  const none = await search('two words', 'one');
  expect(formatBibleWordSearchAsText(none)).toBe(
    'Halvenmoor — Word Finder\nTranslation: mine\nQuery: two words\n' +
      'Total: 0 occurrence(s) · 0 verse(s)\nStarts-with: 0 · Similar: 0\n',
  );
  expect(bibleWordSearchTxtFilename(none)).toBe('wordfind-two_words-mine.txt');
});
