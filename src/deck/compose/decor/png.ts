import { base64FromBytes } from '../../../platform';

let crcTable: Uint32Array | undefined;

export function crc32(bytes: Iterable<number>): number {
  crcTable ??= Uint32Array.from({ length: 256 }, (_, value) => {
    for (let bit = 0; bit < 8; bit++) value = value & 1 ? 0xedb88320 ^ (value >>> 1) : value >>> 1;
    return value;
  });
  let crc = 0xffffffff;
  for (const byte of bytes) crc = crcTable[(crc ^ byte) & 255]! ^ (crc >>> 8);
  return ~crc >>> 0;
}

export function adler32(bytes: Iterable<number>): number {
  let [low, high] = [1, 0];
  for (const byte of bytes) {
    low = (low + byte) % 65521;
    high = (high + low) % 65521;
  }
  return high * 65536 + low;
}

export const bigEndian = (value: number): number[] => [24, 16, 8, 0].map((shift) => (value >>> shift) & 255);

export function writePngChunk(type: string, data: Iterable<number>): number[] {
  const body = [...new TextEncoder().encode(type), ...data];
  return [...bigEndian(body.length - 4), ...body, ...bigEndian(crc32(body))];
}

/** A whole file around the chunks that hold its palette and pixels. */
export function pngFile({ width, height, bitDepth, colorType }: Record<'width' | 'height' | 'bitDepth' | 'colorType', number>, ...chunks: number[][]): Uint8Array {
  const header = writePngChunk('IHDR', [...bigEndian(width), ...bigEndian(height), bitDepth, colorType, 0, 0, 0]);
  return Uint8Array.from([137, 80, 78, 71, 13, 10, 26, 10, ...header, ...chunks.flat(), ...writePngChunk('IEND', [])]);
}

export const pngDataUrl = (file: Uint8Array): string => `data:image/png;base64,${base64FromBytes(file)}`;
