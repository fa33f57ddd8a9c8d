// @vitest-environment node
import { describe, expect, test } from 'vitest';
import { joinBrokenBookReferences, joinBrokenReferenceLists } from './brokenReferences';
import { normalizeReferenceText, protectScriptureRefs, restoreScriptureRefs } from './referenceText';

describe('mends references that a page had torn apart', () => {
  // 로마 서 is joined because a digit follows it; for a name of three letters a partial split counts
  // only then. The wide colon in 8：1 is replaced by LOOSE_COLON even with no space around it.
  test.each([
    ['창 세 기 1 : 1', '창세기 1:1'],
    ['요한\n복음 3 : 16 - 18', '요한복음 3:16-18'],
    ['창 세 기', '창세기'],
    ['사무엘 상 3장, 로마 서 8：1', '사무엘상 3장, 로마서 8:1'],
    ['(요\n3:16)', '(요 3:16)'],
    ['참조 (\n3:16,\n4 : 1\n)', '참조 (3:16, 4:1)'],
  ])('%j', (text, mended) => expect(normalizeReferenceText(text)).toBe(mended));
});

// Imported books are stored as they come out of here.
test.each([
  '다시 편지를 썼다',
  '의미 가운데',
  '사사 기간',
  '누가 복음을 전하랴',
  '에베소 서머나 버가모',
  '사무엘 하나님의 사람',
  '출애굽 기적',
  '요한복음 3:16 - 2024년 설교',
  ' ',
])('leaves ordinary words alone: "%s"', (text) => expect(normalizeReferenceText(text)).toBe(text));

// The joiner runs without normalizeReferenceText in front, so the \r\n case arrives raw. The break
// before 말씀 stays, because no reference follows it.
test.each([
  ['베드로\n전서 2:9', '베드로전서 2:9'],
  ['창세기,\r\n1:1', '창세기 1:1'],
  ['요한복음 3\n:16', '요한복음 3:16'],
  ['3:23,\n창세기 1:1', '3:23, 창세기 1:1'],
  ['3:16\n말씀', '3:16\n말씀'],
])('joins a book and its reference: %j', (text, joined) => expect(joinBrokenBookReferences(text)).toBe(joined));

test.each([
  ['3:23,\n6:23,\n\n7:1', '3:23, 6:23, 7:1'],
  ['(\n3:16\n)', '(3:16)'],
  ['3:16\n말씀', '3:16\n말씀'],
])('joins a list of references: %j', (text, joined) => expect(joinBrokenReferenceLists(text)).toBe(joined));

test('hides lists of references while a text is split, and puts them back', () => {
  const { text, refs } = protectScriptureRefs('See (3 : 16, 4 : 1 ~ 5) and (요 3:16).');
  // (요 3:16) stays in sight, since the pattern for bracketed lists allows no book name inside.
  expect(text).toBe('See \uE0000\uE001 and (요 3:16).');
  expect(refs).toEqual(['(3:16, 4:1-5)']);
  // Index 7 has no entry in refs and becomes an empty string. The list comes back tightened, not
  // with its first spacing.
  expect(restoreScriptureRefs(`${text}\uE0007\uE001`, refs)).toBe('See (3:16, 4:1-5) and (요 3:16).');
  // With no refs the text returns early, placeholders included.
  expect(restoreScriptureRefs(text, [])).toBe(text);
});
