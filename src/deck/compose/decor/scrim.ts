import { colorChannels } from '../../scene/colors';
import { adler32, bigEndian, pngDataUrl, pngFile, writePngChunk } from './png';

const ROWS = 128;
/** A zlib header, and the head of one stored block of 640 bytes. */
const STORED_BLOCK = [120, 1, 1, 128, 2, 127, 253];

/** The veil over a photo, one pixel wide. It is a picture so that PowerPoint shows the same. */
export function scrimGradientPng(color: string, a0: number, a1: number): Uint8Array {
  const alphaOf = (row: number) => Math.max(0, Math.min(255, Math.round((a0 + ((a1 - a0) * row) / (ROWS - 1)) * 255)));
  const scanlines = Array.from({ length: ROWS }, (_, row) => [0, ...colorChannels(color), alphaOf(row)]).flat();
  return pngFile({ width: 1, height: ROWS, bitDepth: 8, colorType: 6 }, writePngChunk('IDAT', [...STORED_BLOCK, ...scanlines, ...bigEndian(adler32(scanlines))]));
}

const urls = new Map<string, string>();

export function scrimGradientDataUrl(color: string, a0: number, a1: number): string {
  const key = `${color}|${a0}|${a1}`;
  if (!urls.has(key)) urls.set(key, pngDataUrl(scrimGradientPng(color, a0, a1)));
  return urls.get(key)!;
}
