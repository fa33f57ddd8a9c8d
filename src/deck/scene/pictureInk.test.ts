import { deflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { inkOfPicture } from './pictureInk';

/** A PNG without checksums, two pixels wide. */
function png(rows: number[][], type = 6): Uint8Array {
  const chunk = (name: string, data: Uint8Array | number[]) => {
    const length = Buffer.alloc(4);
    length.writeUInt32BE(data.length);
    return Buffer.concat([length, Buffer.from(name), Buffer.from(data), Buffer.alloc(4)]);
  };
  const header = chunk('IHDR', [0, 0, 0, 2, 0, 0, 0, rows.length, 8, type, 0, 0, 0]);
  const packed = deflateSync(Buffer.from(rows.flat()));
  const start = Buffer.from('\x89PNG\r\n\x1a\n', 'latin1');
  return Buffer.concat([start, header, chunk('IDAT', packed.subarray(0, 5)), chunk('IDAT', packed.subarray(5))]);
}

test('the colour of a logo is that of its visible pixels, however each row is stored', () => {
  const [clear, navy] = [
    [0, 0, 0, 0],
    [29, 53, 87, 255],
  ];
  const plain = [0, ...clear, ...navy];
  const same = [...clear, ...clear];
  // Each row is the first one again, by another of PNG's filters.
  const rows = [plain, [1, ...clear, ...navy], [2, ...same], [3, ...clear, 15, 27, 44, 128], [4, ...same]];
  expect(inkOfPicture(png(rows))).toBe('1D3557');
  for (const other of [
    png([[0, ...same]]),
    png([[0, ...navy, ...navy]]),
    png([plain], 2),
    png([plain]).subarray(0, 45),
  ])
    expect(inkOfPicture(other)).toBeUndefined();
});
