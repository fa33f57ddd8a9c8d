import { sha256 } from 'hash-wasm';
import { isPlainObject, jsonReader, storedValue } from '../../../platform';
import { postJson, requestJson } from '../requests';
import type { KdfCosts } from '../vault/argon2';
import { areKdfCosts, decodeVaultSalt } from '../vault/vaultKeys';
import { clientError } from '../vellicordError';

/** How an account signs in: with its password, or with a key made from it so that the password never leaves the device. */
export type PreloginResult =
  { scheme: 'password'; upgrade: boolean } | { scheme: 'zk1'; salt: string; kdf: KdfCosts; upgrade: boolean };

function parsePreloginResponse(answer: unknown): PreloginResult {
  const { scheme, salt, kdf, upgrade } = isPlainObject(answer) ? answer : {};
  const result = { upgrade: upgrade === true };
  if (scheme !== 'zk1' || typeof salt !== 'string' || !decodeVaultSalt(salt)) return { scheme: 'password', ...result };
  if (!isPlainObject(kdf) || !areKdfCosts(kdf)) return { scheme: 'password', ...result };
  return { scheme, salt, kdf: { m: Number(kdf.m), t: Number(kdf.t), p: 1 }, ...result };
}

const askPrelogin = (email: string): Promise<unknown> =>
  requestJson('auth/prelogin', postJson({ email: email.trim().toLowerCase() }));

export const prelogin = async (email: string): Promise<PreloginResult> =>
  parsePreloginResponse(await askPrelogin(email));

/** Digests, so that the settings store doesn't tell who has signed in here. */
const keyAccounts = storedValue<readonly string[]>({
  key: 'vellicord.key-accounts.v1',
  read: jsonReader((value) => (Array.isArray(value) ? value.map(String) : undefined)),
  write: JSON.stringify,
  fallback: [],
});

/** Remembers which accounts never send their password. */
export async function rememberScheme(email: string, scheme: PreloginResult['scheme']): Promise<void> {
  const digest = await sha256(email);
  const others = keyAccounts.get().filter((each) => each !== digest);
  keyAccounts.set(scheme === 'zk1' ? [...others, digest] : others);
}

/**
 * An older service knows no prelogin, and its accounts send their password. An account that is known to use a key
 * waits until the service says how: its password must not leave this device.
 */
export async function signInScheme(email: string): Promise<PreloginResult> {
  const answer = await askPrelogin(email).catch(() => null);
  const result = parsePreloginResponse(answer);
  if (result.scheme === 'zk1' || (isPlainObject(answer) && answer.scheme === 'password')) return result;
  if (!keyAccounts.get().includes(await sha256(email))) return result;
  throw clientError(
    'PRELOGIN_UNAVAILABLE',
    '서버에 안전한 로그인 방법을 확인하지 못해 비밀번호를 보내지 않았습니다. 연결을 확인한 뒤 다시 시도해 주세요.',
    'The server did not say how to sign in safely, so your password was not sent. Check your connection and try again.',
    0,
    true,
  );
}
