// @vitest-environment node
import { expect, test, vi } from 'vitest';
import { parsePassageReference } from './parsePassageReference';
import {
  collectPassageVerseRows,
  formatCollectedVerseLines,
  formatPassageReference,
  formatPassageReferenceForLanguage,
  formatReferenceParts,
  type PassageReference,
  passageContainsVerse,
  verseRangeInChapter,
  wholeChapter,
} from './passageReference';

/**
 * Verse 31 belongs to chapter 1 and verse 3 to chapter 2. So an `endVerse` smaller than
 * `startVerse` is valid here, and nothing may sort or compare the two without looking at
 * `endChapter`.
 */
const intoNextChapter: PassageReference = { book: '창세기', chapter: 1, startVerse: 31, endChapter: 2, endVerse: 3 };
/**
 * `startVerse` and `endVerse` repeat the first range, 1 to 1. The parser has to fill in the same
 * copy, since the round trip below compares whole objects.
 */
const list: PassageReference = {
  book: '로마서',
  chapter: 8,
  startVerse: 1,
  endVerse: 1,
  verseRanges: [
    { startVerse: 1, endVerse: 1 },
    { startVerse: 28, endVerse: 30 },
  ],
};

test.each([
  [{ book: '아가', chapter: 2, startVerse: 1, endVerse: 1 }, '아가 2장 1절', '아가 2:1', 'Song of Solomon 2:1'],
  [{ book: '창세기', chapter: 1, startVerse: 1, endVerse: 5 }, '창세기 1장 1-5절', '창세기 1:1-5', 'Genesis 1:1-5'],
  [intoNextChapter, '창세기 1장 31절-2장 3절', '창세기 1:31-2:3', 'Genesis 1:31-2:3'],
  [list, '로마서 8:1, 28-30절', '로마서 8:1, 28-30절', 'Romans 8:1, 28-30'],
])('writes a reference that reads back the same: %j', (reference, korean, short, english) => {
  expect(formatPassageReference(reference)).toBe(korean);
  expect(formatReferenceParts(reference)).toBe(short);
  // All three written forms must parse to an equal object. A format change that the parser cannot
  // follow fails here even when the new text looks right.
  expect(parsePassageReference(short)).toEqual(reference);
  expect(formatPassageReferenceForLanguage(reference, 'ja')).toBe(english);
  expect(parsePassageReference(korean)).toEqual(reference);
  expect(parsePassageReference(english)).toEqual(reference);
});

test('an end chapter before the first and a list of one count as plain', () => {
  // An `endChapter` of 0 loses to chapter 1 in `Math.max`, so the passage counts as one chapter
  // and `endVerse` 3 is taken there: 3 to 3 prints as one verse.
  expect(formatPassageReference({ ...intoNextChapter, startVerse: 3, endChapter: 0 })).toBe('창세기 1장 3절');
  expect(formatPassageReference({ ...list, verseRanges: [{ startVerse: 1, endVerse: 1 }] })).toBe('로마서 8장 1절');
});

test('knows which verses belong to a passage', () => {
  const inside = (reference: PassageReference, ...verses: [number, number][]) =>
    verses.map(([chapter, verse]) => passageContainsVerse(reference, chapter, verse));
  // Only the outer chapters are cut: 1:30 lies before the start and 2:4 after the end, while
  // chapter 3 has no range at all.
  expect(inside(intoNextChapter, [1, 30], [1, 31], [2, 1], [2, 3], [2, 4], [3, 1])).toEqual([
    false,
    true,
    true,
    true,
    false,
    false,
  ]);
  // Verse 29 is found only through the second range, because `startVerse` and `endVerse` cover
  // just verse 1.
  expect(inside(list, [8, 2], [8, 29])).toEqual([false, true]);
  // The KJV has a verse 14.
  expect(inside(wholeChapter('고린도후서', 13), [13, 14], [13, Number.NaN])).toEqual([true, false]);
  // Starting at 13 instead of 1, the passage is not a whole chapter, so its end stays strict and
  // 14 falls outside.
  expect(inside({ ...wholeChapter('고린도후서', 13), startVerse: 13 }, [13, 14])).toEqual([false]);
  // The end of chapter 1 is left open, because the passage goes on into chapter 2.
  expect(verseRangeInChapter(intoNextChapter, 1)).toEqual({ startVerse: 31, endVerse: Number.MAX_SAFE_INTEGER });
  expect(verseRangeInChapter(intoNextChapter, 3)).toBeNull();
});

test('collects the verses of a passage and prints them', async () => {
  // The rows cover what a loader may deliver. '31' is turned into a number, '31a' becomes NaN and
  // fails the comparison, and blank or absent text is dropped before the verse matters.
  const rows = await collectPassageVerseRows(intoNextChapter, async (chapter) =>
    chapter === 1
      ? [
          { verse: 30, text: 'before' },
          { verse: '31', text: ' last ', userModified: true },
          { verse: '31a', text: 'no number' },
        ]
      : [{ verse: 1, text: ' ' }, { verse: 2 }, { verse: 3, text: 'rest', userModified: false }],
  );
  // `userModified: false` leaves no key behind, so a row carries the flag only when it is true.
  expect(rows).toEqual([
    { chapter: 1, verse: 31, text: 'last', userModified: true },
    { chapter: 2, verse: 3, text: 'rest' },
  ]);
  expect(formatCollectedVerseLines(rows, true)).toBe('1:31. last\n2:3. rest');
  expect(formatCollectedVerseLines(rows, false)).toBe('31. last\n3. rest');
});

test('a slip in the end chapter reads no further than the book', async () => {
  const loadChapter = vi.fn(async () => null);
  // Luke has 24 chapters, so the loop stops there instead of at 999,999,999. A null answer counts
  // as a chapter without rows and does not end the loop.
  await collectPassageVerseRows({ ...intoNextChapter, book: '누가복음', endChapter: 999_999_999 }, loadChapter);
  expect(loadChapter).toHaveBeenCalledTimes(24);
});
