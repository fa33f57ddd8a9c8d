import { beforeEach, expect, test, vi } from 'vitest';
import { fakePhoneShell, refuseStorageWrites } from '../testing';
import { createSecretHash, verifySecret } from './secretHash';

const KEY = 'halvenmoor.sermon.security.lock';
let lock: typeof import('./appLock');

/** A new start of the app: only what was stored is left. */
async function startApp() {
  vi.resetModules();
  lock = await import('./appLock');
}
beforeEach(startApp);

const password = { passwordHash: 'hash', passwordSalt: 'salt' };

test('keeps the lock over a restart, and never one that nothing can open', async () => {
  await lock.updateAppLockConfig({ enabled: true, ...password });
  lock.markAppUnlocked();
  await startApp();
  const config = await lock.loadAppLockConfig();
  expect(config).toMatchObject({ enabled: true, ...password });
  expect(lock.isAppLocked(config)).toBe(false);
  sessionStorage.clear();
  await startApp();
  expect(lock.isAppLocked(config)).toBe(true);

  const withoutSalt = await lock.updateAppLockConfig({ passwordSalt: '' });
  expect(withoutSalt.enabled).toBe(false);
});

test('keeps both of two changes made at once', async () => {
  await Promise.all([lock.updateAppLockConfig(password), lock.updateAppLockConfig({ faceEnabled: true })]);
  await startApp();
  expect(await lock.loadAppLockConfig()).toMatchObject({ ...password, faceEnabled: true });
});

test('a lock that could not be read is neither forgotten nor overwritten', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const stored = new Map([[KEY, JSON.stringify({ enabled: true, ...password })]]);
  let broken = true;
  const Preferences = {
    get: async ({ key }: { key: string }) => {
      if (broken) throw new Error('not ready');
      return { value: stored.get(key) ?? null };
    },
    set: async ({ key, value }: { key: string; value: string }) => stored.set(key, value),
  };
  fakePhoneShell({ plugins: { Preferences } });
  expect((await lock.loadAppLockConfig()).enabled).toBe(false);
  await expect(lock.updateAppLockConfig({ faceEnabled: true })).rejects.toThrow('not ready');
  broken = false;
  await lock.updateAppLockConfig({ faceEnabled: true });
  expect(JSON.parse(stored.get(KEY) ?? '')).toMatchObject({ enabled: true, ...password, faceEnabled: true });
});

test('says so when the lock was not stored, and stays off', async () => {
  refuseStorageWrites();
  await expect(lock.updateAppLockConfig({ enabled: true, ...password })).rejects.toThrow();
  expect((await lock.loadAppLockConfig()).enabled).toBe(false);
});

test('damaged data never locks the user out', async () => {
  localStorage.setItem(`secure:${KEY}`, '{"enabled":true,');
  expect((await lock.loadAppLockConfig()).enabled).toBe(false);
});

test('stays open until every system picker is closed', async () => {
  const config = await lock.updateAppLockConfig({ enabled: true, ...password });
  lock.markAppUnlocked();
  const [closeFirst, closeSecond] = [lock.suspendAppRelock(), lock.suspendAppRelock()];
  closeFirst();
  closeFirst();
  lock.relockApp();
  expect(lock.isAppLocked(config)).toBe(false);
  closeSecond();
  lock.relockApp();
  expect(lock.isAppLocked(config)).toBe(true);
});

test('lets those who wait go on once the app is unlocked', async () => {
  await lock.waitUntilAppUnlocked();
  await lock.updateAppLockConfig({ enabled: true, ...password });
  const opened = vi.fn();
  const waiting = lock.waitUntilAppUnlocked().then(opened);
  await lock.updateAppLockConfig({ faceEnabled: true });
  expect(opened).not.toHaveBeenCalled();
  lock.markAppUnlocked();
  await waiting;
});

test('knows a secret by its salted hash', async () => {
  const { hash } = await createSecretHash('1234', '00');
  expect(hash).toBe('fe88f554e4b13fa9bbe832269ce88ec10d869a4fe22e77883937b2ba2455e4c2');
  const own = await createSecretHash('1234');
  expect(own.salt).toMatch(/^[0-9a-f]{32}$/);
  expect(await verifySecret('1234', own.hash, own.salt)).toBe(true);
  expect(await verifySecret('1234', own.hash, '00')).toBe(false);
  expect(await verifySecret('', own.hash, own.salt)).toBe(false);
});
