// Everything that the sync writes into a cloud is sealed here: the cloud sees neither content nor the hashes of content.
import { SyncError } from '../../places';

export const SYNC_CHUNK_SIZE = 1024 * 1024;

const MAGIC = new TextEncoder().encode('HVSYNC\r\n');
const VERSION = 1;
const HEADER_LENGTH = 22;
const IV_START = 10;
const TAG_LENGTH = 16;
/** For good: another label would lock everyone out of their spaces. */
const SALT = 'halvenmoor/sync/v1';

const KINDS = {
  object: { code: 1, limit: SYNC_CHUNK_SIZE },
  manifest: { code: 2, limit: 4 * 1024 * 1024 },
  space: { code: 3, limit: 4096 },
} as const;
export type SealedKind = keyof typeof KINDS;

type Bytes = Uint8Array<ArrayBuffer>;

/** The keys of one space. */
export interface SyncKeys {
  spaceId: string;
  enc: CryptoKey;
  name: CryptoKey;
}

const utf8 = (text: string) => new TextEncoder().encode(text);
export const toHex = (bytes: ArrayBuffer | Uint8Array): string =>
  Array.from(new Uint8Array(bytes), (byte) => byte.toString(16).padStart(2, '0')).join('');
const fromHex = (hex: string) => Uint8Array.from(hex.match(/../g) ?? [], (pair) => Number.parseInt(pair, 16));

function service(): SubtleCrypto {
  const { subtle } = globalThis.crypto ?? {};
  if (!subtle) throw new Error('The cryptography service is unavailable');
  return subtle;
}

export const sha256Hex = async (bytes: Uint8Array): Promise<string> =>
  toHex(await service().digest('SHA-256', bytes as Bytes));

export async function deriveSyncKeys(syncKey: string, spaceId: string): Promise<SyncKeys> {
  if (!/^[\da-f]{64}$/.test(syncKey)) throw new SyncError('SYNC_WRONG_KEY');
  if (!/^[\da-f]{32}$/.test(spaceId)) throw new TypeError('spaceId must be 32 lowercase hex characters');
  const subtle = service();
  const root = await subtle.importKey('raw', fromHex(syncKey), 'HKDF', false, ['deriveKey']);
  const derive = (label: string, algorithm: AesKeyGenParams | HmacKeyGenParams, usages: KeyUsage[]) =>
    subtle.deriveKey(
      { name: 'HKDF', hash: 'SHA-256', salt: utf8(SALT), info: utf8(`${label}:${spaceId}`) },
      root,
      algorithm,
      false,
      usages,
    );
  const [enc, name] = await Promise.all([
    derive('enc', { name: 'AES-GCM', length: 256 }, ['encrypt', 'decrypt']),
    derive('name', { name: 'HMAC', hash: 'SHA-256', length: 256 }, ['sign']),
  ]);
  return { spaceId, enc, name };
}

function joined(parts: readonly Uint8Array[], size = parts.reduce((sum, { length }) => sum + length, 0)): Bytes {
  const whole = new Uint8Array(size);
  let at = 0;
  for (const part of parts) {
    whole.set(part, at);
    at += part.length;
  }
  return whole;
}

/** A blob proves what it is: its kind, its space and its name are sealed with it. */
const cipher = (keys: SyncKeys, header: Uint8Array, name: string) => ({
  name: 'AES-GCM',
  iv: header.slice(IV_START, HEADER_LENGTH),
  additionalData: joined([header, utf8(keys.spaceId), new Uint8Array(1), utf8(name)]),
  tagLength: TAG_LENGTH * 8,
});

export async function sealSyncBlob(keys: SyncKeys, kind: SealedKind, name: string, plain: Uint8Array): Promise<Bytes> {
  const { code, limit } = KINDS[kind];
  if (plain.length > limit) throw new SyncError('SYNC_TOO_LARGE');
  const iv = crypto.getRandomValues(new Uint8Array(HEADER_LENGTH - IV_START));
  const header = joined([MAGIC, Uint8Array.of(VERSION, code), iv]);
  const sealed = await service().encrypt(cipher(keys, header, name), keys.enc, plain as Bytes);
  return joined([header, new Uint8Array(sealed)]);
}

export async function openSyncBlob(keys: SyncKeys, kind: SealedKind, name: string, blob: Uint8Array): Promise<Bytes> {
  const { code, limit } = KINDS[kind];
  const overhead = HEADER_LENGTH + TAG_LENGTH;
  const [version = 0, kindCode] = blob.subarray(MAGIC.length);
  const isOurs =
    blob.length >= overhead && blob.length <= overhead + limit && MAGIC.every((byte, i) => blob[i] === byte);
  if (isOurs && version > VERSION) throw new SyncError('SYNC_APP_UPDATE_REQUIRED');
  if (!isOurs || version !== VERSION || kindCode !== code) throw new SyncError('SYNC_DECRYPT_FAILED');
  const subtle = service();
  const header = blob.subarray(0, HEADER_LENGTH);
  try {
    const sealed = blob.subarray(HEADER_LENGTH) as Bytes;
    return new Uint8Array(await subtle.decrypt(cipher(keys, header, name), keys.enc, sealed));
  } catch (cause) {
    throw new SyncError('SYNC_DECRYPT_FAILED', undefined, { cause });
  }
}

/** The same chunk has the same name in one space, and nobody without the key can tell which chunk it is. */
export async function syncObjectName(keys: SyncKeys, chunk: Uint8Array): Promise<string> {
  const digest = await service().digest('SHA-256', chunk as Bytes);
  return toHex(await service().sign('HMAC', keys.name, joined([utf8('obj1:'), new Uint8Array(digest)])));
}

export const objectLabel = (name: string): string => `object:${name}`;
export const manifestLabel = (generation: number): string => `manifest:${generation}`;

export function syncChunkCount(size: number): number {
  if (!Number.isSafeInteger(size) || size < 0) throw new TypeError('size must be a non-negative safe integer');
  return Math.ceil(size / SYNC_CHUNK_SIZE);
}

export const readSyncChunk = async (file: Blob, index: number): Promise<Bytes> =>
  new Uint8Array(await file.slice(index * SYNC_CHUNK_SIZE, (index + 1) * SYNC_CHUNK_SIZE).arrayBuffer());

export async function syncChunkNames({ keys, file }: { keys: SyncKeys; file: Blob }): Promise<string[]> {
  const names: string[] = [];
  for (let index = 0; index < syncChunkCount(file.size); index++)
    names.push(await syncObjectName(keys, await readSyncChunk(file, index)));
  return names;
}

export function joinSyncChunks(chunks: readonly Uint8Array[], size: number): Bytes {
  const isSound =
    Number.isSafeInteger(size) &&
    size >= 0 &&
    chunks.length === syncChunkCount(size) &&
    chunks.every(({ length }, index) => length === Math.min(SYNC_CHUNK_SIZE, size - index * SYNC_CHUNK_SIZE));
  if (!isSound) throw new SyncError('SYNC_OBJECT_CORRUPT', 'The chunks do not join');
  return joined(chunks, size);
}
