import { sha256 } from 'hash-wasm';
import { isPlainObject, jsonReader, pickLocaleText, showConfirmDialog, storedValue } from '../../../platform';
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

/** Only the user knows whether an account was lost and made anew; a service that asks for passwords may be a false one. */
const isMadeAnew = (email: string) =>
  showConfirmDialog({
    title: pickLocaleText('비밀번호를 그대로 보낼까요?', 'Send the password itself?'),
    message: pickLocaleText(
      `이 기기에서 ${email} 계정은 비밀번호를 보내지 않고 로그인해 왔는데, 지금은 계정 서비스가 비밀번호를 요구합니다. 이 계정을 새로 만들었을 때만 보내세요. 아니면 취소하고 서비스의 주소를 확인해 주세요.`,
      `On this device ${email} has signed in without sending its password, and now the account service asks for it. Send it only if you made this account anew. If not, cancel and check the address of the service.`,
    ),
    confirmLabel: pickLocaleText('새로 만든 계정입니다', 'I made it anew'),
  });

/** The password of an account that is known to use a key must not leave this device. */
async function checkedScheme(email: string, answer: unknown): Promise<PreloginResult> {
  const result = parsePreloginResponse(answer);
  if (result.scheme === 'zk1' || !keyAccounts.get().includes(await sha256(email))) return result;
  const asksForPassword = isPlainObject(answer) && answer.scheme === 'password';
  if (asksForPassword && (await isMadeAnew(email))) return result;
  throw clientError(
    'PRELOGIN_UNAVAILABLE',
    '서버에 안전한 로그인 방법을 확인하지 못해 비밀번호를 보내지 않았습니다. 연결을 확인한 뒤 다시 시도해 주세요.',
    'The server did not say how to sign in safely, so your password was not sent. Check your connection and try again.',
    0,
    true,
  );
}

export const prelogin = async (email: string): Promise<PreloginResult> =>
  checkedScheme(email, await askPrelogin(email));

/** An older service knows no prelogin, and its accounts send their password. */
export const signInScheme = async (email: string): Promise<PreloginResult> =>
  checkedScheme(email, await askPrelogin(email).catch(() => null));
