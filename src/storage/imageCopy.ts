import { CodedError } from '../platform';
import { noteRepaired } from './storeTrouble';

/** An object store inside a transaction, which may be one for reading only. */
interface Images {
  get(key: string): Promise<unknown>;
  put?(value: unknown, key: string): Promise<unknown>;
  delete?(key: string): Promise<unknown>;
}

const CHECKSUM = ' checksum';
const COPY = ' copy';

/** Older releases stored some files as plain buffers. */
export const bytesOf = (stored: unknown): Uint8Array =>
  stored instanceof Uint8Array ? stored : new Uint8Array((stored as ArrayBuffer | undefined) ?? []);

/** Databases have whole words only; the bytes left over of other files aren't looked at. */
function checksumOf(image: Uint8Array): number {
  const { buffer, byteOffset } = image.byteOffset % 4 ? image.slice() : image;
  const words = new Uint32Array(buffer, byteOffset, image.length >> 2);
  let sum = image.length;
  for (let i = 0; i < words.length; i++) sum = Math.imul(sum ^ (words[i] as number), 0x9e3779b1);
  return sum >>> 0;
}

/**
 * The stored file of a database, empty when there is none; its copy where the disk has damaged it. Browsers tell
 * nobody of such damage: they give null, or other bytes.
 */
export async function getWithCopy(store: Images, key: string): Promise<{ image: Uint8Array; isCopy: boolean }> {
  const [stored, checksum] = await Promise.all([store.get(key), store.get(key + CHECKSUM)]);
  const image = bytesOf(stored);
  if (checksum === undefined || checksumOf(image) === checksum) return { image, isCopy: false };
  const copy = bytesOf(await store.get(key + COPY));
  if (checksumOf(copy) === checksum) {
    noteRepaired(key);
    return { image: copy, isCopy: true };
  }
  // An empty file would pass for a new one. What is left of any other is for the engine to judge.
  if (!image.length) throw new CodedError('SQLITE_CORRUPT', `${key} can't be read from the disk`);
  return { image, isCopy: false };
}

/** The bytes must fill their buffer: the browser stores the whole buffer behind a view. */
export const putWithCopy = (store: Images, key: string, image: Uint8Array) =>
  Promise.all([
    store.put?.(image, key),
    store.put?.(checksumOf(image), key + CHECKSUM),
    store.put?.(image, key + COPY),
  ]);

export const deleteWithCopy = (store: Images, key: string) =>
  Promise.all(['', CHECKSUM, COPY].map((part) => store.delete?.(key + part)));
