/** A logo or background goes into every deck and every export, so it is never kept as large as it came. */
import { base64FromBlob, bytesFromBase64 } from '../../platform';
import { channelsLuminance } from '../scene/colors';
import { type ImageSize, readImageSize } from '../scene/imageSize';
import { POTX_LIMITS } from './potxError';

export type BrandImageKind = 'logo' | 'background';

/** Decoded, this is 256 MB; and a file of a few kilobytes can claim far more. */
const MAX_PIXELS = 64_000_000;

// biome-ignore format: reads as a table
const ENCODINGS: Record<BrandImageKind, { type: string; budget: number; steps: [width: number, height: number, quality?: number][] }> = {
  logo: { type: 'image/png', budget: 256 * 1024, steps: [[600, 600], [400, 400]] },
  background: { type: 'image/jpeg', budget: 700 * 1024, steps: [[1920, 1080, 0.85], [1920, 1080, 0.7], [1280, 720, 0.7]] },
};

function fitWithinBox({ width, height }: ImageSize, boxWidth: number, boxHeight: number): ImageSize {
  const scale = Math.min(1, boxWidth / width, boxHeight / height);
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) };
}

function drawScaled(
  bitmap: ImageBitmap,
  { width, height }: ImageSize,
  { onWhite = false } = {},
): OffscreenCanvasRenderingContext2D {
  const context = new OffscreenCanvas(width, height).getContext('2d')!;
  context.fillStyle = '#FFFFFF';
  if (onWhite) context.fillRect(0, 0, width, height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(bitmap, 0, 0, width, height);
  return context;
}

/** Null for a picture that is too large or can't be decoded or drawn. */
async function withBitmap<Result>(
  bytes: Uint8Array<ArrayBuffer>,
  use: (bitmap: ImageBitmap) => Result | Promise<Result>,
): Promise<Result | null> {
  const size = readImageSize(bytes);
  if (!size || size.width * size.height > MAX_PIXELS) return null;
  let bitmap: ImageBitmap | undefined;
  try {
    bitmap = await createImageBitmap(new Blob([bytes]));
    return await use(bitmap);
  } catch {
    return null;
  } finally {
    bitmap?.close();
  }
}

/** A data URL within the kind's budget, or null. */
export function reencodeBrandImage(bytes: Uint8Array<ArrayBuffer>, kind: BrandImageKind): Promise<string | null> {
  const { type, budget, steps } = ENCODINGS[kind];
  return withBitmap(bytes, async (bitmap) => {
    for (const [width, height, quality] of steps) {
      const { canvas } = drawScaled(bitmap, fitWithinBox(bitmap, width, height), { onWhite: kind === 'background' });
      const encoded = await canvas.convertToBlob({ type, quality });
      if (encoded.size <= budget) return `data:${encoded.type};base64,${await base64FromBlob(encoded)}`;
    }
    return null;
  });
}

export async function reencodeBrandImageFile(file: Blob, kind: BrandImageKind): Promise<string | null> {
  if (!['image/png', 'image/jpeg', 'image/webp'].includes(file.type) || file.size > POTX_LIMITS.imageBytes) return null;
  return file.arrayBuffer().then(
    (buffer) => reencodeBrandImage(new Uint8Array(buffer), kind),
    () => null,
  );
}

function meanLuminance(bitmap: ImageBitmap): number {
  const { data } = drawScaled(bitmap, { width: 32, height: 18 }).getImageData(0, 0, 32, 18);
  let sum = 0;
  for (let at = 0; at < data.length; at += 4) sum += channelsLuminance(data[at]!, data[at + 1]!, data[at + 2]!);
  return sum / (32 * 18);
}

/** Of a picture in a data URL: 0 for black, 1 for white, null when it can't be read. */
export async function imageAverageLuminance(dataUrl: string): Promise<number | null> {
  try {
    return await withBitmap(new Uint8Array(bytesFromBase64(dataUrl.slice(dataUrl.indexOf(',') + 1))), meanLuminance);
  } catch {
    return null;
  }
}
