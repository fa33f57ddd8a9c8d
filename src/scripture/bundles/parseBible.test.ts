import { expect, test } from 'vitest';
import { parseBible } from './parseBible';

const utf8 = (text: string) => new TextEncoder().encode(text);
const verses = (text: string) => [{ chapter: 1, verses: [{ verse: 1, text }] }];

test.each([
  { versionName: 'one book', books: { 유다서: verses('유다') } },
  {
    versionName: 'quotes in a text, credits at the end',
    books: {
      창세기: verses('"A":[{"chapter":2}]'),
      출애굽기: verses('}],"B":[{'),
      '요한 1서': [...verses('a'), ...verses('b')],
    },
    copyright: 'free',
  },
  { versionName: 'no books', books: {} },
  { versionName: 'a book without chapters', books: { 창세기: verses('a'), 출애굽기: [], 레위기: verses('c') } },
  null,
])('parses as a whole parse does, in the same order: %j', async (bible) => {
  const text = JSON.stringify(bible);
  expect(JSON.stringify(await parseBible(utf8(text)))).toBe(JSON.stringify(JSON.parse(text)));
});

test('keeps letters whole whose bytes are read in two pieces', async () => {
  const bible = { books: { 창세기: verses('빛'.repeat(800_000)) } };
  expect(JSON.stringify(await parseBible(utf8(JSON.stringify(bible))))).not.toContain('\uFFFD');
});

test('refuses what is cut off', async () => {
  const text = JSON.stringify({ books: { 창세기: verses('a'), 출애굽기: verses('b') } });
  await expect(parseBible(utf8(text.slice(0, -4)))).rejects.toThrow(SyntaxError);
});
