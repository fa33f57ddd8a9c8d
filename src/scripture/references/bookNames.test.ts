// @vitest-environment node
import { describe, expect, test } from 'vitest';
import { BIBLE_BOOK_OPTIONS, BIBLE_BOOK_VERSE_COUNTS, chapterCountOfBook, versesInChapter } from './bibleBooks';
import {
  bookNameVariants,
  buildBookTokenList,
  canonicalBookName,
  resolveBookHeading,
  resolveBookName,
  resolveCanonicalBookName,
} from './bookNames';
import { ENGLISH_BOOK_ABBREVIATIONS } from './englishAbbreviations';

test('the book table is complete', () => {
  const chapters = [...BIBLE_BOOK_VERSE_COUNTS.values()].flat();
  expect([BIBLE_BOOK_OPTIONS.length, chapters.length, chapters.reduce((sum, verses) => sum + verses)]).toEqual([
    66, 1189, 31102,
  ]);
  expect([versesInChapter('시편', 119), versesInChapter('시편', 151), versesInChapter('창세기', 0)]).toEqual([
    176, 176, 176,
  ]);
  expect([chapterCountOfBook('신명기'), chapterCountOfBook('constructor')]).toEqual([34, 150]);
});

test('no way to write a book names two books', () => {
  const books = new Map<string, string>();
  for (const { book, token } of buildBookTokenList()) {
    expect(books.get(token.toLowerCase()) ?? book, token).toBe(book);
    books.set(token.toLowerCase(), book);
    expect(resolveBookName(token), token).toBe(book);
    expect(resolveBookName(`${token} 4`), token).toBe(book);
  }
});

test('each abbreviation names one book, also in an import', () => {
  for (const [name, abbreviations] of ENGLISH_BOOK_ABBREVIATIONS)
    for (const text of abbreviations) expect([text, canonicalBookName(text)]).toEqual([text, canonicalBookName(name)]);
});

describe('a book name alone', () => {
  test.each([
    // As other Korean Bibles print them.
    ['이사야서', '이사야'],
    ['마태복음서', '마태복음'],
    ['사무엘기상', '사무엘상'],
    ['사무엘기 하권', '사무엘하'],
    ['역대지 상', '역대상'],
    ['아가서', '아가'],
    ['요한 1서', '요한일서'],
    ['마태오의 복음서', '마태복음'],
    ['요한의 묵시록', '요한계시록'],
    ['루카가 전한 복음서', '누가복음'],
    ['코린토 신자들에게 보낸 첫째 서간', '고린도전서'],
    ['로마인들에게 보낸 편지', '로마서'],
    ['베드로의 둘째 편지', '베드로후서'],
    ['1코린', '고린도전서'],
    ['판관기', '사사기'],
    ['코헬렛', '전도서'],
    ['40', '마태복음'],
    ['67', null],
    ['II Kings', '열왕기하'],
    ['III John', '요한삼서'],
    ['1 Sam.', '사무엘상'],
    ['1samuel', '사무엘상'],
    ['Genealogy', '창세기'],
    ['Matthieu', '마태복음'],
    ['누', null],
    ['Psalm 151', null],
    ['constructor', null],
  ])('%s', (text, book) => expect(canonicalBookName(text)).toBe(book));

  // An import that took them for the books they resemble would mix their verses.
  test.each(['Judith', 'Ecclesiasticus', 'Ecclésiastique', 'Ecclus', 'Esther (Greek)', 'EsthGr', 'Psalms of Solomon'])(
    '%s is none of the 66',
    (text) => {
      expect(resolveCanonicalBookName(text).canonical).toBeNull();
      expect(resolveBookName(`${text} 4`)).toBeNull();
    },
  );

  test('tells what was taken for what', () => {
    expect(resolveCanonicalBookName(40)).toEqual({ canonical: '마태복음', raw: '40', repair: '40 → 마태복음' });
    expect(resolveCanonicalBookName(' Gen ')).toEqual({ canonical: '창세기', raw: 'Gen', repair: '"Gen" → 창세기' });
    expect(resolveCanonicalBookName('창세기')).toEqual({ canonical: '창세기', raw: '창세기' });
    expect(resolveCanonicalBookName(null)).toEqual({ canonical: null, raw: '' });
  });
});

test.each([
  ['누', '누가복음'],
  ['창세기3', '창세기'],
  ['요한', null],
  ['요한 2서 1', '요한이서'],
  ['Song of Solomon 2', '아가'],
  ['Judges 4', '사사기'],
])('a text that begins with a book: %s', (text, book) => expect(resolveBookName(text)).toBe(book));

test.each([
  ['# Book of Genesis.', '창세기'],
  ['1Jn', '요한일서'],
  ['Prologue', null],
  ['Genesis 1:1', null],
  ['12', null],
  ['제1장', null],
  ['is.', null],
])('a heading line: %s', (line, book) => expect(resolveBookHeading(line)).toBe(book));

test('the names under which others store a book', () => {
  expect(bookNameVariants('1 Samuel')).toEqual(['사무엘상', '삼상', '사상']);
  expect(bookNameVariants('Tobit')).toEqual(['Tobit']);
});
