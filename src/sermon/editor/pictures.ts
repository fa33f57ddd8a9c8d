import { base64FromBlob, bytesFromBase64, invokeDesktopCommandQuietly } from '../../platform';

const LARGEST_BYTES = 500_000;
const LONGEST_SIDE = 1600;

export const isHeavyPicture = (source: string): boolean =>
  source.startsWith('data:') && source.length * 0.75 > LARGEST_BYTES;

export const pictureUrl = async (file: Blob): Promise<string> =>
  `data:${file.type};base64,${await base64FromBlob(file)}`;

export function pictureBlob(dataUrl: string): Blob {
  const type = /^data:([^;,]+)/.exec(dataUrl)?.[1];
  return new Blob([new Uint8Array(bytesFromBase64(dataUrl.slice(dataUrl.indexOf(',') + 1)))], { type });
}

async function fetchFromPage(address: string): Promise<string | null> {
  try {
    const response = await fetch(address, { credentials: 'omit', referrerPolicy: 'no-referrer' });
    const file = await response.blob();
    return response.ok && file.type.startsWith('image/') ? await pictureUrl(file) : null;
  } catch (error) {
    console.warn('[sermon picture]', error);
    return null;
  }
}

/** The picture at an address of the web, to be kept in its place; null when it can't be had. */
export async function fetchPicture(address: string): Promise<string | null> {
  const url = new URL(address.trim(), 'https://web').href;
  const picture = await fetchFromPage(url);
  if (picture) return picture;
  // Most servers give nothing to the pages of others.
  const found = await invokeDesktopCommandQuietly('fetch_web_picture', { url });
  return typeof found === 'string' && found.startsWith('data:image/') ? found : null;
}

/** Every save carries a sermon's pictures, so a heavy one is stored as a JPEG. One that can't be drawn stays as it is. */
export async function storablePhoto(photo: Blob): Promise<string> {
  if (photo.size <= LARGEST_BYTES) return pictureUrl(photo);
  try {
    const picture = await createImageBitmap(photo);
    const scale = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height));
    const canvas = new OffscreenCanvas(Math.ceil(picture.width * scale), Math.ceil(picture.height * scale));
    const context = canvas.getContext('2d');
    if (!context) return await pictureUrl(photo);
    context.fillStyle = '#fff';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(picture, 0, 0, canvas.width, canvas.height);
    picture.close();
    return await pictureUrl(await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.85 }));
  } catch (error) {
    console.warn('[sermon picture]', error);
    return pictureUrl(photo);
  }
}

export const storablePicture = async (dataUrl: string): Promise<string> =>
  isHeavyPicture(dataUrl) ? storablePhoto(pictureBlob(dataUrl)) : dataUrl;
