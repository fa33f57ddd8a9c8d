import { orNull, readFields, text, textLike, wholeNumber } from '../../nodeKit/fields';
import { Refusal, type Routes, readBody } from '../calls';
import type { Account, Accounts, SignIn, Vault } from './accounts';
import type { PasswordChecks } from './passwordChecks';
import { authKey, DEFAULT_KDF, kdfSalt, newPassword } from './signIn';

const VAULT_WRITE = { expected_version: wholeNumber(0, Number.MAX_SAFE_INTEGER), blob: textLike(/^.{1,32768}$/s) };
const vaultWrite = (value: unknown) => readFields(VAULT_WRITE, value);

function nextVault({ vault }: Account, { expected_version, blob }: ReturnType<typeof vaultWrite>): Vault {
  if ((vault?.version ?? 0) !== expected_version)
    throw new Refusal(
      409,
      'VAULT_VERSION_CONFLICT',
      '다른 기기에서 키 보관함을 바꿨습니다.',
      'Another device has changed the key vault.',
    );
  return { version: expected_version + 1, blob, stale: false };
}

const wrongPassword = () =>
  new Refusal(403, 'CURRENT_PASSWORD_INVALID', '현재 비밀번호가 맞지 않습니다.', 'The current password is not right.');

type NewSecret = Record<'new_password' | 'new_auth_key' | 'new_kdf_salt', string | null>;

async function signInOf(
  passwords: PasswordChecks,
  { new_password, new_auth_key, new_kdf_salt }: NewSecret,
): Promise<SignIn> {
  if (new_auth_key && new_kdf_salt)
    return {
      scheme: 'zk1',
      secret: await passwords.newHash(new_auth_key),
      salt: new_kdf_salt,
      kdf: DEFAULT_KDF,
    };
  if (new_password) return { scheme: 'password', secret: await passwords.newHash(new_password) };
  throw new Refusal(422, 'VALIDATION_ERROR', '새 비밀번호를 입력해 주세요.', 'Enter the new password.');
}

/** The keys of the account's backups, sealed on the device with the account's password; and changing that password. */
export const vaultRoutes = (accounts: Accounts, passwords: PasswordChecks): Routes => ({
  'GET vault'(call) {
    const { vault } = accounts.signedIn(call).account;
    if (!vault) throw new Refusal(404, 'VAULT_NOT_FOUND', '키 보관함이 없습니다.', 'There is no key vault.');
    return vault;
  },

  async 'PUT vault'(call) {
    const { account } = accounts.signedIn(call);
    const given = await readBody(call, VAULT_WRITE);
    await accounts.change(account, (current) => ({ ...current, vault: nextVault(current, given) }));
    return { version: given.expected_version + 1 };
  },

  async 'POST auth/password/change'(call) {
    const { account, session } = accounts.signedIn(call);
    const given = await readBody(call, {
      current_password: orNull(text),
      current_auth_key: orNull(text),
      new_password: orNull(newPassword),
      new_auth_key: orNull(authKey),
      new_kdf_salt: orNull(kdfSalt),
      vault: orNull(vaultWrite),
    });
    const proof = account.sign_in.scheme === 'zk1' ? given.current_auth_key : given.current_password;
    const asker = { kind: 'known', device: session.id } as const;
    if (!(await passwords.isRight(asker, account.email, proof ?? '', account.sign_in.secret))) throw wrongPassword();
    const sign_in = await signInOf(passwords, given);
    await accounts.change(account, (current) => {
      // Another change came first, so the proof is that of an earlier password.
      if (current.sign_in !== account.sign_in) throw wrongPassword();
      const vault = given.vault ? nextVault(current, given.vault) : current.vault && { ...current.vault, stale: true };
      return { ...current, sign_in, vault, sessions: current.sessions.filter(({ id }) => id === session.id) };
    });
  },
});
