import { base64FromBlob } from '../../platform';

export type ResolveImageUrl = (imageId: string) => string | null | undefined | Promise<string | null | undefined>;

/** Null for whatever can't be fetched: the caller goes on without it. */
export async function fetchBlobOrNull(url: string | null | undefined): Promise<Blob | null> {
  try {
    const response = url ? await fetch(url) : null;
    return response?.ok ? await response.blob() : null;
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
