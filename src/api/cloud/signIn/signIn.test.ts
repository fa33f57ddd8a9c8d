import { beforeEach, expect, test, vi } from 'vitest';
import { Answer, startServer } from '../../testing/service';
import {
  clearVellicordSession,
  getCurrentVellicordDeviceId,
  getVellicordSessionRevision,
  hasVellicordSession,
  isVellicordAiEnabled,
} from '../session';
import { deriveVaultKeys, newVaultSalt } from '../vault/vaultKeys';
import { logoutVellicord, verifyVellicordEmailLink } from './account';
import { registerPostLoginHandler } from './postLogin';
import { loginVellicord } from './signIn';

const tokens = { access_token: 'a', refresh_token: 'r', session_id: 's' };
const SALT = newVaultSalt();
const KDF = { m: 19_456, t: 2, p: 1 };
const byKey = { scheme: 'zk1', salt: SALT, kdf: KDF };

const afterLogin = vi.fn();
beforeEach(() => {
  afterLogin.mockReset();
  registerPostLoginHandler(afterLogin);
});

/** A service with these answers to sign-ins, one after another. */
const service = (prelogin: unknown, ...logins: unknown[]) =>
  startServer({
    'POST /v1/auth/prelogin': () => prelogin,
    'POST /v1/auth/login': () => logins.shift(),
    'POST /v1/auth/zk-upgrade': () => new Answer(204),
    'GET /v1/account/profile': () => ({ id: 'me' }),
  });

test('an account with a key signs in without its password, and its vault hears of it', async () => {
  const received = await service(byKey, tokens);
  await loginVellicord(' Paul@Example.org ', '은혜와 평강', 'web');
  const { authKey } = await deriveVaultKeys('은혜와 평강', SALT, KDF);
  expect(received[1]?.body).toMatchObject({
    email: 'paul@example.org',
    auth_key: authKey,
    product_id: 'varrowin',
    device: { device_id: getCurrentVellicordDeviceId(), platform: 'web', product_id: 'varrowin' },
  });
  expect(JSON.stringify(received)).not.toContain('은혜');
  expect(isVellicordAiEnabled()).toBe(true);
  expect(afterLogin).toHaveBeenCalledWith({
    userId: 'me',
    email: 'paul@example.org',
    scheme: 'zk1',
    accountSalt: SALT,
    password: '은혜와 평강',
    upgraded: false,
  });
});

test.each([
  ['too little memory', { kdf: { ...KDF, m: 19_455 } }],
  ['too many passes', { kdf: { ...KDF, t: 11 } }],
  ['two lanes', { kdf: { ...KDF, p: 2 } }],
  ['a short salt', { salt: SALT.slice(1) }],
])('a key with %s is not used', async (_, flaw) => {
  const received = await service({ ...byKey, ...flaw }, tokens);
  await loginVellicord('paul@example.org', 'secret');
  expect(received[1]?.body).toEqual({ email: 'paul@example.org', password: 'secret', product_id: 'varrowin' });
  expect(getCurrentVellicordDeviceId()).toBeNull();
});

test('an account moves from its password to a key when the service asks for it', async () => {
  const received = await service({ scheme: 'password', upgrade: true }, tokens);
  await loginVellicord('paul@example.org', 'secret');
  const { salt, auth_key } = received[2]?.body ?? {};
  expect(auth_key).toBe((await deriveVaultKeys('secret', String(salt))).authKey);
  expect(afterLogin).toHaveBeenCalledWith(
    expect.objectContaining({ scheme: 'zk1', accountSalt: salt, upgraded: true }),
  );
});

test.each([
  ['no answer', new Answer(404)],
  ['an empty answer', new Answer(204)],
  ['a key that can not be used', { ...byKey, kdf: { ...KDF, m: 1 } }],
])('with %s on how to sign in, only accounts that use their password send it', async (_, answer) => {
  await service(byKey, tokens);
  await loginVellicord('paul@example.org', 'secret');

  const received = await service(answer, tokens);
  await expect(loginVellicord('Paul@example.org', 'secret')).rejects.toMatchObject({ retryable: true });
  expect(received.map(({ route }) => route)).toEqual(['POST /v1/auth/prelogin']);
  await loginVellicord('timothy@example.org', 'secret');
  expect(hasVellicordSession()).toBe(true);
});

