// @vitest-environment node
import { expect, test } from 'vitest';
import type { Book } from './books';
import { namesNotInBible, readKoreanGlosses } from './koreanGlosses';

test('every gloss is short and Korean', () => {
  // Comparing the rows that break a rule with an empty list makes a failure print them. A number
  // is G or H with exactly four digits. A gloss has 1 to 20 characters, none of them a Latin
  // letter, and at most three meanings parted by a comma and a space.
  const wrong = [...readKoreanGlosses()].filter(
    ([strong, { gloss }]) =>
      !/^[GH]\d{4}$/.test(strong) || !/^[^A-Za-z]{1,20}$/.test(gloss) || gloss.split(', ').length > 3,
  );
  expect(wrong).toEqual([]);
});

test('a name must stand in a Korean verse of its own number', () => {
  const row = (verse: number, strong: string) => ({
    book: { korean: '룻기' } as Book,
    chapter: 1,
    verse,
    text: '',
    words: [{ word: '', strong, morph: '' }],
  });
  const verses = [
    { verse: 1, text: '모압 지방에' },
    { verse: 2, text: '나오미요' },
  ];
  const krv = { versionName: '', source: '', copyright: '', books: { 룻기: [{ chapter: 1, verses }] } };
  const glosses = new Map([
    ['H4125', { gloss: '모압 사람', isName: true }],
    ['H7327', { gloss: '나오미', isName: true }],
    ['H7704', { gloss: '들', isName: false }],
  ]);
  // 모압 사람 is cut to 모압, which verse 1 has. 나오미 stands in verse 2, but its number is tagged in
  // verse 1, so it stays in the list. 들 is no name and isn't looked for.
  expect(namesNotInBible(glosses, [row(1, 'H4125'), row(1, 'H7327'), row(1, 'H7704')], krv)).toEqual(['H7327 나오미']);
});
