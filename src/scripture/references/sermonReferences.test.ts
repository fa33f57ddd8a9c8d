/*
 * Pins the form in which a sermon stores its passage, a Korean book name in the sermon spelling
 * with plain numbers, and how a parsed reference is shown again in either language.
 */
import { expect, test } from 'vitest';
import {
  canonicalSermonBook,
  formatBilingualBookName,
  formatParsedReference,
  normalizeSermonReference,
  parseReferenceText,
} from './sermonReferences';

// Two passages, as in 로마서 8:28, 9:1, make parseSingleReference return null, so the text is kept as
// written. Even unread text loses a final 절.
test.each([
  ['요한일서 3:16', '요한1서 3:16'],
  ['요한1서3장 16절', '요한1서 3:16'],
  ['예레미야애가 3:22-23', '예레미야 애가 3:22-23'],
  ['예레미야 애가 3:22', '예레미야 애가 3:22'],
  ['judges 1:1', '사사기 1:1'],
  ['Jude 1:3', '유다서 1:3'],
  ['1 John 1:9', '요한1서 1:9'],
  ['Psalm 23:1', '시편 23:1'],
  ['Canticles 2:1 (KJV)', '아가 2:1'],
  ['요한복음 3:16~18', '요한복음 3:16-18'],
  ['요 3 : 16 – 18', '요한복음 3:16-18'],
  ['요한복음 3장 16~18절', '요한복음 3:16-18'],
  ['창세기 1장 1절-2장 3절', '창세기 1:1-2:3'],
  ['로마서 8:1, 28-30절', '로마서 8:1, 28-30'],
  ['시편 23', '시편 23'],
  ['로마서 8:28, 9:1', '로마서 8:28, 9:1'],
  ['로마서 8:28, 10:13', '로마서 8:28, 10:13'],
  ['어느 책 3 절', '어느 책 3'],
])('stores %s as %s', (text, expected) => expect(normalizeSermonReference(text)).toBe(expected));

test('a reference and its book are shown in both languages', () => {
  const reference = parseReferenceText('요한일서 1:1, 8-9');
  expect(formatParsedReference(reference)).toBe('요한1서 1:1, 8-9절');
  expect(formatParsedReference(reference, '', 'en')).toBe('1 John 1:1, 8-9');
  expect(formatBilingualBookName('요한1서', 'ko')).toBe('요한일서 (1 John)');
  // 요한일서 gives null because only names with Latin letters are looked up beyond the sermon
  // spellings.
  expect(['psalm', '요한일서', ' 요한1서 '].map(canonicalSermonBook)).toEqual(['시편', null, '요한1서']);
});
