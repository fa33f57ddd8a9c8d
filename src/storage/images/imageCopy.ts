import { CodedError } from '../../platform';
import { BLOCK_BYTES, type ImageFile } from './imageFiles';
import { noteRepaired } from './storeTrouble';

/** An object store inside a transaction, which may be one for reading only. */
interface Images {
  get(key: string): Promise<unknown>;
  getAll(range: IDBKeyRange): Promise<unknown[]>;
  getAllKeys(range: IDBKeyRange): Promise<string[]>;
  put?(value: unknown, key: string): Promise<unknown>;
  delete?(key: string | IDBKeyRange): Promise<unknown>;
}

interface StoredImage {
  image: Uint8Array;
  /** Absent when there is no copy that equals the image. */
  checksum?: Uint32Array;
  isCopy: boolean;
}

const CHECKSUM = ' checksum';
/**
 * A whole file, with the blocks that changed since it was written beside it, each under its number: a small change
 * of a large database isn't worth a second large write.
 */
const COPY = ' copy';
const copiedBlock = (key: string, block: number) => `${key}${COPY} ${block}`;
const copiedBlocks = (key: string) => IDBKeyRange.bound(`${key}${COPY} `, `${key}${COPY} :`);
/** With more blocks than this part of the file, the copy is written anew. */
const MANY = 1 / 16;

/** Older releases stored some files as plain buffers. */
export const bytesOf = (stored: unknown): Uint8Array<ArrayBuffer> =>
  stored instanceof Uint8Array
    ? (stored as Uint8Array<ArrayBuffer>)
    : new Uint8Array((stored as ArrayBuffer | undefined) ?? []);

const MIX = 0x9e3779b1;

/**
 * Sums up one block. Four sums side by side take half the time of one. Databases have whole words only; the bytes left
 * over of other files aren't looked at.
 */
function blockSum(words: Uint32Array, block: number): number {
  const end = Math.min(((block + 1) * BLOCK_BYTES) / 4, words.length);
  let [a, b, c, d] = [0, 0, 0, 0];
  for (let i = (block * BLOCK_BYTES) / 4; i < end; i += 4) {
    a = Math.imul(a ^ (words[i] as number), MIX);
    b = Math.imul(b ^ (words[i + 1] as number), MIX);
    c = Math.imul(c ^ (words[i + 2] as number), MIX);
    d = Math.imul(d ^ (words[i + 3] as number), MIX);
  }
  return [b, c, d].reduce((sum, next) => Math.imul(sum, MIX) ^ next, a);
}

/** The file's length, and a sum for each block. Of the blocks that are not `changed`, the sums from before are taken. */
function checksumOf(image: Uint8Array, before?: Uint32Array, changed?: Iterable<number>): Uint32Array {
  const { buffer, byteOffset } = image.byteOffset % 4 ? image.slice() : image;
  const words = new Uint32Array(buffer, byteOffset, image.length >> 2);
  const sums = new Uint32Array(1 + Math.ceil(image.length / BLOCK_BYTES));
  if (before) sums.set(before.subarray(0, sums.length));
  sums[0] = image.length;
  for (const block of changed ?? sums.subarray(1).keys()) sums[1 + block] = blockSum(words, block);
  return sums;
}

const fits = (image: Uint8Array, checksum: Uint32Array) =>
  image.length === checksum[0] && checksumOf(image).every((sum, i) => sum === checksum[i]);

async function readCopy(store: Images, key: string, size = 0): Promise<Uint8Array> {
  const range = copiedBlocks(key);
  const [copy, keys, blocks] = await Promise.all([store.get(key + COPY), store.getAllKeys(range), store.getAll(range)]);
  const whole = new Uint8Array(size);
  whole.set(bytesOf(copy).subarray(0, size));
  keys.forEach((name, i) => {
    const start = Number(name.slice(copiedBlock(key, 0).length - 1)) * BLOCK_BYTES;
    if (start < size) whole.set(bytesOf(blocks[i]).subarray(0, size - start), start);
  });
  return whole;
}

/** The stored file, and whether it is as it was written; files of older releases have no checksum to tell. */
export async function getChecked(store: Images, key: string) {
  const [stored, sums] = await Promise.all([store.get(key), store.get(key + CHECKSUM)]);
  const image = bytesOf(stored);
  const checksum = sums instanceof Uint32Array ? sums : undefined;
  return { image, checksum, isSound: !checksum || fits(image, checksum) };
}

/**
 * The stored file of a database, empty when there is none; its copy where the disk has damaged it. Browsers tell
 * nobody of such damage: they give null, or other bytes.
 */
export async function getWithCopy(store: Images, key: string): Promise<StoredImage> {
  const { image, checksum, isSound } = await getChecked(store, key);
  if (isSound || !checksum) return { image, checksum, isCopy: false };
  const copy = await readCopy(store, key, checksum[0]);
  if (fits(copy, checksum)) {
    noteRepaired(key);
    return { image: copy, checksum, isCopy: true };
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
    store.delete?.(copiedBlocks(key)),
  ]);

/** The same for a file that was read in this transaction and has changed in some blocks. */
export function putChangedWithCopy(
  store: Images,
  key: string,
  image: Uint8Array,
  { checksum }: StoredImage,
  changed: ImageFile['changed'],
) {
  if (!checksum) return putWithCopy(store, key, image);
  const count = Math.ceil(image.length / BLOCK_BYTES);
  const blocks = new Set([...changed].filter((block) => block < count));
  // Where the file has ended or ends now, a block may be cut, and the engine leaves out new pages that it doesn't use.
  for (let block = Math.max(0, Math.min(checksum.length - 1, count) - 1); block < count; block++) blocks.add(block);
  if (blocks.size > count * MANY) return putWithCopy(store, key, image);
  return Promise.all([
    store.put?.(image, key),
    store.put?.(checksumOf(image, checksum, blocks), key + CHECKSUM),
    ...Array.from(blocks, (block) =>
      store.put?.(image.slice(block * BLOCK_BYTES, (block + 1) * BLOCK_BYTES), copiedBlock(key, block)),
    ),
  ]);
}

export const deleteWithCopy = (store: Images, key: string) =>
  Promise.all([key, key + CHECKSUM, key + COPY, copiedBlocks(key)].map((part) => store.delete?.(part)));
