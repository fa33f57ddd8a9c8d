/**
 * Re-encodes a large picture as a JPEG of limited width, and hands back the original if it is
 * small enough, can't be converted or wouldn't get shorter.
 */
const SMALL_BYTES = 400 * 1024;
const MOST_WIDTH = 1920;

/** Never fails, and never gives a larger picture. */
export async function shrinkImageDataUrl(dataUrl: string): Promise<string> {
  // Four base64 characters hold three bytes, so about 546,000 characters reach the limit.
  if (((dataUrl.length - dataUrl.indexOf(',') - 1) * 3) / 4 <= SMALL_BYTES) return dataUrl;
  try {
    const image = Object.assign(new Image(), { src: dataUrl });
    await image.decode();
    // Only ever scales down: 3840 by 2160 becomes 1920 by 1080.
    const scale = Math.min(1, MOST_WIDTH / image.naturalWidth);
    const [width, height] = [Math.round(image.naturalWidth * scale), Math.round(image.naturalHeight * scale)];
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    canvas.getContext('2d')!.drawImage(image, 0, 0, width, height);
    const small = canvas.toDataURL('image/jpeg', 0.8);
    // A canvas that can't be encoded gives "data:,", which is short but no picture.
    return small.startsWith('data:image/') && small.length < dataUrl.length ? small : dataUrl;
  } catch {
    return dataUrl;
  }
}
