import { answerBlob, base64FromBlob } from '../../platform';

export type ResolveImageUrl = (imageId: string) => string | null | undefined | Promise<string | null | undefined>;

/** Null for whatever can't be fetched: the caller goes on without it. */
export async function fetchBlobOrNull(url: string | null | undefined): Promise<Blob | null> {
  try {
    const response = url ? await fetch(url) : null;
    return response?.ok ? await answerBlob(response) : null;
  } catch {
    return null;
  }
}

export async function imageUrlToDataUrl(url: string | null | undefined): Promise<string | null> {
  if (url?.startsWith('data:')) return url;
  const blob = await fetchBlobOrNull(url);
  return blob && `data:${blob.type || 'image/png'};base64,${await base64FromBlob(blob)}`;
}

/** Unlike a bitmap, an image element also takes SVG. */
export async function decodeImage(blob: Blob): Promise<HTMLImageElement> {
  const image = Object.assign(new Image(), { src: URL.createObjectURL(blob) });
  await image.decode().finally(() => URL.revokeObjectURL(image.src));
  return image;
}

export function drawnAt(image: CanvasImageSource, width: number, height: number): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  canvas.getContext('2d')!.drawImage(image, 0, 0, width, height);
  return canvas;
}

/** So few pixels hold its colour as well. */
const SAMPLE = 48;

/**
 * The mean colour of what is drawn on a transparent ground. Undefined for any other picture: that brings its own
 * ground.
 */
export async function inkOfPicture(url: string): Promise<string | undefined> {
  let data: Uint8ClampedArray;
  try {
    const image = Object.assign(new Image(), { src: url });
    await image.decode();
    ({ data } = drawnAt(image, SAMPLE, SAMPLE).getContext('2d')!.getImageData(0, 0, SAMPLE, SAMPLE));
  } catch {
    return undefined;
  }
  const sums = [0, 0, 0];
  let opacity = 0;
  for (let at = 0; at < data.length; at += 4) {
    const alpha = data[at + 3]!;
    opacity += alpha;
    for (const channel of [0, 1, 2]) sums[channel]! += data[at + channel]! * alpha;
  }
  if (!opacity || opacity > 0.95 * 255 * SAMPLE ** 2) return undefined;
  return sums
    .map((sum) =>
      Math.round(sum / opacity)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')
    .toUpperCase();
}
