// @vitest-environment node
import { randomUUID } from 'node:crypto';
import { readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { PASSWORD, TestCloud } from '../testing';
import { LEASE_MS } from './lease';

vi.mock('./hashCost', () => ({ HASH_COST: 1024 }));

let cloud: TestCloud;
let email: string;
/** Two computers of one account. */
let study: Device;
let laptop: Device;

beforeAll(async () => {
  cloud = await TestCloud.start();
});
afterAll(() => cloud.close());

async function device(label: string) {
  const device = { device_id: randomUUID(), platform: 'web', product_id: 'varrowin' };
  const signIn = async () => (await cloud.signIn(email, { password: PASSWORD, device })).answer.access_token as string;
  const tokens = { current: await signIn() };
  const call = (name: string, body?: object) =>
    cloud.call(`${body ? 'POST' : 'GET'} sync/lease${name && `/${name}`}`, { token: tokens.current, body });
  return {
    call,
    /** A reload ends the session, not the device. */
    async reload() {
      tokens.current = await signIn();
    },
    acquire: (expected_epoch: number, mode = 'normal') =>
      call('acquire', { mode, expected_epoch, label, platform: 'linux' }),
    publish: (epoch: number, base_generation: number, more: object = {}) =>
      call('publish', {
        epoch,
        base_generation,
        new_generation: base_generation + 1,
        space_id: 'a'.repeat(32),
        provider: 'webdav',
        manifest_name: `m-${String(base_generation + 1).padStart(12, '0')}-0123abcd.hvsync`,
        manifest_digest: String(base_generation + 1).repeat(64),
        replace_space: false,
        ...more,
      }),
  };
}
type Device = Awaited<ReturnType<typeof device>>;

beforeEach(async () => {
  email = `${randomUUID()}@example.org`;
  await cloud.register(email);
  [study, laptop] = [await device('서재'), await device('노트북')];
});

test('one device has the lease, another takes it over, and the first learns who did', async () => {
  expect(await study.acquire(0)).toMatchObject({ status: 200, answer: { held: true, mine: true, epoch: 1 } });
  expect(await laptop.acquire(0)).toEqual({ status: 409, answer: 'LEASE_EPOCH_MISMATCH' });
  expect(await laptop.acquire(1)).toEqual({ status: 409, answer: 'LEASE_HELD' });
  await study.reload();
  expect(await study.acquire(1)).toMatchObject({ answer: { mine: true, epoch: 1 } });

  expect(await laptop.acquire(1, 'takeover')).toMatchObject({ answer: { mine: true, epoch: 2 } });
  expect(await study.call('heartbeat', { epoch: 1, dirty: true })).toEqual({ status: 409, answer: 'LEASE_LOST' });
  expect(await study.call('release', { epoch: 1 })).toEqual({ status: 409, answer: 'LEASE_LOST' });
  expect((await study.call('')).answer).toMatchObject({
    held: true,
    mine: false,
    holder_label: '노트북',
    dirty: false,
  });

  await laptop.call('release', { epoch: 2 });
  expect((await study.call('')).answer).toMatchObject({ held: false });
  // A heartbeat that was under way doesn't bring it back.
  expect(await laptop.call('heartbeat', { epoch: 2, dirty: true })).toMatchObject({ status: 409 });
});

test('a silent device loses the lease after three minutes, and gets it back when nobody took it', async () => {
  await study.acquire(0);
  await study.call('heartbeat', { epoch: 1, dirty: true });
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + LEASE_MS + 5000 });
  onTestFinished(() => void vi.useRealTimers());
  const { answer } = await laptop.call('');
  expect(answer).toMatchObject({ held: false, mine: false, dirty: true, holder_label: '서재' });
  expect(await study.call('heartbeat', { epoch: 1, dirty: true })).toMatchObject({
    answer: { held: true, mine: true },
  });
  expect(await laptop.acquire(1)).toMatchObject({ answer: 'LEASE_HELD' });
});

test('a generation is recorded once, by the holder, on top of the last one', async () => {
  expect(await study.publish(0, 0)).toMatchObject({ answer: 'LEASE_LOST' });
  await study.acquire(0);
  const published = await study.publish(1, 0);
  expect(published.answer).toMatchObject({
    published_generation: 1,
    space_id: 'a'.repeat(32),
    published_by_label: '서재',
  });
  expect(await study.publish(1, 0)).toMatchObject({ status: 200, answer: { published_generation: 1 } });
  expect(await study.publish(1, 0, { manifest_digest: 'f'.repeat(64) })).toMatchObject({
    answer: 'GENERATION_MISMATCH',
  });
  expect(await study.publish(1, 1, { new_generation: 3 })).toMatchObject({ status: 422 });
  const other = { space_id: 'b'.repeat(32) };
  expect(await study.publish(1, 1, other)).toMatchObject({ answer: 'SPACE_MISMATCH' });
  expect(await study.publish(1, 1, { ...other, replace_space: true })).toMatchObject({ answer: other });

  await cloud.restart();
  expect((await laptop.call('')).answer).toMatchObject({ published_generation: 2, ...other });
});

test('of many devices that ask at once, one gets the lease', async () => {
  const devices = [study, laptop, await device('셋째')];
  const answers = await Promise.all(devices.map((each) => each.acquire(0)));
  expect(answers.filter(({ status }) => status === 200)).toHaveLength(1);
});

test('a session without a device has no lease, and only a record that is gone starts anew, never a damaged one', async () => {
  const { access_token: token } = (await cloud.signIn(email)).answer;
  expect(await cloud.call('GET sync/lease', { token })).toEqual({ status: 403, answer: 'DEVICE_REQUIRED' });
  await study.acquire(0);
  const { id } = (await cloud.call('GET account/profile', { token })).answer;
  const file = join(cloud.data, 'accounts', id, 'lease.json');
  expect(await readFile(file, 'utf8')).toContain('서재');
  const half = '{"epoch": 1, "publ';
  for (const damage of ['', half]) {
    await writeFile(file, damage);
    expect((await study.call('')).answer).toMatchObject({ epoch: 1, holder_label: '서재' });
  }
  await writeFile(`${file}.copy`, half);
  expect(await study.acquire(0)).toEqual({ status: 503, answer: 'LEASE_UNREADABLE' });
  expect(await readFile(file, 'utf8')).toBe(half);
  for (const path of [file, `${file}.copy`]) await rm(path);
  expect(await study.acquire(0)).toMatchObject({ answer: { epoch: 1, mine: true, published_generation: 0 } });
});
