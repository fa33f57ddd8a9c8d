// @vitest-environment node
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type KeyStore, Secrets } from './secrets';

let folder: string;
let kept: Uint8Array | null;
const keys: KeyStore = {
  read: async () => kept,
  async write(key) {
    kept = key;
  },
};
const file = () => join(folder, 'secrets.json');

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'halvenmoor-secrets-'));
  kept = null;
});
afterEach(() => rm(folder, { recursive: true }));

test('secrets survive a restart, sealed, until they are cleared', async () => {
  await new Secrets(folder, keys).save('ai-key', '열쇠 sk-1');
  expect(await readFile(file(), 'utf8')).not.toMatch(/열쇠|sk-1/);
  const restarted = new Secrets(folder, keys);
  expect(await restarted.load('ai-key')).toBe('열쇠 sk-1');
  await restarted.clear('ai-key');
  expect(await restarted.load('ai-key')).toBeNull();
});

test('a value that was moved to another slot does not open', async () => {
  const secrets = new Secrets(folder, keys);
  await secrets.save('backup', 'a');
  await writeFile(file(), (await readFile(file(), 'utf8')).replace('backup', 'sync'));
  expect(await secrets.load('sync')).toBeNull();
});

test('without a key store nothing is kept, and the caller learns it', async () => {
  const none = () => Promise.reject(new Error('no key store'));
  const secrets = new Secrets(folder, { read: none, write: none });
  await expect(secrets.save('ai-key', 'a')).rejects.toThrow('no key store');
  expect(await secrets.load('ai-key')).toBeNull();
});

test('a lost key leaves the old secrets aside and starts anew', async () => {
  const secrets = new Secrets(folder, keys);
  await secrets.save('old', 'a');
  const before = await readFile(file(), 'utf8');
  kept = null;
  expect(await secrets.load('old')).toBeNull();
  await secrets.save('new', 'b');
  expect(await secrets.load('new')).toBe('b');
  expect(await readFile(join(folder, 'secrets.unreadable.json'), 'utf8')).toBe(before);
});
