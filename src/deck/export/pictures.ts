import { base64FromBytes } from '../../platform';
import { decodeImage, drawnAt, fetchBlobOrNull } from '../render/imageData';
import { type ImageSize, isTurnedPhoto, readImageSize } from '../scene/imageSize';
import { type PackageParts, rewriteParts } from './pptxPackage';

export interface Picture {
  /** What the writer is given. */
  data: string;
  size: ImageSize | null;
}

/** By their first bytes: a picture's name or type may lie. */
const FORMATS = { png: [0x89, 0x50], jpeg: [0xff, 0xd8], gif: [0x47, 0x49] };
const formatOf = (bytes: Uint8Array) =>
  Object.entries(FORMATS).find(([, start]) => start.every((byte, i) => bytes[i] === byte))?.[0];
const DRAWING_PIXELS = 1600;

/** Drawn anew, as the browser shows it. */
async function redrawn(blob: Blob, type = 'image/png'): Promise<Blob | null> {
  const image = await decodeImage(blob).catch(() => null);
  if (!image) return null;
  const factor = blob.type.includes('svg') ? DRAWING_PIXELS / Math.max(image.width, image.height) : 1;
  return new Promise((done) =>
    drawnAt(image, Math.round(image.width * factor), Math.round(image.height * factor)).toBlob(done, type, 0.92),
  );
}

async function bytesOfPicture(url: string): Promise<Uint8Array | null> {
  const blob = await fetchBlobOrNull(url);
  if (!blob) return null;
  const bytes = new Uint8Array(await blob.arrayBuffer());
  const format = formatOf(bytes);
  const isTurned = format === 'jpeg' && isTurnedPhoto(bytes);
  if (format && !isTurned) return bytes;
  const drawn = await redrawn(blob, isTurned ? 'image/jpeg' : undefined);
  return drawn ? new Uint8Array(await drawn.arrayBuffer()) : isTurned ? bytes : null;
}

/**
 * The pictures of one export. The writer would store a photo anew for every slide, so it is handed a short stand-in,
 * and the photo takes its place in the package, once.
 */
export class PictureShelf {
  readonly #byUrl = new Map<string, Picture | null>();
  readonly #byStandIn = new Map<string, Uint8Array>();

  /** Null for one that can't be fetched or read. */
  async take(url: string): Promise<Picture | null> {
    if (!this.#byUrl.has(url)) {
      const bytes = await bytesOfPicture(url);
      const standIn = base64FromBytes(new TextEncoder().encode(`picture ${this.#byUrl.size}`));
      if (bytes) this.#byStandIn.set(standIn, bytes);
      this.#byUrl.set(
        url,
        bytes && { data: `data:image/${formatOf(bytes)};base64,${standIn}`, size: readImageSize(bytes) },
      );
    }
    return this.#byUrl.get(url) ?? null;
  }

  /** Also keeps only one of the icons that are alike. */
  putInto(parts: PackageParts): void {
    const [firstWith, keptFor] = [new Map<string, string>(), new Map<string, string>()];
    for (const [name, part] of parts) {
      if (typeof part === 'string') continue;
      const content = base64FromBytes(part);
      const first = firstWith.get(content) ?? name;
      firstWith.set(content, first);
      keptFor.set(name, first);
      if (first === name) parts.set(name, this.#byStandIn.get(content) ?? part);
      else parts.delete(name);
    }
    rewriteParts(parts, /\.rels$/, (xml) =>
      xml.replace(
        /\.\.\/(media\/[^"]+)/g,
        (target, path: string) => keptFor.get(`ppt/${path}`)?.replace('ppt', '..') ?? target,
      ),
    );
  }
}
