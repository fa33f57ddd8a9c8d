// @vitest-environment node
import { randomUUID } from 'node:crypto';
import { rm } from 'node:fs/promises';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { TestCloud } from '../../../../cloud/testing';
import { backUpService, Device, MemoryNas, SYNC_KEY, serviceRecords } from './testing';

// A page's address, which the account client wants to know at once.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://127.0.0.1/')));
vi.mock('../../../../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));

let cloud: TestCloud;
let email: string;
let nas: MemoryNas;
let study: Device;
let laptop: Device;

beforeAll(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  cloud = await TestCloud.start();
});
afterAll(() => cloud.close());

const sync = (device: Device) => device.use((controller) => controller.syncNow());
const status = (device: Device) => device.controller.getStatus();
const add = (device: Device, sentence: string) => device.write(0, (sentences) => [...sentences, sentence]);
async function receive(device: Device) {
  await sync(device);
  await device.apply();
}
/** The other device takes the lease, so that the next one can write. */
async function hand(to: Device) {
  await to.acquire('takeover');
  await sync(to);
}

beforeEach(async () => {
  email = `${randomUUID()}@example.org`;
  await cloud.register(email);
  nas = new MemoryNas();
  study = await Device.signIn(cloud, email, '서재', nas);
  laptop = await Device.signIn(cloud, email, '노트북', nas);
  add(study, '첫 문장');
  await study.use((controller) => controller.enableAsFirstDevice(SYNC_KEY));
  await laptop.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  await laptop.apply();
  await sync(laptop);
});

test('a sentence of one device is on the other, and only what changed was sent', async () => {
  expect([status(study).phase, status(laptop).phase, laptop.sentences]).toEqual(['idle', 'idle', ['첫 문장']]);
  nas.sent.length = 0;
  await sync(study);
  expect(nas.sent).toEqual([]);
  add(study, '둘째 문장');
  expect(status(study).phase).toBe('pending');
  await sync(study);
  // The chunk of one data set, and the manifest.
  expect(nas.sent).toHaveLength(2);
  await receive(laptop);
  expect([laptop.sentences, laptop.outcome]).toEqual([
    ['첫 문장', '둘째 문장'],
    { kind: 'applied', generation: 2, conflictCopy: false },
  ]);

  nas.sent.length = 0;
  await hand(laptop);
  add(laptop, '셋째 문장');
  await sync(laptop);
  expect(nas.sent).toHaveLength(2);
});

test('what was written during an upload still waits afterwards', async () => {
  nas.trouble = (method) => {
    if (method === 'PUT' && study.sentences.length === 2) add(study, '셋째 문장');
    return null;
  };
  add(study, '둘째 문장');
  await study.use((controller) => controller.uploadNow());
  expect(status(study)).toMatchObject({ phase: 'pending', localDirty: true });
  nas.trouble = () => null;
  await sync(study);
  await receive(laptop);
  expect(laptop.data).toEqual(study.data);
});

test('when the answer to a publish is lost, the version is the own one, with nothing to apply', async () => {
  add(study, '둘째 문장');
  study.losesAnswer = true;
  await sync(study);
  expect(status(study)).toMatchObject({ phase: 'pending', error: { code: 'SYNC_SERVICE_UNAVAILABLE' } });
  add(study, '셋째 문장');
  await sync(study);
  expect(status(study)).toMatchObject({ phase: 'idle', baseGeneration: 3, readyGeneration: null });
  expect(await study.store.listConflicts()).toEqual([]);
});

test('the user need not wait for the next try once the place answers again', async () => {
  nas.trouble = (method) => (method === 'PUT' ? 500 : null);
  add(study, '둘째 문장');
  await study.use(async (controller) => {
    await controller.syncNow();
    expect(status(study)).toMatchObject({ phase: 'pending', error: { code: 'SYNC_PROVIDER_UNAVAILABLE' } });
    nas.trouble = () => null;
    await controller.syncNow();
  });
  expect(status(study)).toMatchObject({ phase: 'idle', error: null, baseGeneration: 2 });
});

test('a failed upload is not told any more where the version of another device has come since', async () => {
  nas.trouble = (method) => (method === 'PUT' ? 500 : null);
  add(study, '서재에서');
  await study.use(async (controller) => {
    await controller.syncNow();
    nas.trouble = () => null;
    await hand(laptop);
    add(laptop, '노트북에서');
    await sync(laptop);
    await controller.downloadNow();
  });
  expect(status(study)).toMatchObject({ phase: 'apply-ready', error: null });
});

