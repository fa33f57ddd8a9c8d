import { Unzlib } from 'fflate';
import { readImageSize } from './imageSize';

/** A logo of ours has at most 600 × 600. One from elsewhere mustn't hold up the page. */
const MOST_PIXELS = 1_000_000;
const [IDAT, RGBA_OF_8_BITS] = [0x49444154, 0x0806];

/** What PNG adds to a byte, by the bytes to its left, above it, and to the left of that. */
function predicted(filter: number, left: number, above: number, corner: number): number {
  if (filter < 4) return [0, left, above, (left + above) >> 1][filter]!;
  const [toLeft, toAbove, toCorner] = [left, above, corner].map((value) => Math.abs(left + above - corner - value));
  if (toLeft! <= toAbove! && toLeft! <= toCorner!) return left;
  return toAbove! <= toCorner! ? above : corner;
}

/**
 * The mean colour of what is drawn on a transparent ground, in a PNG as a canvas writes it. Undefined for any other
 * picture: that brings its own ground.
 */
export function inkOfPicture(bytes: Uint8Array): string | undefined {
  const size = readImageSize(bytes);
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const isReadable = size && size.width * size.height <= MOST_PIXELS && view.getUint16(24) === RGBA_OF_8_BITS;
  if (!isReadable || view.getUint8(28)) return undefined;
  const [stride, sums] = [4 * size.width, [0, 0, 0]];
  const rows = new Uint8Array((stride + 1) * size.height);
  let filled = 0;
  try {
    const unpack = new Unzlib((part) => {
      rows.set(part, filled);
      filled += part.length;
    });
    for (let at = 8; at + 12 <= bytes.length; at += 12 + view.getUint32(at))
      if (view.getUint32(at + 4) === IDAT) unpack.push(bytes.subarray(at + 8, at + 8 + view.getUint32(at)));
  } catch {
    return undefined;
  }
  let above = new Uint8Array(stride);
  let opacity = 0;
  for (let start = 0; start < rows.length; start += stride + 1) {
    const filter = rows[start]!;
    const row = rows.subarray(start + 1, start + 1 + stride);
    for (let at = 0; filter && at < stride; at++)
      row[at]! += predicted(filter, row[at - 4] ?? 0, above[at]!, above[at - 4] ?? 0);
    for (let at = 0; at < stride; at += 4) {
      const alpha = row[at + 3]!;
      opacity += alpha;
      for (const channel of [0, 1, 2]) sums[channel]! += row[at + channel]! * alpha;
    }
    above = row;
  }
  const coverage = opacity / (255 * size.width * size.height);
  if (!coverage || coverage > 0.95) return undefined;
  return sums
    .map((sum) =>
      Math.round(sum / opacity)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')
    .toUpperCase();
}
