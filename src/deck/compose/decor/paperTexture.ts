import { bytesFromBase64 } from '../../../platform';
import type { TextureStrength } from '../../model/slideScene';
import { colorChannels, mixHex, WHITE } from '../../scene/colors';
import { PAPER_TILE } from './paperTile';
import { pngDataUrl, pngFile, writePngChunk } from './png';

export const PAPER_TEXTURE_TILE_INCHES = 2.4;
const PAPER_TEXTURE_STRENGTHS = { soft: { dark: 0.07, light: 0.45 }, medium: { dark: 0.12, light: 0.7 } };
const PAPER_SHADE_COLOR = '5C4A32';
const PAPER_TEXTURE_CACHE_SIZE = 64;

function paperShade(background: string, strength: TextureStrength, index: number): string {
  const { dark, light } = PAPER_TEXTURE_STRENGTHS[strength];
  return index < 8 ? mixHex(background, PAPER_SHADE_COLOR, ((8 - index) / 8) * dark) : mixHex(background, WHITE, ((index - 8) / 7) * light);
}

/** Sixteen shades, from the darkest fleck over the background itself (8) to the lightest fibre. */
export const paperTexturePalette = (background: string, strength: TextureStrength = 'soft'): string[] =>
  Array.from({ length: 16 }, (_, index) => paperShade(background, strength, index));

export const paperTextureWorstColor = (background: string, strength: TextureStrength): string => paperShade(background, strength, 0);

let pixels: number[] | undefined;

/** The same fibres for every background: only the palette differs, so nothing is compressed here. */
export function paperTexturePng(background: string, strength: TextureStrength): Uint8Array {
  pixels ??= writePngChunk('IDAT', bytesFromBase64(PAPER_TILE));
  return pngFile({ width: 256, height: 256, bitDepth: 4, colorType: 3 }, writePngChunk('PLTE', paperTexturePalette(background, strength).flatMap(colorChannels)), pixels);
}

const urls = new Map<string, string>();

export function paperTextureDataUrl(background: string, strength: TextureStrength = 'soft'): string {
  const key = `${background}|${strength}`;
  if (!urls.has(key)) {
    if (urls.size >= PAPER_TEXTURE_CACHE_SIZE) urls.delete(urls.keys().next().value!);
    urls.set(key, pngDataUrl(paperTexturePng(background, strength)));
  }
  return urls.get(key)!;
}
