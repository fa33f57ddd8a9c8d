// @vitest-environment node
import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { TestCloud } from '../../../cloud/testing';
import type { PostLoginInfo } from '../../api';
import { getAccountKeysInUse, loadAutoBackupKey } from '../../backup';
import { markForVault } from '../../places';
import { CodedError } from '../../platform';
import { fakeCommandHost } from '../../platform/testing';
import { Device, MemoryNas } from './control/testing';
import '../../backup/feature';

const account = await vi.hoisted(async () => {
  (await import('./testing')).openPageOnNode();
  return {
    vault: null as { version: number; blob: string } | null,
    afterSignIn: async (_info: PostLoginInfo) => {},
  };
});
vi.mock('../../api', async (load) => ({
  ...(await load<object>()),
  async vellicordAuthedJson(_path: string, { body }: RequestInit = {}) {
    if (body) account.vault = { version: 1, blob: JSON.parse(String(body)).blob };
    if (!account.vault) throw new CodedError('VAULT_NOT_FOUND', '');
    return account.vault;
  },
  registerPostLoginHandler(handler: typeof account.afterSignIn) {
    account.afterSignIn = handler;
  },
}));
vi.mock('../../../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));
// As the app has them, the costs take seconds on a busy machine.
vi.mock('hash-wasm', async (load) => {
  const real = await load<typeof import('hash-wasm')>();
  const argon2id: typeof real.argon2id = (options) => real.argon2id({ ...options, memorySize: 64, iterations: 1 });
  return { ...real, argon2id };
});

let cloud: TestCloud;
beforeAll(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  cloud = await TestCloud.start();
});
afterAll(() => cloud.close());

const KEYS = [...'abcdef'].map((digit) => digit.repeat(64));
const [FIRST = '', SECOND = ''] = KEYS;

/** What the user's password brings to a computer with this key; gives the key that it has then. */
async function signIn(key: string, { replaced = false } = {}): Promise<string> {
  let kept = key;
  localStorage.clear();
  fakeCommandHost({
    auto_backup_key_storage_available: () => true,
    load_auto_backup_key: () => kept,
    save_auto_backup_key({ keyHex }: { keyHex: string }) {
      kept = keyHex;
    },
  });
  if (replaced) markForVault('key');
  const info = { userId: 'u', email: 'a@b.c', scheme: 'password', accountSalt: null, upgraded: false } as const;
  await account.afterSignIn({ ...info, password: 'password' });
  return (await loadAutoBackupKey()) ?? '';
}

let study: Device;
let laptop: Device;
let newComputer: () => Promise<Device>;

beforeEach(async () => {
  account.vault = null;
  const [email, nas] = [`${randomUUID()}@example.org`, new MemoryNas()];
  await cloud.register(email);
  newComputer = async () => {
    const device = await Device.signIn(cloud, email, '', nas);
    device.accountKeys = getAccountKeysInUse;
    return device;
  };
  [study, laptop] = [await newComputer(), await newComputer()];
  study.write(0, () => ['서재에서']);
  await signIn(FIRST);
  await study.use((controller) => controller.enableAsFirstDevice(FIRST));
  await laptop.use((controller) => controller.joinExistingSpace(FIRST));
  await laptop.apply();
});

/** Gives what the computer reads afterwards. */
async function join(device: Device, key: string): Promise<string[]> {
  await device.use((controller) => controller.joinExistingSpace(key, { orKnown: true }));
  await device.apply();
  await device.use((controller) => controller.syncNow());
  expect(device.controller.getStatus()).toMatchObject({ phase: 'idle', error: null });
  return device.sentences;
}

test.each([1, 3, 4, 5])(
  'after %i changes of the key and a new space, the other computer signs in and joins at once',
  async (changes) => {
    for (const key of KEYS.slice(1, changes + 1)) await signIn(key, { replaced: true });
    const newest = KEYS[changes] as string;
    study.write(0, () => ['새 키로']);
    await study.use((controller) => controller.createNewSpace(newest));
    await laptop.use((controller) => controller.syncNow());
    expect(laptop.controller.getStatus().phase).toBe('needs-key');

    expect(await join(laptop, await signIn(FIRST))).toEqual(['새 키로']);
    expect(laptop.key).toBe(newest);
  },
);

test.each([
  ['has it', () => signIn(SECOND, { replaced: true })],
  ['lacks it', () => markForVault('key')],
])(
  'a space with the old key opens for all but the computer that replaced it, though the account %s',
  async (_, replace) => {
    await replace();
    await study.use((controller) => controller.disableSync());
    study.key = SECOND;
    await study.use((controller) =>
      expect(controller.joinExistingSpace(SECOND, { orKnown: true })).rejects.toMatchObject({ code: 'SYNC_WRONG_KEY' }),
    );
    expect([study.key, study.controller.getStatus().phase]).toEqual([SECOND, 'off']);

    await laptop.use((controller) => controller.disableSync());
    await signIn(SECOND, { replaced: true });
    const key = await signIn(FIRST);
    expect(key).toBe(SECOND);
    for (const device of [laptop, await newComputer()]) {
      expect(await join(device, key)).toEqual(['서재에서']);
      expect(device.key).toBe(FIRST);
    }
  },
);
