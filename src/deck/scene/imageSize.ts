export interface ImageSize {
  width: number;
  height: number;
}

const holds = (view: DataView, at: number, signature: string): boolean =>
  [...signature].every((letter, i) => view.getUint8(at + i) === letter.charCodeAt(0));

const pngSize = (view: DataView): ImageSize | null =>
  view.byteLength >= 24 && holds(view, 0, '\x89PNG') ? { width: view.getUint32(16), height: view.getUint32(20) } : null;

function jpegSize(view: DataView): ImageSize | null {
  if (view.byteLength < 4 || view.getUint16(0) !== 0xffd8) return null;
  for (let at = 2; at + 9 < view.byteLength; ) {
    const marker = view.getUint8(at + 1);
    const startsFrame = marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker);
    if (view.getUint8(at) !== 0xff || marker === 0xff) at += 1;
    else if (marker === 0x01 || (marker >= 0xd0 && marker <= 0xd8)) at += 2;
    else if (startsFrame) return { width: view.getUint16(at + 7), height: view.getUint16(at + 5) };
    else at += 2 + view.getUint16(at + 2);
  }
  return null;
}

const EXIF = 'Exif\0\0';
const ORIENTATION_TAG = 0x0112;

/** Whether a photo is to be turned before it is shown, as its camera noted. PowerPoint shows it as it lies. */
export function isTurnedPhoto(bytes: Uint8Array): boolean {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  try {
    for (let at = 2; view.getUint8(at) === 0xff && view.getUint8(at + 1) !== 0xda; at += 2 + view.getUint16(at + 2)) {
      if (view.getUint8(at + 1) !== 0xe1 || !holds(view, at + 4, EXIF)) continue;
      const start = at + 4 + EXIF.length;
      const isLittle = view.getUint16(start) === 0x4949;
      const list = start + view.getUint32(start + 4, isLittle);
      for (let i = 0; i < view.getUint16(list, isLittle); i++) {
        const entry = list + 2 + 12 * i;
        if (view.getUint16(entry, isLittle) === ORIENTATION_TAG) return view.getUint16(entry + 8, isLittle) > 1;
      }
    }
  } catch {
    // Cut short or damaged: it is shown as it lies.
  }
  return false;
}

const gifSize = (view: DataView): ImageSize | null =>
  view.byteLength >= 10 && holds(view, 0, 'GIF')
    ? { width: view.getUint16(6, true), height: view.getUint16(8, true) }
    : null;

function webpSize(view: DataView): ImageSize | null {
  if (view.byteLength < 30 || !holds(view, 0, 'RIFF') || !holds(view, 8, 'WEBP')) return null;
  const uint24 = (at: number) => view.getUint16(at, true) + view.getUint8(at + 2) * 0x10000;
  if (holds(view, 12, 'VP8X')) return { width: uint24(24) + 1, height: uint24(27) + 1 };
  if (holds(view, 12, 'VP8 '))
    return { width: view.getUint16(26, true) & 0x3fff, height: view.getUint16(28, true) & 0x3fff };
  if (!holds(view, 12, 'VP8L')) return null;
  const bits = view.getUint32(21, true);
  return { width: (bits & 0x3fff) + 1, height: ((bits >> 14) & 0x3fff) + 1 };
}

/** The size that the header of a PNG, JPEG, GIF or WebP states. Nothing is decoded. */
export function readImageSize(bytes: Uint8Array): ImageSize | null {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const size = pngSize(view) ?? jpegSize(view) ?? gifSize(view) ?? webpSize(view);
  return size && size.width > 0 && size.height > 0 ? size : null;
}
