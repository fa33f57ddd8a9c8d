// The one form of every key: 32 bytes as 64 hex digits.
import { sha256 } from 'hash-wasm';
import { keyStoreError } from './keyErrors';

export const KEY_RING_MAX = 4;

export const hexFromBytes = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
export const bytesFromHex = (hex: string) =>
  Uint8Array.from(hex.match(/../g) ?? [], (pair) => Number.parseInt(pair, 16));

/** Exactly as it is stored. */
export const isSyncKey = (value: unknown): value is string => typeof value === 'string' && /^[\da-f]{64}$/.test(value);

/** In either case and with blanks around it; null for anything else. */
export function readKey(value: unknown): string | null {
  const key = typeof value === 'string' && value.trim().toLowerCase();
  return isSyncKey(key) ? key : null;
}

/** @public */
export const isBackupRecoveryKey = (text: string): boolean => readKey(text) !== null;

/** Every key field reads through this: our own files and sheets write a key in groups. */
export const compactKeyInput = (text: string): string => text.replace(/[\s\u2010-\u2015-]/g, '').toLowerCase();
export const readTypedKey = (text: string): string | null => readKey(compactKeyInput(text));

export function normalizeSyncKey(value: unknown): string {
  const key = typeof value === 'string' && readTypedKey(value);
  if (!key) throw keyStoreError('syncForm', 'SYNC_KEY_INVALID');
  return key;
}

export const createBackupRecoveryKey = (): string => hexFromBytes(crypto.getRandomValues(new Uint8Array(32)));

export const formatSyncKeyForDisplay = (key: string): string => normalizeSyncKey(key).replace(/.{4}(?!$)/g, '$&-');

/** The number by which the user tells a key without showing it; the recovery sheet has it too. */
export async function autoBackupKeyFingerprint(text: string): Promise<string> {
  const key = readKey(text);
  if (!key) throw keyStoreError('autoForm');
  return (await sha256(key)).slice(0, 8);
}

/** The keys that the user's data may be sealed with: the current one first, then older ones, each once. */
export const eachKeyOnce = (values: readonly unknown[]): string[] => [
  ...new Set(values.flatMap((value) => readKey(value) ?? [])),
];

/** As many of them as one ring holds. */
export const cleanKeyRing = (values: readonly unknown[]): string[] => eachKeyOnce(values).slice(0, KEY_RING_MAX);
