import { base64FromBlob, bytesFromBase64, withTimeout } from '../../platform';

/** On white: JPEG knows no transparency, and would make it black. */
function drawJpeg(
  source: CanvasImageSource,
  [width, height]: [number, number],
  longestSide: number,
  quality: number,
): Promise<Blob> {
  const scale = Math.min(1, longestSide / Math.max(width, height));
  const canvas = new OffscreenCanvas(Math.max(1, Math.round(width * scale)), Math.max(1, Math.round(height * scale)));
  const context = canvas.getContext('2d');
  if (!context) throw new Error('There is no canvas');
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(source, 0, 0, canvas.width, canvas.height);
  return canvas.convertToBlob({ type: 'image/jpeg', quality });
}

/** Rejects what is no picture, whatever its name and type say. */
export async function convertToJpeg(picture: Blob, longestSide = 2048, quality = 0.92): Promise<Blob> {
  const bitmap = await createImageBitmap(picture);
  return drawJpeg(bitmap, [bitmap.width, bitmap.height], longestSide, quality).finally(() => bitmap.close());
}

const jpegDataUrl = async (jpeg: Blob) => `data:image/jpeg;base64,${await base64FromBlob(jpeg)}`;

export const makeImageThumb = async (picture: Blob, longestSide = 240): Promise<string> =>
  jpegDataUrl(await convertToJpeg(picture, longestSide, 0.72));

export function dataUrlToImageBlob(url: string): Blob | null {
  const [, type = 'image/jpeg', payload] = /^data:(image\/[\w+.-]+)?[^,]*;base64,([\w+/=]+)$/.exec(url) ?? [];
  return payload ? new Blob([bytesFromBase64(payload)], { type }) : null;
}

export const frameOf = (video: HTMLVideoElement, longestSide = Infinity, quality = 0.92): Promise<Blob> =>
  drawJpeg(video, [video.videoWidth || 1280, video.videoHeight || 720], longestSide, quality);

/** Empty for a video that this browser can't play. */
export async function videoThumbnail(blob: Blob): Promise<string> {
  const video = Object.assign(document.createElement('video'), {
    muted: true,
    playsInline: true,
    preload: 'auto',
    src: URL.createObjectURL(blob),
  });
  const next = (type: string) =>
    new Promise((done, fail) => {
      video.addEventListener(type, done);
      video.addEventListener('error', fail);
    });
  try {
    await withTimeout(next('loadeddata'), 10_000);
    video.currentTime = Math.min(0.25, (video.duration || 1) * 0.05);
    await withTimeout(next('seeked'), 400).catch(() => {});
    return await jpegDataUrl(await frameOf(video, 720, 0.74));
  } catch {
    return '';
  } finally {
    URL.revokeObjectURL(video.src);
  }
}
