// @vitest-environment node
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { type KeyStore, Secrets } from '../../nodeKit/secrets';
import { memoryKeyStore, noKeyStore } from '../../nodeKit/testing';
import { secretCommands } from './secretSlots';

/** Each call is a new start of the host on the same folder. */
async function hostWith(keys: KeyStore) {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-slots-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  return async (name: string, args?: object) => secretCommands(new Secrets(folder, keys))[name]?.(args);
}

test('each slot keeps its own secret over a restart, and only one of its form', async () => {
  const invoke = await hostWith(memoryKeyStore());
  const slots = [
    ['sync_key', 'keyHex', 'a'.repeat(64), {}],
    ['auto_backup_key', 'keyHex', 'b'.repeat(64), {}],
    ['key_reset_slot', 'keyHex', 'c'.repeat(64), { slot: 'pending' }],
    ['key_reset_slot', 'keyHex', 'd'.repeat(64), { slot: 'prevAuto' }],
    ['key_reset_slot', 'keyHex', `${'e'.repeat(64)} ${'f'.repeat(64)}`, { slot: 'takenBack' }],
    ['webdav_password', 'password', '은혜 1', {}],
    ['google_drive_refresh', 'record', 'v1|me|token', {}],
  ] as const;
  expect(await invoke('key_reset_storage_available')).toBe(true);
  for (const [name, field, secret, where] of slots) await invoke(`save_${name}`, { ...where, [field]: secret });
  for (const [name, field, secret, where] of slots) {
    await expect(invoke(`save_${name}`, { ...where, [field]: '' })).rejects.toThrow(field);
    expect(await invoke(`load_${name}`, where)).toBe(secret);
    await invoke(`clear_${name}`, where);
    expect(await invoke(`load_${name}`, where)).toBeNull();
  }
  await expect(invoke('load_key_reset_slot', { slot: 'ai-key' })).rejects.toThrow('slot');
});

test('a key store that reads but cannot write keeps nothing, and says so', async () => {
  const invoke = await hostWith({ ...noKeyStore, read: async () => null });
  expect(await invoke('webdav_secure_storage_available')).toBe(false);
  await expect(invoke('save_webdav_password', { password: 'a' })).rejects.toThrow();
});

test('a key store that said no is not asked again at once', async () => {
  const read = vi.fn(noKeyStore.read);
  const secrets = new Secrets('unused', { ...noKeyStore, read });
  expect([await secrets.isAvailable(), await secrets.isAvailable(), read.mock.calls.length]).toEqual([false, false, 1]);
});
