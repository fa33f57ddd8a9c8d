import { expect, test } from 'vitest';
import { detectPdfBibleReferences } from './bibleReferences';

test.each([
  ['요 3:16-18', '요한복음 3:16-18'],
  ['롬 8장 28절', '로마서 8:28'],
  ['고전 13:4~7절', '고린도전서 13:4-7'],
  ['1 Cor 13:4, 1Cor 13:5 and 1  Corinthians 13:6', '고린도전서 13:4', '고린도전서 13:5', '고린도전서 13:6'],
  ['JOHN 3:16', '요한복음 3:16'],
  ['필요 3:4', '요한복음 3:4'],
  ['1 John 3:16'],
  ['Rom 8:1 John 3:16', '요한복음 3:16', '로마서 8:1'],
  ['창세기 1장, 이사야 53:5'],
])('reads %s', (text, ...references) =>
  expect(detectPdfBibleReferences(text).map(({ normalized }) => normalized)).toEqual(references),
);

test('lists a passage once for each paragraph, with the words around it', () => {
  const [first, second] = detectPdfBibleReferences(
    `요 3:16 ${'가'.repeat(100)}\n요한복음 3:16\n\n\n${'나'.repeat(80)} 요 3:16`,
  );
  expect(first).toMatchObject({ raw: '요한복음 3:16', paragraphIndex: 0, verseStart: 16, verseEnd: 16 });
  expect(second).toMatchObject({ raw: '요 3:16', paragraphIndex: 1, context: `${'나'.repeat(69)} 요 3:16` });
});
