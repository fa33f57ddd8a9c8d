import { expect, test } from 'vitest';
import { findPageBreakRow, rowInkRatio } from './pageBreaks';

test.each([
  ['the last blank row', [2000, 2300], 2300],
  ['its end, when the only blank row is too early', [1500], 2330],
])('a page is cut at %s', (_, blank, cut) =>
  expect(findPageBreakRow((row) => (blank.includes(row) ? 0 : 0.3), 0, 2330)).toBe(cut),
);

test('a tinted ground is no ink, a letter on it is', () => {
  const row = new Uint8ClampedArray(400).fill(170);
  expect(rowInkRatio(row, 100)).toBe(0);
  expect(rowInkRatio(row.fill(0, 200, 203), 100)).toBeCloseTo(1 / 46);
});
