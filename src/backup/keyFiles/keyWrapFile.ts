// The key ring under a password. docs/formats.md describes the file.

import { stretchInWorker } from '../../api';
import { base64FromBytes, bytesFromBase64, fieldsOf } from '../../platform';
import { parsedJson } from '../archive/content';
import { bareError } from '../keys/keyErrors';
import { autoBackupKeyFingerprint, bytesFromHex, cleanKeyRing, hexFromBytes, KEY_RING_MAX } from '../keys/keyForm';

export const KEYWRAP_MAX_BYTES = 8192;
const FORMAT = 'halvenmoor-keywrap';
// Fixed for good: it is part of every key's seal.
const LABEL = 'halvenmoor/keywrap/v1';

interface Kdf {
  alg: 'argon2id';
  v: 19;
  m: number;
  t: number;
  p: 1;
  salt: string;
}

interface WrappedKey {
  role: string;
  checkNo: string;
  iv: string;
  ct: string;
  addedAt: string;
}

export interface KeyWrapFile {
  format: typeof FORMAT;
  v: 1;
  kdf: Kdf;
  createdAt: string;
  keys: WrappedKey[];
}

/** What a password gives; it wraps the keys. */
export interface Kek {
  kdf: Kdf;
  key: CryptoKey;
}

const utf8 = (text: string) => new TextEncoder().encode(text);
const random = (length: number) => crypto.getRandomValues(new Uint8Array(length));
const roleAt = (index: number) => (index ? 'previous' : 'current');
const isTime = (value: unknown): value is string =>
  typeof value === 'string' && value.length <= 40 && !Number.isNaN(Date.parse(value));
const isWithin = (value: unknown, least: number, most: number): value is number =>
  Number.isInteger(value) && Number(value) >= least && Number(value) <= most;

function isBase64Of(length: number, value: unknown): value is string {
  try {
    return (
      bytesFromBase64(String(value)).length === length && base64FromBytes(bytesFromBase64(String(value))) === value
    );
  } catch {
    return false;
  }
}

function readKdf(value: unknown): Kdf | null {
  const { alg, v, m, t, p, salt } = fieldsOf(value);
  const isKnown = alg === 'argon2id' && v === 19 && p === 1 && isBase64Of(16, salt);
  return isKnown && isWithin(m, 19_456, 262_144) && isWithin(t, m >= 46_080 ? 1 : 2, 10)
    ? { alg, v, m, t, p, salt }
    : null;
}

function readWrappedKey(value: unknown, index: number): WrappedKey[] {
  const { role, checkNo, iv, ct, addedAt } = fieldsOf(value);
  const isNamed = role === roleAt(index) && typeof checkNo === 'string' && /^[\da-f]{8}$/.test(checkNo);
  return isNamed && isBase64Of(12, iv) && isBase64Of(48, ct) && isTime(addedAt)
    ? [{ role: roleAt(index), checkNo, iv, ct, addedAt }]
    : [];
}

export function parseKeyWrapFile(text: string): KeyWrapFile | null {
  if (utf8(text).length > KEYWRAP_MAX_BYTES) return null;
  const { format, v, createdAt, ...given } = fieldsOf(parsedJson(text));
  const kdf = readKdf(given.kdf);
  const listed: unknown[] = Array.isArray(given.keys) ? given.keys : [];
  const keys = listed.flatMap(readWrappedKey);
  const isRing =
    isWithin(listed.length, 1, KEY_RING_MAX) && new Set(keys.map((it) => it.checkNo)).size === listed.length;
  return format === FORMAT && v === 1 && kdf && isTime(createdAt) && isRing
    ? { format, v, kdf, createdAt, keys }
    : null;
}

/** The current key's comes first. */
export const checkNosOf = ({ keys }: KeyWrapFile): string[] => keys.map(({ checkNo }) => checkNo);

const newKdf = (): Kdf => ({ alg: 'argon2id', v: 19, m: 65_536, t: 3, p: 1, salt: base64FromBytes(random(16)) });

/** Without `kdf`: with a fresh salt, for a new file. */
export async function deriveKek(password: string, kdf = newKdf()): Promise<Kek> {
  const bytes = utf8(password.normalize('NFC'));
  const stretching = stretchInWorker({ password: bytes, salt: bytesFromBase64(kdf.salt), costs: kdf });
  const secret = await stretching.finally(() => bytes.fill(0));
  if (!secret) throw bareError('KEYWRAP_INVALID');
  const importing = crypto.subtle.importKey('raw', secret as BufferSource, 'AES-GCM', false, ['encrypt', 'decrypt']);
  return { kdf, key: await importing.finally(() => secret.fill(0)) };
}

/** No field of the file can be changed without the key failing to open. */
const cipherOf = ({ alg, v, m, t, p, salt }: Kdf, { checkNo, role, iv }: Omit<WrappedKey, 'ct' | 'addedAt'>) => ({
  name: 'AES-GCM',
  iv: bytesFromBase64(iv),
  additionalData: utf8([LABEL, alg, v, m, t, p, salt, checkNo, role].join('|')),
});

export async function wrapKeyRingWithKek(
  ring: readonly string[],
  { kdf, key }: Kek,
  createdAt = new Date().toISOString(),
): Promise<KeyWrapFile> {
  const keys: WrappedKey[] = [];
  for (const [index, each] of cleanKeyRing(ring).entries()) {
    const entry = {
      role: roleAt(index),
      checkNo: await autoBackupKeyFingerprint(each),
      iv: base64FromBytes(random(12)),
    };
    const plain = bytesFromHex(each);
    const sealed = await crypto.subtle.encrypt(cipherOf(kdf, entry), key, plain).finally(() => plain.fill(0));
    keys.push({ ...entry, ct: base64FromBytes(new Uint8Array(sealed)), addedAt: createdAt });
  }
  if (!keys.length) throw bareError('KEYWRAP_EMPTY');
  return { format: FORMAT, v: 1, kdf, createdAt, keys };
}

export async function unwrapKeyRingWithKek(file: KeyWrapFile, { kdf, key }: Kek): Promise<string[]> {
  const ring: string[] = [];
  for (const entry of file.keys) {
    const opening = crypto.subtle.decrypt(cipherOf(kdf, entry), key, bytesFromBase64(entry.ct));
    // Once the first key has opened, the password is right and the file damaged.
    const plain = new Uint8Array(
      await opening.catch<never>(() => Promise.reject(bareError(ring.length ? 'KEYWRAP_INVALID' : 'WRONG_PASSWORD'))),
    );
    const hex = hexFromBytes(plain);
    plain.fill(0);
    if ((await autoBackupKeyFingerprint(hex)) !== entry.checkNo) throw bareError('KEYWRAP_INVALID');
    ring.push(hex);
  }
  return ring;
}
