/*
 * Checks how stored settings, typed text and the open book together decide what is read. The cases
 * write straight to `localStorage` under the real keys, so a renamed key or changed JSON shape
 * fails here. What one test stores can still be there for the next, so the order of the steps
 * inside a test matters.
 */
import { expect, test } from 'vitest';
import { formatPassageReference } from './passageReference';
import { formatReadingRange } from './readingRange';
import {
  needsChapterVerseSelection,
  readReadingRangeSettings,
  resolvePassageForReading,
  resolvePassageViewAnchor,
  resolvePassageViewLabel,
} from './readingSettings';

const position = (book: string, chapter: number, verse: number) => ({ book, chapter, verse });
/**
 * Without a range the range key is left as it is, not cleared.
 */
const store = (scope: string, range?: unknown) => {
  localStorage.setItem('kv_passage_reading_scope_v1', scope);
  if (range) localStorage.setItem('kv_passage_reading_range_v1', JSON.stringify(range));
};
const read = (text: string, book: string) => {
  const passage = resolvePassageForReading(text, book);
  return passage && formatPassageReference(passage);
};

// An unknown scope falls back to "book". An end without a book makes the whole stored range
// unusable, while reversed ends are repaired: 욥기 2:99 is lowered to 2:13 and swapped with 1:1.
test.each([
  ['no such scope', undefined, 'book', '창세기 1:1 ~ 창세기 50:26'],
  ['custom', undefined, 'custom', '창세기 1:1 ~ 창세기 50:26'],
  ['custom', { start: position('욥기', 1, 1), end: { chapter: 2 } }, 'custom', '창세기 1:1 ~ 창세기 50:26'],
  ['custom', { start: position('욥기', 2, 99), end: position('욥기', 1, 1) }, 'custom', '욥기 1:1 ~ 욥기 2:13'],
])('stored scope "%s" with %j', (stored, range, scope, label) => {
  store(stored, range);
  const settings = readReadingRangeSettings(null);
  expect([settings.scope, settings.mode, formatReadingRange(settings.range)]).toEqual([scope, 'continuous', label]);
});

test('without a typed passage the open book is read, or the range that the user chose', () => {
  expect(read('3:16', '요한복음 (John)')).toBe('요한복음 3장 16절');
  expect(read('', '요한복음 (John)')).toBe('요한복음 1장 1절');
  expect(read('사랑', '요한복음 (John)')).toBe('요한복음 1장 1절');
  expect(resolvePassageViewAnchor('')).toBeNull();
  expect(resolvePassageViewLabel(' ')).toBe('');

  store('custom', { start: position('욥기', 2, 3), end: position('욥기', 4, 1) });
  // Empty text follows the custom range even with another book open, and shows its first chapter
  // from verse 3 to the end, 13.
  expect(read('', '요한복음 (John)')).toBe('욥기 2장 3-13절');
  // Unreadable text gives only the first verse of the range, and only because the open book is the
  // one where the range starts.
  expect(read('사랑', '욥기 (Job)')).toBe('욥기 2장 3절');
  expect(resolvePassageViewLabel(' ')).toBe('욥기 2:3 ~ 욥기 4:1');
});

test('a book alone asks for a chapter', () => {
  expect(['창세기', '1 Samuel', '사랑', '창 1:1', ''].map((text) => needsChapterVerseSelection(text, ''))).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
  // With a book open there is a beginning to fall back on, so nothing has to be asked.
  expect(needsChapterVerseSelection('창세기', '욥기')).toBe(false);
});