test('a download that breaks off goes on where it was, and nobody is told to be offline', async () => {
  for (const set of [0, 1, 2, 3, 4]) study.write(set, (sentences) => [...sentences, `문장 ${set}`]);
  await sync(study);
  const read: string[] = [];
  nas.trouble = (method, path) => {
    if (method !== 'GET' || !path.includes('/objects/')) return null;
    if (read.length === 4) return 500;
    read.push(path);
    return null;
  };
  await laptop.use(async (controller) => {
    await controller.downloadNow();
    expect(status(laptop)).toMatchObject({ phase: 'retrying', error: { code: 'SYNC_PROVIDER_UNAVAILABLE' } });
    read.push('it works again');
    await controller.downloadNow();
  });
  expect(status(laptop)).toMatchObject({ phase: 'apply-ready', error: null });
  expect(new Set(read).size).toBe(read.length);
  await laptop.apply();
  expect(laptop.data).toEqual(study.data);
});

test('a new space may take the edit right from a lost device, once the user agrees', async () => {
  await study.acquire('takeover');
  const lose = () => laptop.use((controller) => controller.createNewSpace(SYNC_KEY));
  await lose();
  expect([study.leaseStatus(), laptop.leaseStatus()]).toEqual(['mine', 'other']);
  laptop.takesLease = true;
  await lose();
  expect([laptop.leaseStatus(), status(laptop).phase]).toEqual(['mine', 'idle']);
});

test.each([
  ['offline', 'SYNC_SERVICE_UNAVAILABLE'],
  ['signed-out', 'AUTH_REQUIRED'],
  ['other', 'SYNC_LEASE_LOST'],
])('a new space tells why it has no edit right: %s', async (lease, code) => {
  await study.release();
  study.acquire = async () => lease;
  await study.use((controller) => expect(controller.createNewSpace(SYNC_KEY)).rejects.toMatchObject({ code }));
});

test('a place that can not be asked at the start is asked again once the user has signed in', async () => {
  laptop.lacksPlace = true;
  await laptop.start();
  expect(status(laptop).phase).not.toBe('off');
  laptop.lacksPlace = false;
  add(study, '둘째 문장');
  await sync(study);
  await laptop.use((controller) => controller.downloadNow());
  expect(status(laptop).phase).toBe('apply-ready');
});

test('both write offline, one with its clock ten years ahead: each text stands on both, and no copy is needed', async () => {
  laptop.clockOffset = 10 * 365 * 86_400_000;
  add(study, '서재에서');
  add(laptop, '노트북에서');
  await sync(study);
  const copies = await laptop.store.listConflicts();
  await receive(laptop);
  expect(laptop.sentences).toEqual(['첫 문장', '서재에서', '노트북에서']);
  await hand(laptop);
  await receive(study);
  expect([study.data, await laptop.store.listConflicts()]).toEqual([laptop.data, copies]);
});

test('what was deleted on one device stays deleted, whatever the other one writes meanwhile', async () => {
  for (const sentence of ['둘째 문장', '셋째 문장']) add(study, sentence);
  await sync(study);
  await receive(laptop);
  const remove = (device: Device, sentence: string) =>
    device.write(0, (sentences) => sentences.filter((each) => each !== sentence));
  remove(study, '둘째 문장');
  add(study, '서재에서');
  remove(laptop, '셋째 문장');
  add(laptop, '노트북에서');
  await sync(study);
  await receive(laptop);
  await hand(laptop);
  await receive(study);
  expect([study.sentences, laptop.data]).toEqual([['첫 문장', '서재에서', '노트북에서'], study.data]);
});

test('a kept copy brings back what is missing, and takes nothing from either device', async () => {
  add(study, '지운 문장');
  await sync(study);
  await receive(laptop);
  study.write(0, () => ['첫 문장', '서재에서']);
  await sync(study);
  await receive(laptop);
  const [copy] = await laptop.controller.listLocalCopies();
  await laptop.use((controller) => controller.restoreLocalCopy('preserved', copy?.id ?? ''));
  await hand(laptop);
  await receive(study);
  expect([[...study.sentences].sort(), study.data]).toEqual([['서재에서', '지운 문장', '첫 문장'], laptop.data]);
});

test('a release that did not join yet goes back to an older backup, and what others wrote since stays', async () => {
  add(study, '서재에서');
  await sync(study);
  await receive(laptop);
  await hand(laptop);
  laptop.write(0, () => ['첫 문장']);
  await sync(laptop);
  await sync(study);
  const staging = await study.store.getStaging();
  delete staging?.manifest?.joined_since;
  await study.store.change({ staging });
  await study.apply();
  expect(study.sentences).toEqual(['첫 문장', '서재에서']);
});

