/*
 * Checks the stored originals and the page geometry with plain numbers, without opening a PDF.
 */
import { expect, test } from 'vitest';
import { deletePdfOriginal, loadPdfOriginal, savePdfOriginal } from '../../storage/documents';
import { fitPageScale, pageCanvasSize, textItemToViewportRect } from './pageGeometry';

test('keeps the last file of a document until it is deleted', async () => {
  expect(await loadPdfOriginal('book')).toBeNull();
  await savePdfOriginal('book', new Uint8Array([1]));
  // The second save goes in as an ArrayBuffer under the same key and must come back as a
  // Uint8Array.
  await savePdfOriginal('book', new Uint8Array([2, 3]).buffer);
  expect(await loadPdfOriginal('book')).toEqual(new Uint8Array([2, 3]));
  await deletePdfOriginal('book');
  expect(await loadPdfOriginal('book')).toBeNull();
});

test('fits a page into its frame, however small', () => {
  // The padding of 16 leaves 200 of 216, and 200 / 200 is the smaller ratio.
  expect(fitPageScale(100, 200, 216, 216)).toBe(1);
  // 50 - 16 = 34 is raised to the least frame of 80.
  expect(fitPageScale(80, 80, 50, 50)).toBe(1);
});

// 3 × 2 is capped at 3.5, a ratio of 0.8 counts as 1, and 1414 × 3.5 exceeds 4096, so both sides
// shrink by 4096 / 1414.
test.each([
  ['a sharp screen while zoomed', [100, 200], 3, 2, [350, 700]],
  ['a plain screen', [100, 200], 0.8, 1, [100, 200]],
  ['a page too large for a canvas', [1000, 1414], 3.5, 1, [2896, 4096]],
] as const)('draws as many pixels as %s needs', (_, [width, height], pixelRatio, quality, pixels) =>
  expect(Object.values(pageCanvasSize({ width, height }, pixelRatio, quality))).toEqual(pixels),
);

test('gives text without a height a place that can still be read', () => {
  const viewport = { scale: 2, convertToViewportPoint: (x: number, y: number) => [x * 2, 500 - y * 2] };
  // A height of 0 counts as 1: the text reaches from 460 up to 458, and the font size of 2 is
  // raised to 8.
  expect(textItemToViewportRect({ x: 10, y: 20, width: 0, height: 0 }, viewport)).toEqual({
    left: 20,
    top: 458,
    fontSize: 8,
    width: 8,
    height: 8,
  });
});
