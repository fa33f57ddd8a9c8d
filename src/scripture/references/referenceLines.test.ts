// @vitest-environment node
import { expect, test } from 'vitest';
import {
  normalizeBookValue,
  parseCompactVerseRef,
  parseOsisStyleRef,
  parseReferenceTextLine,
  stripUsfmMarkers,
} from './referenceLines';

/**
 * Joins the fields into one string to keep the tables short. Null passes through unchanged, so a
 * failed parse stays distinct from an empty result.
 */
const short = (reference: { book: string; chapter: number; verse: number; text?: string } | null) =>
  reference && [reference.book, reference.chapter, reference.verse, reference.text ?? ''].join(' ').trim();

test('books outside the 66 keep their name', () => {
  // A number past 66 and an unknown name come back as trimmed text, and null as an empty string.
  expect([67, null, ' Tobit ', 'Gen'].map(normalizeBookValue)).toEqual(['67', '', 'Tobit', '창세기']);
});

// Unlike the OSIS names below, a compact key needs a known book: "Foo1:1" gives null, as do
// chapter 0 and a key without a book.
test.each([
  ['창1:1', '창세기 1 1'],
  ['Gen11:10', '창세기 11 10'],
  [' 1 John 3:16 ', '요한일서 3 16'],
  ['Foo1:1', null],
  ['창0:1', null],
  ['12:3', null],
])('a verse key %j', (text, expected) => expect(short(parseCompactVerseRef(text))).toBe(expected));

// The opening quote and the "!a" suffix are dropped, and the parts must be joined by dots.
test.each([
  ['Gen.1.1', '창세기 1 1'],
  ['"1Cor.13.4!a', '고린도전서 13 4'],
  ['Tob.1.1', 'Tob 1 1'],
  ['Gen 1:1', null],
])('an OSIS name %j', (text, expected) => expect(short(parseOsisStyleRef(text))).toBe(expected));

// Of a verse range only the first verse is kept, so 16-17 gives 16. The line needs a space after
// the book and some text after the numbers.
test.each([
  ['창세기 1:1 태초에 하나님이 ', '창세기 1 1 태초에 하나님이'],
  ['1 John 3 : 16-17 For God', '요한일서 3 16 For God'],
  ['Tobit 1:1 The book', 'Tobit 1 1 The book'],
  ['창1:1 태초에', null],
  ['창세기 0:1 태초에', null],
  ['창세기 1:1 ', null],
])('a line of text %j', (line, expected) => expect(short(parseReferenceTextLine(line))).toBe(expected));

test('USFM keeps the words alone', () => {
  // `String.raw` keeps the backslashes, which a plain template would read as escapes.
  const text = String.raw`\v 1 \w God|lemma="θεός" strong="G2316"\w*, the \nd Lord\nd*’s \+wj word\+wj*`;
  expect(stripUsfmMarkers(text)).toBe('1 God, the Lord’s word');
});
