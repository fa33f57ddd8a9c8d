// @vitest-environment node
import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type KeyStore, Secrets } from '../../nodeKit/secrets';
import { AiServerChoice } from './aiServer';

let data: string;
beforeEach(async () => {
  data = await mkdtemp(join(tmpdir(), 'halvenmoor-ai-'));
});
afterEach(() => rm(data, { recursive: true }));

function choices(keys: KeyStore) {
  const start = () => new AiServerChoice(data, new Secrets(data, keys));
  return { start, first: start() };
}

function keyStore(): KeyStore {
  let kept: Uint8Array | null = null;
  return {
    read: async () => kept,
    async write(key) {
      kept = key;
    },
  };
}

test.each([
  ['http://127.0.0.1:11434', 'http://127.0.0.1:11434/v1/chat/completions'],
  ['https://ai.example/v1/', 'https://ai.example/v1/chat/completions'],
  ['https://ai.example/v1/chat/completions', 'https://ai.example/v1/chat/completions'],
])('takes %s', async (given, url) => {
  const { first } = choices(keyStore());
  await first.change({ url: given, model: 'small', key: null });
  expect(await first.read()).toMatchObject({ url, model: 'small', key: null });
});

test('a key is kept for later starts, sealed, and only for its own server', async () => {
  const { first, start } = choices(keyStore());
  expect(await first.change({ url: 'https://ai.example/v1', model: 'small', key: 'sk-1' })).toBe(true);
  expect(await start().read()).toMatchObject({ key: 'sk-1' });
  for (const file of ['ai.json', 'secrets.json'])
    expect(await readFile(join(data, file), 'utf8')).not.toContain('sk-1');
  await start().change({ url: null, model: 'large', key: null });
  expect(await first.read()).toMatchObject({ model: 'large', key: 'sk-1' });
  await start().change({ url: 'https://other.example/v1', model: null, key: null });
  expect(await first.read()).toMatchObject({ url: 'https://other.example/v1/chat/completions', key: null });
});

test('without a key store the key serves until the program ends', async () => {
  const none = () => Promise.reject(new Error('no key store'));
  const { first, start } = choices({ read: none, write: none });
  expect(await first.change({ url: 'https://ai.example/v1', model: 'small', key: 'sk-1' })).toBe(false);
  expect(await first.read()).toMatchObject({ key: 'sk-1' });
  expect(await start().read()).toMatchObject({ key: null });
  await start().change({ url: 'https://other.example/v1', model: null, key: null });
  expect(await first.read()).toMatchObject({ key: null });
});
