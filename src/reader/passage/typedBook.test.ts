import { expect, test } from 'vitest';
import { KOREAN_BOOKS } from '../../scripture/references';
import { typedBook, typedLetter } from './typedBook';

test.each([
  ['ko', '창세기', 'c', '출애굽기'],
  ['ko', '창세기', 'dygks', '요한복음'],
  ['ko', '창세기', 'dgqd', '요한복음'],
  ['ko', '창세기', 'dhkd', undefined],
  ['ko', '창세기', 'ro', '로마서'],
  ['en', '창세기', 'john', '요한복음'],
  ['en', '요한복음', 'j', '야고보서'],
  ['en', '유다서', 'jj', '여호수아'],
  ['en', '창세기', 'sam', '사무엘상'],
  ['en', '창세기', '2s', '사무엘하'],
  ['en', '창세기', 'song', '아가'],
])('in %s, from %s on, the keys "%s" lead to %s', (locale, from, keys, book) =>
  expect(KOREAN_BOOKS[typedBook(keys, KOREAN_BOOKS.indexOf(from), locale)]).toBe(book),
);

test('a key is the same with Korean input on', () =>
  expect(
    [
      { key: 'ㅊ', code: 'KeyC' },
      { key: 'Process', code: 'KeyC' },
      { key: 'C', code: 'KeyC' },
      { key: '2', code: 'Digit2' },
      { key: 'Enter', code: 'Enter' },
      { key: ' ', code: 'Space' },
    ].map(typedLetter),
  ).toEqual(['c', 'c', 'c', '2', '', '']));