test('a service that suddenly asks for the password gets it only when the user made the account anew', async () => {
  await service(byKey, tokens);
  await loginVellicord('paul@example.org', 'secret');
  const ask = vi.fn().mockReturnValueOnce(false).mockReturnValueOnce(true);
  vi.stubGlobal('confirm', ask);
  const received = await service({ scheme: 'password', upgrade: false }, tokens);
  await expect(loginVellicord('paul@example.org', 'secret')).rejects.toMatchObject({ code: 'PRELOGIN_UNAVAILABLE' });
  expect(JSON.stringify(received)).not.toContain('secret');
  await loginVellicord('paul@example.org', 'secret');
  vi.unstubAllGlobals();
  expect(ask).toHaveBeenCalledTimes(2);
  expect(hasVellicordSession()).toBe(true);
});

const revoked = new Answer(403, { code: 'DEVICE_REVOKED' });

test('a device that was removed comes back as a new one, once', async () => {
  const received = await service(null, revoked, tokens);
  await loginVellicord('paul@example.org', 'secret', 'web');
  const ids = received.slice(1, 3).map(({ body }) => Object(body.device).device_id);
  expect(ids[0]).not.toBe(ids[1]);
  expect(getCurrentVellicordDeviceId()).toBe(ids[1]);

  await service(null, revoked, revoked, tokens);
  await expect(loginVellicord('paul@example.org', 'secret', 'web')).rejects.toMatchObject({ code: 'DEVICE_REVOKED' });
});

test.each([
  ["a hotel's page", new Answer(200, '<html>Welcome</html>'), 'UNEXPECTED_ANSWER'],
  ['no tokens', { access_token: 'a' }, 'UNEXPECTED_ANSWER'],
  ['a question for a second factor', { mfa_required: true }, 'ADMIN_MFA_REQUIRED'],
  ['a refusal', new Answer(401, { code: 'INVALID_CREDENTIALS', detail: 'Wrong.' }), 'INVALID_CREDENTIALS'],
])('%s signs nobody in', async (_, answer, code) => {
  await service(null, answer);
  await expect(loginVellicord('paul@example.org', 'secret')).rejects.toMatchObject({ code });
  expect(hasVellicordSession()).toBe(false);
});

test('signing out ends a sign-in that is under way', async () => {
  await startServer({
    'POST /v1/auth/login': () => {
      clearVellicordSession();
      return tokens;
    },
  });
  await expect(loginVellicord('paul@example.org', 'secret')).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
  expect(hasVellicordSession()).toBe(false);
});

test('the user is signed in although the vault could not open, and signed out although nobody heard of it', async () => {
  const warnings = vi.spyOn(console, 'warn').mockReturnValue();
  afterLogin.mockRejectedValue(new Error('locked'));
  await service(null, tokens);
  await loginVellicord('paul@example.org', 'secret');
  expect(warnings).toHaveBeenCalledWith('[vellicord] post-login step skipped', 'POST_LOGIN_FAILED');
  warnings.mockRestore();

  const revision = getVellicordSessionRevision();
  await expect(logoutVellicord()).rejects.toThrow();
  expect([hasVellicordSession(), getVellicordSessionRevision()]).toEqual([false, revision + 1]);
});

test('only links that this service sent confirm an address', async () => {
  const received = await startServer({ 'POST /v1/auth/verify-email': () => null });
  await verifyVellicordEmailLink(` ${location.origin}/account.html?token=t1 `);
  expect(received[0]?.body).toEqual({ token: 't1' });
  for (const link of [
    'token',
    `${location.origin}/verify.html?token=t1`,
    'https://elsewhere.example/account.html?token=t1',
    `${location.origin}/account.html?token=${'t'.repeat(1025)}`,
  ])
    await expect(verifyVellicordEmailLink(link)).rejects.toMatchObject({ code: 'INVALID_VERIFICATION_LINK' });
});