test('what an earlier release had sent before it went back to a backup comes to a device that was off meanwhile', async () => {
  add(study, '저녁에');
  await sync(study);
  study.write(0, () => ['첫 문장', '백업에서']);
  await sync(study);
  // From here on its program is today's.
  const meta = await study.store.getMeta();
  delete meta?.baseManifest?.joined_since;
  await study.store.change({ meta });
  add(study, '아침에');
  await sync(study);
  await sync(laptop);
  expect((await laptop.store.getStaging())?.withAll).toEqual(['domain-db/sermons']);
  await receive(laptop);
  await hand(laptop);
  await receive(study);
  expect([[...study.sentences].sort(), study.data]).toEqual([['백업에서', '아침에', '저녁에', '첫 문장'], laptop.data]);
});

test('what another device has lost altogether stays here as a copy, a sentence deleted there does not', async () => {
  add(study, '둘째 문장');
  study.write(1, () => ['다른 목록']);
  await sync(study);
  await receive(laptop);
  study.write(0, ([first = '']) => [first]);
  await sync(study);
  await receive(laptop);
  expect([laptop.data, laptop.outcome]).toEqual([study.data, expect.objectContaining({ conflictCopy: false })]);
  study.write(0, () => []);
  for (let version = 0; version < 5; version++) {
    study.write(1, (sentences) => [...sentences, `판 ${version}`]);
    await sync(study);
    await receive(laptop);
  }
  expect([laptop.data, [...(await laptop.reachable())]]).toEqual([study.data, expect.arrayContaining(['첫 문장'])]);
  expect(await laptop.store.listConflicts()).toHaveLength(1);
});

test('an emptied folder is filled again, and a new device can join', async () => {
  nas.empty();
  add(study, '둘째 문장');
  await sync(study);
  expect(status(study)).toMatchObject({ phase: 'idle', baseGeneration: 2 });
  const church = await Device.signIn(cloud, email, '교회', nas);
  await church.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  await church.apply();
  expect(church.data).toEqual(study.data);
});

test('what somebody deleted on the NAS is sent again by the device that has it, and only that', async () => {
  for (const path of nas.files.keys()) if (path.includes('/objects/')) nas.files.delete(path);
  nas.sent.length = 0;
  await sync(study);
  // Two chunks, since all empty data sets share one, and the manifest.
  expect([nas.sent.length, status(study).baseGeneration]).toEqual([3, 2]);
  const church = await Device.signIn(cloud, email, '교회', nas);
  await church.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  await church.apply();
  expect(church.data).toEqual(study.data);
  await receive(laptop);
  expect(status(laptop)).toMatchObject({ phase: 'idle', baseGeneration: 2 });
});

test('a device that was switched off for a while goes on where it stood', async () => {
  for (const device of [study, laptop]) await device.use((controller) => controller.disableSync());
  add(study, '둘째 문장');
  await study.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  expect(status(study)).toMatchObject({ phase: 'idle', baseGeneration: 2, readyGeneration: null });
  const copies = await laptop.store.listConflicts();
  await laptop.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  await laptop.apply();
  expect([laptop.data, await laptop.store.listConflicts()]).toEqual([study.data, copies]);
});

test('the same folder under another name of the NAS is the same space, and an old copy of it is none', async () => {
  study.host = '192.168.0.7';
  add(study, '둘째 문장');
  await sync(study);
  expect(status(study)).toMatchObject({ phase: 'idle', error: null, baseGeneration: 2 });
  for (const [path, file] of [...nas.files]) if (!path.includes('m-000000000002')) nas.files.set(`/copy${path}`, file);
  laptop.folder = '/copy/';
  await sync(laptop);
  expect(status(laptop)).toMatchObject({ phase: 'error', error: { code: 'SYNC_FOLDER_CHANGED' }, baseGeneration: 1 });
  laptop.folder = '/';
  await receive(laptop);
  expect(laptop.data).toEqual(study.data);
});

test('in another folder nothing is sent until the user makes a space there, and then the others join it', async () => {
  nas.folders.add('/other/');
  study.folder = '/other/';
  add(study, '둘째 문장');
  await sync(study);
  expect(status(study)).toMatchObject({ phase: 'error', error: { code: 'SYNC_FOLDER_CHANGED' }, baseGeneration: 1 });
  await study.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  expect([...nas.files.keys()].filter((path) => path.startsWith('/other/'))).toEqual([]);
  study.folder = '/';
  await sync(study);
  expect(status(study)).toMatchObject({ phase: 'idle', error: null, baseGeneration: 2 });

  study.folder = '/other/';
  await study.use((controller) => controller.createNewSpace(SYNC_KEY));
  expect(status(study)).toMatchObject({ phase: 'idle', error: null });
  await sync(laptop);
  expect(status(laptop).phase).toBe('needs-key');
  // Its own connection still works, but the space is where the account says.
  laptop.movedTo = '/other/';
  await laptop.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  await laptop.apply();
  await sync(laptop);
  expect([status(laptop).phase, laptop.folder, laptop.data]).toEqual(['idle', '/other/', study.data]);
});

