import { expect, test, vi } from 'vitest';
import { sqliteGetTaggedChapter, sqliteGetTaggedMeta } from '../../storage';
import { serveBibleFiles } from '../testing/bibleFiles';
import { originalLanguageOfReference, readVerseReference } from './originalPassage';
import { getTaggedVerses, getTaggedVersesForPassage } from './taggedBibleService';

const verses = (...numbers: number[]) => numbers.map((verse) => ({ verse, words: [{ word: 'λ' }] }));

test('chapters come from their own files, once, and nothing is stored', async () => {
  const asked = serveBibleFiles({
    'bethlehem-greek-tagged/chapters/마태복음/5.json': { verses: verses(47, 48) },
    'bethlehem-greek-tagged/chapters/마태복음/6.json': verses(1, 2, 3),
  });
  const passage = { book: '마태복음', chapter: 5, startVerse: 48, endChapter: 6, endVerse: 2 };
  const [rows] = await Promise.all([
    getTaggedVersesForPassage('gr', passage),
    getTaggedVerses('gr', '마태복음', 5, 1, 48),
  ]);
  expect(rows.map(({ chapter, verse }) => `${chapter}:${verse}`)).toEqual(['5:48', '6:1', '6:2']);
  expect(asked).toHaveLength(2);
  expect(await sqliteGetTaggedChapter('gr|마태복음|5')).toBeNull();
});

test('a chapter without a file comes from the whole text, which is tried again after a failure', async () => {
  serveBibleFiles({});
  await expect(getTaggedVerses('he', '룻기', 1, 1, 2)).rejects.toThrow(
    '히브리어 단어 태그 데이터를 불러올 수 없습니다 (404)',
  );
  serveBibleFiles({
    'bethlehem-hebrew-tagged/bible.json': { books: { 룻기: [{ chapter: 1, verses: verses(1, 2, 3) }] } },
  });
  expect(await getTaggedVerses('he', '룻기', 1, 1, 2)).toEqual(verses(1, 2));
  await vi.waitFor(async () => expect(await sqliteGetTaggedMeta()).toMatchObject({ indexed: ['he'] }), 20_000);
});

test.each([
  ['요한1서 4:8', 'gr', true],
  ['예레미야 애가 3:22', 'he', true],
  ['시편 23편 1절', 'he', true],
  ['1 John 1:1', 'gr', true],
  ['유다서 5', 'gr', true],
  ['로마서 8장 28-30절 말씀', 'gr', true],
  ['창 1 1', 'he', true],
  ['1 John 1 1-4', 'gr', true],
  ['1 John 4', 'gr', false],
  ['요한복음 3', 'gr', false],
  ['창세기', null, false],
])('"%s" is %s, and names a verse: %s', (text, language, namesVerse) =>
  expect([originalLanguageOfReference(text), readVerseReference(text) !== null]).toEqual([language, namesVerse]),
);
