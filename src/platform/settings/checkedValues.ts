// Browsers tell nobody when the disk has damaged a large value: they give null, or other bytes. So such a value is stored
// with a checksum beside it.
import { ownErrorWords } from '../codedError';

/** An object store inside a transaction, which may be one for reading only. */
export interface KeyedValues {
  get(key: string): Promise<unknown>;
  put?(value: unknown, key: string): Promise<unknown>;
  delete?(key: string): Promise<unknown>;
}

const CHECKSUM = ' checksum';
export const checksumKey = (key: string): string => key + CHECKSUM;
export const isChecksumKey = (key: string): boolean => key.endsWith(CHECKSUM);
/** The key of the value that a checksum belongs to. */
export const checkedKey = (checksumKey: string): string => checksumKey.slice(0, -CHECKSUM.length);

const MIX = 0x9e3779b1;
const WORDS_OF_A_SUM = 4096;

/** Four sums side by side take half the time of one. */
function sumOfWords(words: Uint32Array): number {
  let [a, b, c, d] = [0, 0, 0, 0];
  for (let i = 0; i < words.length; i += 4) {
    a = Math.imul(a ^ (words[i] as number), MIX);
    b = Math.imul(b ^ (words[i + 1] as number), MIX);
    c = Math.imul(c ^ (words[i + 2] as number), MIX);
    d = Math.imul(d ^ (words[i + 3] as number), MIX);
  }
  return [b, c, d].reduce((sum, next) => Math.imul(sum, MIX) ^ next, a);
}

/** The length, and a sum for each part. Databases have whole words only; the bytes left over of other files aren't looked at. */
function checksumOfBytes(bytes: Uint8Array): Uint32Array {
  const { buffer, byteOffset } = bytes.byteOffset % 4 ? bytes.slice() : bytes;
  const words = new Uint32Array(buffer, byteOffset, bytes.length >>> 2);
  const sums = new Uint32Array(1 + Math.ceil(bytes.length / 4 / WORDS_OF_A_SUM));
  sums[0] = bytes.length;
  for (let i = 1; i < sums.length; i++)
    sums[i] = sumOfWords(words.subarray((i - 1) * WORDS_OF_A_SUM, i * WORDS_OF_A_SUM));
  return sums;
}

/** Of the names, texts and numbers in a list or record. */
function sumOfData(value: unknown, before: number): number {
  let sum = Math.imul(before + 1, MIX);
  if (typeof value !== 'object' || value === null) {
    const text = String(value);
    for (let i = 0; i < text.length; i++) sum = Math.imul(sum ^ text.charCodeAt(i), MIX);
  } else if (!ArrayBuffer.isView(value) && !(value instanceof Blob))
    for (const [name, part] of Object.entries(value)) sum = sumOfData(part, sumOfData(name, sum));
  return sum;
}

const checksumOf = (value: unknown): Uint32Array =>
  value instanceof Uint8Array ? checksumOfBytes(value) : Uint32Array.of(sumOfData(value, 0));

/** Values of older releases have no checksum to tell; only null is known to be none of theirs. */
export function fitsChecksum(value: unknown, checksum: unknown): boolean {
  if (!(checksum instanceof Uint32Array)) return value !== null;
  const sums = checksumOf(value);
  return sums.length === checksum.length && sums.every((sum, i) => sum === checksum[i]);
}

/** True for the browser's word that the file of a large value is gone or can't be read. */
export const isLostValueError = (error: unknown): boolean =>
  (error instanceof Error && error.name === 'NotReadableError') ||
  /data lost due to missing file|failed to read large indexeddb value/i.test(ownErrorWords(error));

/** The value under a key, undefined when there is none, and whether it is as it was written. */
export async function getChecked(store: KeyedValues, key: string) {
  const [value, checksum] = await Promise.all([store.get(key), store.get(checksumKey(key))]);
  return { value, checksum, isSound: fitsChecksum(value, checksum) };
}

export const putChecked = (store: KeyedValues, key: string, value: unknown) =>
  Promise.all([store.put?.(value, key), store.put?.(checksumOf(value), checksumKey(key))]);

export const deleteChecked = (store: KeyedValues, key: string) =>
  Promise.all([store.delete?.(key), store.delete?.(checksumKey(key))]);
