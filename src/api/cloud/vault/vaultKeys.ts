import { base64FromBytes, bytesFromBase64, CodedError, startWorker } from '../../../platform';
import { type KdfCosts, type PasswordToStretch, stretchPassword } from './argon2';

/** What one password gives: a text that signs in in its place, and the key of the account's vault. */
export interface VaultKeys {
  authKey: string;
  vaultKey: CryptoKey;
}

export const VAULT_KDF_COSTS: KdfCosts = { m: 65_536, t: 3, p: 1 };

// Fixed for good: other words would lock every account out of its vault.
const AUTH_KEY_INFO = 'halvenmoor/auth-key/v1';
const VAULT_KEY_INFO = 'halvenmoor/vault-key/v1';

const SALT_BYTES = 16;
const KEY_BITS = 256;

/** An error whose message is its code. */
export const vaultError = (code: string) => new CodedError(code, code);

export const base64Url = (bytes: Uint8Array): string =>
  base64FromBytes(bytes).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');

/** Null for anything but unpadded URL-safe base64. */
export function bytesFromBase64Url(text: string): Uint8Array<ArrayBuffer> | null {
  if (!/^[\w-]*$/.test(text) || text.length % 4 === 1) return null;
  return bytesFromBase64(text.replaceAll('-', '+').replaceAll('_', '/'));
}

const isWholeWithin = (value: unknown, min: number, max: number) =>
  Number.isInteger(value) && Number(value) >= min && Number(value) <= max;

/** The least protects the password, the most protects this device. */
export const areKdfCosts = ({ m, t, p }: { [Cost in keyof KdfCosts]?: unknown }): boolean =>
  isWholeWithin(m, 19_456, 1_048_576) && isWholeWithin(t, 2, 10) && p === 1;

export function decodeVaultSalt(text: string): Uint8Array<ArrayBuffer> | null {
  const bytes = bytesFromBase64Url(text);
  return bytes?.length === SALT_BYTES ? bytes : null;
}

export const newVaultSalt = (): string => base64Url(crypto.getRandomValues(new Uint8Array(SALT_BYTES)));

/** In a worker of its own: it would hold up the page for seconds, and its end frees up to a gigabyte. */
export function stretchInWorker(task: PasswordToStretch): Promise<Uint8Array | null> {
  // Tests have none.
  if (typeof Worker === 'undefined') return stretchPassword(task);
  const worker = startWorker('api/cloud/vault/argon2');
  return new Promise<Uint8Array | null>((resolve) => {
    worker.onmessage = ({ data }: MessageEvent<Uint8Array | null>) => resolve(data);
    worker.onerror = () => resolve(null);
    worker.postMessage(task);
  }).finally(() => worker.terminate());
}

export async function deriveVaultKeys(password: string, salt: string, costs = VAULT_KDF_COSTS): Promise<VaultKeys> {
  const saltBytes = decodeVaultSalt(salt);
  if (!saltBytes || !areKdfCosts(costs)) throw vaultError('VAULT_KDF_INVALID');
  // A password typed on another system may come in another Unicode form.
  const passwordBytes = new TextEncoder().encode(password.normalize('NFC'));
  const secret = new Uint8Array(KEY_BITS / 8);
  const authBytes = new Uint8Array(KEY_BITS / 8);
  try {
    const stretched = await stretchInWorker({ password: passwordBytes, salt: saltBytes, costs });
    if (stretched?.length !== secret.length) throw vaultError('VAULT_KDF_INVALID');
    secret.set(stretched);
    stretched.fill(0);
    const source = await crypto.subtle.importKey('raw', secret, 'HKDF', false, ['deriveBits', 'deriveKey']);
    const expansion = (info: string) => ({
      name: 'HKDF',
      hash: 'SHA-256',
      salt: new Uint8Array(),
      info: new TextEncoder().encode(info),
    });
    authBytes.set(new Uint8Array(await crypto.subtle.deriveBits(expansion(AUTH_KEY_INFO), source, KEY_BITS)));
    const vaultKey = await crypto.subtle.deriveKey(
      expansion(VAULT_KEY_INFO),
      source,
      { name: 'AES-GCM', length: KEY_BITS },
      false,
      ['encrypt', 'decrypt'],
    );
    return { authKey: base64Url(authBytes), vaultKey };
  } finally {
    for (const bytes of [passwordBytes, secret, authBytes]) bytes.fill(0);
  }
}
