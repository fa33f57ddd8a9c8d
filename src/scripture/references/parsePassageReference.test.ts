// @vitest-environment node
import { describe, expect, test } from 'vitest';
import {
  buildPassageReference,
  matchLeadingBookToken,
  parsePassageReference,
  rebindPassageToBook,
  resolvePassageFromCitationLine,
  resolveStudyPassage,
} from './parsePassageReference';
import { formatPassageReferenceForLanguage } from './passageReference';

/** References in short: "요한복음 3:16" for one verse, "창세기 1:31-2:3" into a later chapter, null for none. */
const short = (text: string) => {
  const reference = parsePassageReference(text);
  return reference && formatPassageReferenceForLanguage(reference, 'en');
};

describe('reads', () => {
  test.each([
    ['요한복음 3:16', 'John 3:16'],
    ['요3:16', 'John 3:16'],
    ['Jn 3:16', 'John 3:16'],
    ['JHN 3:16', 'John 3:16'],
    ['요한복음 3장 16절 (개역한글)', 'John 3:16'],
    ['요한복음 3:16 - 하나님의 사랑', 'John 3:16'],
    ['(요 3:16)', 'John 3:16'],
    ['[창세기 1:1-3]', 'Genesis 1:1-3'],
    ['창세기 1:1 - 5', 'Genesis 1:1'],
    ['창세기 1:1–5', 'Genesis 1:1-5'],
    ['창세기 1장 1~5절', 'Genesis 1:1-5'],
    ['창세기 1：1 ～ 3', 'Genesis 1:1-3'],
    ['합 3:17∼19', 'Habakkuk 3:17-19'],
    ['Luke 15:11\u201124', 'Luke 15:11-24'],
    ['창세기 1:31-2:3', 'Genesis 1:31-2:3'],
    ['창세기 1:31 – 2:3', 'Genesis 1:31-2:3'],
    ['창세기 제1장 31절-2장 3절', 'Genesis 1:31-2:3'],
    ['창세기 3:16-3:18', 'Genesis 3:16-18'],
    ['롬 8:1, 28-30', 'Romans 8:1, 28-30'],
    ['창세기 1장 1, 3절', 'Genesis 1:1, 3'],
    ['창세기 제1장', 'Genesis 1:1'],
    ['창세기 1', 'Genesis 1:1'],
    ['창세기 말씀 3:16', 'Genesis 3:16'],
    ['창세기 제3:16', 'Genesis 3:16'],
    ['Genesis ch. 1 v. 3-5', 'Genesis 1:3-5'],
    ['Genesis 1 v3', 'Genesis 1:3'],
    ['Genesis chapter 1', 'Genesis 1:1'],
    ['Gen 3.16', 'Genesis 3:16'],
    ['1 Sam 3:10', '1 Samuel 3:10'],
    ['I Samuel 3:10', '1 Samuel 3:10'],
    ['1 Cor. 13:4', '1 Corinthians 13:4'],
    ['Gen. 1:1', 'Genesis 1:1'],
    ['누 2:1', 'Luke 2:1'],
    ['40 1:1', 'Matthew 1:1'],
    ['Judges 4', 'Judges 4:1'],
  ])('%s', (text, expected) => expect(short(text)).toBe(expected));
});

test.each([
  '',
  '창세기',
  '시편 23편',
  '시편 23편 1',
  '요한 3:16',
  '고전 13:4~7절',
  '창세기 3장 16절-18절',
  '창세기 3:18-3:16',
  '창세기 3:16-2:1',
  '창세기 0:1',
  '창세기 1:0',
  '창세기 1:5-3',
  // Reading only the last part would show another passage than the one asked for.
  '창세기 0:1, 3',
  '창세기 1:1-3, 2:5',
  '마 5:3; 눅 6:20',
  'Judith 4:1',
])('refuses "%s"', (text) => expect(parsePassageReference(text)).toBeNull());

test('a list of verses keeps every range', () => {
  expect(parsePassageReference('롬 8:1, 28-30')).toEqual({
    book: '로마서',
    chapter: 8,
    startVerse: 1,
    endVerse: 1,
    verseRanges: [
      { startVerse: 1, endVerse: 1 },
      { startVerse: 28, endVerse: 30 },
    ],
  });
});

test('a book counts only where its name ends', () => {
  expect(matchLeadingBookToken('창1:1')).toEqual({ book: '창세기', token: '창' });
  expect(matchLeadingBookToken('Gen. 1:1')).toBeNull();
  expect(matchLeadingBookToken('요한')).toBeNull();
});

test('finds a reference inside a line', () => {
  expect(resolvePassageFromCitationLine('오늘의 본문: 요한복음 3:16-18 말씀')).toEqual({
    book: '요한복음',
    chapter: 3,
    startVerse: 16,
    endVerse: 18,
  });
  expect(resolvePassageFromCitationLine('오늘의 본문')).toBeNull();
});

test.each([
  ['3:16', '요한복음 3장 16절'],
  ['창 1:1', '창세기 1장 1절'],
  ['16', '16'],
  ['사랑', '요한복음 사랑'],
  [' ', ''],
])('"%s" while John is open', (text, expected) =>
  expect(buildPassageReference(text, '요한복음 (John)')).toBe(expected),
);

test('moves a reference to the book that is open', () => {
  expect(rebindPassageToBook('창세기 1:1', '요한복음 (John)')).toBe('요한복음 1장 1절');
  expect(rebindPassageToBook('1:1-5', '요한복음', 'en')).toBe('John 1:1-5');
  expect(rebindPassageToBook(' 사랑 ', '요한복음')).toBe('사랑');
  expect(resolveStudyPassage('', '요한복음')).toBeNull();
});
