import { isPlainObject } from '../../../platform';
import { base64Url, bytesFromBase64Url, decodeVaultSalt, vaultError } from './vaultKeys';

/** What the account's vault holds: the keys of the backups, and where these are. */
export interface VaultContent {
  /** The current key first. */
  keys: string[];
  place: 'drive' | 'nas' | null;
  nas: { url: string; user: string; password: string; folder: string } | null;
  driveHint: string | null;
  updatedAt: string;
}

export const MAX_VAULT_KEYS = 4;
const MAX_BLOB_LENGTH = 32_768;
const MAX_HINT_LENGTH = 320;
const MAX_TIME_LENGTH = 40;
const IV_BYTES = 12;
const TAG_BYTES = 16;
// Fixed for good: it is part of every vault's seal.
const SEAL_LABEL = 'halvenmoor/vault/v1/';

const isTextWithin = (value: unknown, maxLength: number): value is string =>
  typeof value === 'string' && value.length <= maxLength;

const isVaultTimestamp = (value: unknown): value is string =>
  isTextWithin(value, MAX_TIME_LENGTH) && !Number.isNaN(Date.parse(value));

function checkVaultUserId(userId: string): string {
  if (!userId || !isTextWithin(userId, 128)) throw vaultError('VAULT_USER_INVALID');
  return userId;
}

/** The seal names the account, so that a vault opens for no other. */
const vaultAdditionalData = (userId: string): Uint8Array<ArrayBuffer> =>
  new TextEncoder().encode(SEAL_LABEL + checkVaultUserId(userId));

function readNas(value: unknown): VaultContent['nas'] | undefined {
  if (value === null) return null;
  const { url, user, password, folder } = isPlainObject(value) ? value : {};
  const isComplete = [url, user, password, folder].every((field) => typeof field === 'string');
  if (!isComplete || !/^https?:\/\//i.test(String(url))) return undefined;
  return { url: String(url), user: String(user), password: String(password), folder: String(folder) };
}

function checkVaultContent(value: unknown): VaultContent {
  const { keys, place, nas, driveHint, updatedAt } = isPlainObject(value) ? value : {};
  const ring = Array.isArray(keys) ? keys.map((key) => String(key).toLowerCase()) : [];
  const isRing =
    ring.length > 0 &&
    ring.length <= MAX_VAULT_KEYS &&
    new Set(ring).size === ring.length &&
    ring.every((key) => /^[\da-f]{64}$/.test(key));
  const connection = readNas(nas);
  if (
    !isRing ||
    (place !== 'drive' && place !== 'nas' && place !== null) ||
    connection === undefined ||
    (driveHint !== null && !isTextWithin(driveHint, MAX_HINT_LENGTH)) ||
    !isVaultTimestamp(updatedAt)
  )
    throw vaultError('VAULT_CONTENT_INVALID');
  return { keys: ring, place, nas: connection, driveHint, updatedAt };
}

interface SealOptions {
  vaultKey: CryptoKey;
  userId: string;
  /** The salt of the vault's own key, for accounts that sign in with their password. */
  salt?: string;
}

export async function sealVault(content: VaultContent, { vaultKey, userId, salt }: SealOptions): Promise<string> {
  if (salt !== undefined && !decodeVaultSalt(salt)) throw vaultError('VAULT_KDF_INVALID');
  const cipher = {
    name: 'AES-GCM',
    iv: crypto.getRandomValues(new Uint8Array(IV_BYTES)),
    additionalData: vaultAdditionalData(userId),
  };
  const plain = new TextEncoder().encode(JSON.stringify(checkVaultContent(content)));
  const sealed = await crypto.subtle.encrypt(cipher, vaultKey, plain).finally(() => plain.fill(0));
  const ct = base64Url(new Uint8Array(sealed));
  const blob = JSON.stringify({ v: 1, alg: 'A256GCM', iv: base64Url(cipher.iv), ct, ks: salt });
  if (blob.length > MAX_BLOB_LENGTH) throw vaultError('VAULT_TOO_LARGE');
  return blob;
}

function parseBlob(blob: string): unknown {
  try {
    return blob.length <= MAX_BLOB_LENGTH && JSON.parse(blob);
  } catch {
    return null;
  }
}

function parseVaultBlob(blob: string) {
  const record = parseBlob(blob);
  const { v, alg, iv, ct, ks, ...others } = isPlainObject(record) ? record : {};
  const ivBytes = bytesFromBase64Url(String(iv));
  const ctBytes = bytesFromBase64Url(String(ct));
  const isOurs = v === 1 && alg === 'A256GCM' && Object.keys(others).length === 0;
  const hasGoodSalt = ks === undefined || (typeof ks === 'string' && decodeVaultSalt(ks) !== null);
  if (!isOurs || !hasGoodSalt || ivBytes?.length !== IV_BYTES || !ctBytes || ctBytes.length <= TAG_BYTES)
    throw vaultError('VAULT_BLOB_INVALID');
  return { iv: ivBytes, ct: ctBytes, ks: ks === undefined ? null : String(ks) };
}

/** The salt of the vault's own key; null when it opens with the account's. */
export const readVaultKeySalt = (blob: string): string | null => parseVaultBlob(blob).ks;

export async function openVault(blob: string, { vaultKey, userId }: SealOptions): Promise<VaultContent> {
  const cipher = { name: 'AES-GCM', additionalData: vaultAdditionalData(userId) };
  const { iv, ct } = parseVaultBlob(blob);
  const plain = await crypto.subtle.decrypt({ ...cipher, iv }, vaultKey, ct).catch(() => {
    throw vaultError('VAULT_OPEN_FAILED');
  });
  const bytes = new Uint8Array(plain);
  try {
    return checkVaultContent(JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes)));
  } finally {
    bytes.fill(0);
  }
}

/** Joins what two devices stored: the newer one's places, and the keys of both as far as there is room. */
export function mergeVaultContents(local: VaultContent, remote: VaultContent): VaultContent {
  const [a, b] = [checkVaultContent(local), checkVaultContent(remote)];
  const [newer, older] = Date.parse(b.updatedAt) > Date.parse(a.updatedAt) ? [b, a] : [a, b];
  return { ...newer, keys: [...new Set([...newer.keys, ...older.keys])].slice(0, MAX_VAULT_KEYS) };
}