async function goToNewSpace() {
  await study.acquire('takeover');
  await study.use((controller) => controller.createNewSpace(SYNC_KEY));
}

test('whoever joins a new space with the same content is asked for nothing', async () => {
  await goToNewSpace();
  await laptop.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  expect(status(laptop)).toMatchObject({ phase: 'idle', baseGeneration: 2, readyGeneration: null, localDirty: false });
  await hand(laptop);
  add(laptop, '둘째 문장');
  await sync(laptop);
  await receive(study);
  expect(study.sentences).toEqual(['첫 문장', '둘째 문장']);
});

test.each<[string, () => Promise<unknown>, string[]]>([
  [
    'the other one has written more',
    async () => {
      add(study, '둘째 문장');
      await sync(study);
    },
    ['둘째 문장'],
  ],
  [
    'that waits here to be applied',
    async () => {
      add(study, '둘째 문장');
      await sync(study);
      await sync(laptop);
    },
    ['둘째 문장'],
  ],
  [
    'both have written',
    async () => {
      add(study, '둘째 문장');
      add(laptop, '노트북에서');
    },
    ['둘째 문장', '노트북에서'],
  ],
  [
    'the other one never had what this one has sent',
    async () => {
      await hand(laptop);
      add(laptop, '노트북에서');
      await sync(laptop);
    },
    ['노트북에서'],
  ],
  [
    'the service has forgotten what this one has sent, and counts on',
    async () => {
      const goBack = await backUpService(cloud);
      await hand(laptop);
      add(laptop, '노트북에서');
      await sync(laptop);
      await goBack();
      await study.acquire('takeover');
      for (const sentence of ['둘째 문장', '셋째 문장']) {
        add(study, sentence);
        await sync(study);
      }
    },
    ['둘째 문장', '셋째 문장', '노트북에서'],
  ],
])('whoever joins a new space brings along what only this device has: %s', async (_, write, written) => {
  await write();
  await goToNewSpace();
  await laptop.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  await laptop.apply();
  await hand(laptop);
  await receive(study);
  expect([status(laptop).phase, study.data]).toEqual(['idle', laptop.data]);
  expect([laptop.sentences, await laptop.store.listConflicts()]).toEqual([['첫 문장', ...written], []]);
});

test.each([1, 3])(
  'when the service goes back to older records, what it then counts anew takes no text away (%i versions)',
  async (versions) => {
    const goBack = await backUpService(cloud);
    add(study, '둘째 문장');
    await sync(study);
    await goBack();
    await hand(laptop);
    for (let version = 0; version < versions; version++) {
      add(laptop, `노트북에서 ${version}`);
      await sync(laptop);
    }
    await receive(study);
    expect(study.sentences).toEqual([...laptop.sentences, '둘째 문장']);
    expect(await study.store.listConflicts()).toEqual([]);
  },
);

test('when the service has lost its record, nothing is touched and a new space leads back', async () => {
  for (const path of await serviceRecords(cloud)) await rm(path);
  add(study, '둘째 문장');
  await study.acquire('takeover');
  await sync(study);
  expect(status(study)).toMatchObject({ phase: 'error', error: { code: 'SYNC_SERVER_BEHIND' } });
  await study.use((controller) => controller.createNewSpace(SYNC_KEY));
  expect(status(study)).toMatchObject({ phase: 'idle', error: null });
  await sync(laptop);
  expect([status(laptop).phase, laptop.sentences]).toEqual(['needs-key', ['첫 문장']]);
  await laptop.use((controller) => controller.joinExistingSpace('00'.repeat(32)));
  expect(status(laptop).phase).toBe('needs-key');
  await laptop.use((controller) => controller.joinExistingSpace(SYNC_KEY));
  await laptop.apply();
  await sync(laptop);
  expect([status(laptop).phase, laptop.data]).toEqual(['idle', study.data]);
});

test('a version that can not be applied says so, and the next one is tried anew', async () => {
  add(study, '둘째 문장');
  await sync(study);
  await sync(laptop);
  laptop.failingReplaces = 1;
  await laptop.apply();
  expect(status(laptop)).toMatchObject({ phase: 'error', error: { code: 'SYNC_APPLY_FAILED' }, readyGeneration: 2 });
  for (let start = 0; start < 3; start++) {
    laptop.failingReplaces = 1;
    await laptop.start();
  }
  expect([laptop.outcome.kind, laptop.sentences, laptop.failingReplaces]).toEqual(['failed', ['첫 문장'], 1]);
  laptop.failingReplaces = 0;
  add(study, '셋째 문장');
  await sync(study);
  await receive(laptop);
  expect(laptop.sentences).toEqual(['첫 문장', '둘째 문장', '셋째 문장']);
});
