// @vitest-environment node
import { describe, expect, test } from 'vitest';
import { parsePassageReference } from './parsePassageReference';
import {
  chapterWindowInRange,
  defaultReadingRange,
  formatReadingRange,
  nextReadingChapter,
  type ReadingRange,
  readingPassageInChapter,
  readingRangeFromPassage,
} from './readingRange';

const range = (from: [string, number, number], to: [string, number, number]): ReadingRange => {
  // `map` returns an array of unknown length to the type checker, so both ends may be undefined
  // for it; the check below narrows them.
  const [start, end] = [from, to].map(([book, chapter, verse]) => ({ book, chapter, verse }));
  if (!start || !end) throw new Error('two ends');
  return { start, end };
};
const wholeBible = defaultReadingRange('bible');
/**
 * The range ends on the last verse of its last chapter, so no chapter in it is cut short. That
 * keeps narrowing by the range apart from narrowing by the screen in the cases below.
 */
const threeChapters = range(['창세기', 1, 1], ['창세기', 3, 24]);

// The first case swaps reversed ends. The second lifts 0 to 1 and lowers chapter 60 to 50, and
// then verse 99 to 26, the last of that chapter. In the third NaN becomes 1, both ends coincide
// and a single position is printed.
test.each([
  [range(['요한계시록', 22, 21], ['창세기', 1, 1]), '창세기 1:1 ~ 요한계시록 22:21'],
  [range(['창세기', 0, 0], ['창세기', 60, 99]), '창세기 1:1 ~ 창세기 50:26'],
  [range(['창세기', 1, Number.NaN], ['창세기', 1, 1]), '창세기 1:1'],
])('keeps a range inside the Bible', (given, label) => expect(formatReadingRange(given)).toBe(label));

test('a scope gives its range', () => {
  const parsed = parsePassageReference('요 3:16-4:2');
  const label = (...args: Parameters<typeof defaultReadingRange>) => formatReadingRange(defaultReadingRange(...args));
  expect(label('bible')).toBe('창세기 1:1 ~ 요한계시록 22:21');
  expect(label('book', { parsed })).toBe('요한복음 1:1 ~ 요한복음 21:25');
  // With no parsed passage the book comes from the start of the custom range, and the range then
  // covers that book alone rather than the whole Bible.
  expect(label('book', { custom: wholeBible })).toBe('창세기 1:1 ~ 창세기 50:26');
  expect(label('custom', { parsed })).toBe('요한복음 3:16 ~ 요한복음 4:2');
  // The custom scope with neither a stored range nor a passage falls back to the first book.
  expect(label('custom')).toBe('창세기 1:1 ~ 창세기 50:26');
});

test('the verses of a chapter inside a range', () => {
  // Only the first and last chapters are cut. Chapter 2 lies between them and runs to its own last
  // verse, 25, and chapter 4 begins after the end, which gives null.
  const part = range(['창세기', 1, 5], ['창세기', 3, 10]);
  expect([1, 2, 3, 4].map((chapter) => chapterWindowInRange(part, '창세기', chapter))).toEqual([
    { startVerse: 5, endVerse: 31 },
    { startVerse: 1, endVerse: 25 },
    { startVerse: 1, endVerse: 10 },
    null,
  ]);
});

describe('what is read after', () => {
  // Verses 4 to 7 are fewer than the 25 of chapter 2, so this view counts as narrowing. It then
  // repeats the same chapter or stops, unless `useCustomRangeOnly` sets it aside.
  const view = parsePassageReference('창세기 2:4-7');
  test.each([
    ['the middle of a range', threeChapters, '창세기', 2, 'once', {}, { book: '창세기', chapter: 3 }],
    ['its end, over again', threeChapters, '창세기', 3, 'continuous', {}, { book: '창세기', chapter: 1 }],
    ['its end, once', threeChapters, '창세기', 3, 'once', {}, null],
    ['the end of a book', wholeBible, '말라기', 4, 'once', {}, { book: '마태복음', chapter: 1 }],
    ['the end of the Bible', wholeBible, '요한계시록', 22, 'continuous', {}, { book: '창세기', chapter: 1 }],
    [
      'a passage on screen',
      threeChapters,
      '창세기',
      2,
      'continuous',
      { viewPassage: view },
      { book: '창세기', chapter: 2 },
    ],
    ['a passage on screen, once', threeChapters, '창세기', 2, 'once', { viewPassage: view }, null],
    [
      'a passage on screen that does not count',
      threeChapters,
      '창세기',
      2,
      'once',
      { viewPassage: view, useCustomRangeOnly: true },
      { book: '창세기', chapter: 3 },
    ],
  ] as const)('%s', (_, inRange, book, chapter, mode, options, next) =>
    expect(nextReadingChapter(inRange, book, chapter, mode, options)).toEqual(next),
  );
});

test('a passage on screen that runs into the next chapter is read to the end of its own', () => {
  const view = parsePassageReference('창세기 1:30-2:3');
  if (!view) throw new Error('not read');
  // The view leaves chapter 1 open at its end, so the 31 comes from the range's own window.
  expect(readingPassageInChapter(wholeBible, '창세기', 1, view)).toEqual({
    book: '창세기',
    chapter: 1,
    startVerse: 30,
    endVerse: 31,
  });
  // Turned into a range, the same view keeps both of its chapters.
  expect(formatReadingRange(readingRangeFromPassage(view))).toBe('창세기 1:30 ~ 창세기 2:3');
});
