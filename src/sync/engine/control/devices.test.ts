// @vitest-environment node
import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { TestCloud } from '../../../../cloud/testing';
import { backUpService, Device, MemoryNas, SYNC_KEY, type Trouble } from './testing';

// A page's address, which the account client wants to know at once.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://127.0.0.1/')));
// Each seed registers an account and signs three devices in to it, so the full cost of hashing
// would be paid again and again.
vi.mock('../../../../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));

let cloud: TestCloud;
beforeAll(async () => {
  // Hundreds of failures are meant here.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  cloud = await TestCloud.start();
});
afterAll(() => cloud.close());

/** The same numbers for the same seed. */
function randomOf(seed: number) {
  let state = seed * 0x9e3779b1;
  const next = () => {
    // `| 0` brings the state back into 32 bits at each step; seed 1 already starts at 2654435761,
    // above the signed range.
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    // `>>> 0` makes the number unsigned, so that the result is at least 0 and stays below 1.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const below = (limit: number) => Math.floor(next() * limit);
  // With an empty list this gives undefined, whatever the cast says, so callers whose list may be
  // empty have to check.
  return { next, below, pick: <T>(items: readonly T[]) => items[below(items.length)] as T };
}

/** The user goes from one device to the next, and lets each take over and finish. */
async function settle(devices: readonly Device[]): Promise<void> {
  // One round isn't enough: what the last device publishes can reach the first one only in the
  // round after.
  for (let round = 0; round < 3; round++)
    for (const device of devices) {
      await device.acquire('takeover');
      await device.use((controller) => controller.syncNow());
      const { phase, error } = device.controller.getStatus();
      if (phase === 'needs-key') await device.use((controller) => controller.joinExistingSpace(SYNC_KEY));
      // As its advice says, once the service has lost records.
      if (error?.code === 'SYNC_SERVER_BEHIND') await device.use((controller) => controller.createNewSpace(SYNC_KEY));
      await device.apply();
      await device.use((controller) => controller.syncNow());
    }
}

/**
 * To repeat one failing case, say seed 37, set SYNC_SEED to 37 and SYNC_SEEDS to 1. Without
 * either, seeds 1 to 8 run.
 */
const SEEDS = Number(process.env.SYNC_SEEDS ?? 8);
const FIRST_SEED = Number(process.env.SYNC_SEED ?? 1);

test.each(Array.from({ length: SEEDS }, (_, at) => FIRST_SEED + at))(
  'whatever happens to three devices, no sentence is lost (seed %i)',
  async (seed) => {
    const random = randomOf(seed);
    const email = `${randomUUID()}@example.org`;
    await cloud.register(email);
    const nas = new MemoryNas();
    nas.replaces = seed % 2 === 0;
    const devices: Device[] = [];
    for (const label of ['서재', '노트북', '교회']) devices.push(await Device.signIn(cloud, email, label, nas));
    const [first, ...others] = devices as [Device, Device, Device];
    // The space has to exist before the other two can join it, so this comes first.
    await first.use((controller) => controller.enableAsFirstDevice(SYNC_KEY));
    for (const device of others) await device.use((controller) => controller.joinExistingSpace(SYNC_KEY));

    let goBack = await backUpService(cloud);
    const written: string[] = [];
    const deleted = new Set<string>();
    // Sentences written to a set that isn't joined. For these, being found in a copy on some
    // device is enough at the end.
    const wholeOnes = new Set<string>();
    const events = new Map<Device, string[]>();
    const log: string[] = [];
    // A PUT draws twice: 6% are cut, and 2% of the rest get another trouble, which makes nearly
    // 8%. Other methods have only the 2%. The draws come from the same sequence as the steps, so
    // one more request changes everything after it.
    nas.trouble = (method) => {
      if (method === 'PUT' && random.next() < 0.06) return 'cut';
      return random.next() < 0.02 ? random.pick<Trouble>(['lost', 'dead', 423, 500, 507]) : null;
    };
    const killAfter = () => (random.next() < 0.15 ? random.below(60) : Number.POSITIVE_INFINITY);

    const write = (device: Device) => {
      // The running number makes each sentence unique, so a lost one can be told from all others.
      const sentence = `문장 ${written.length}`;
      written.push(sentence);
      const set = random.below(8);
      if (!device.isJoined(set)) wholeOnes.add(sentence);
      device.write(set, (sentences) => [...sentences, sentence]);
    };
    /** Now and then the user types on, or the app is killed. */
    const life = (device: Device) => {
      // Counts the calls to let pass. With 2, the first two calls only put `typeLater` back in
      // place, and the third writes and doesn't put it back.
      let wait = random.below(20);
      const typeLater = () => {
        if (wait-- > 0) device.life.meanwhile = typeLater;
        else write(device);
      };
      return { killAfter: killAfter(), meanwhile: random.next() < 0.2 ? typeLater : null };
    };

    const acts: Record<string, (device: Device) => unknown> = {
      write,
      delete(device) {
        const sentence = random.pick(device.sentences);
        if (!sentence) return;
        // This only excuses the sentence from the search for lost ones. It may come back from
        // another device without failing the test.
        deleted.add(sentence);
        for (let set = 0; set < 8; set++)
          device.write(set, (sentences) => sentences.filter((each) => each !== sentence));
      },
      sync: (device) => device.use((controller) => controller.syncNow(), life(device)),
      upload: (device) => device.use((controller) => controller.uploadNow(), life(device)),
      download: (device) => device.use((controller) => controller.downloadNow(), life(device)),
      apply: (device) => device.apply({ killAfter: killAfter() }),
      takeover: (device) => device.acquire('takeover'),
      release: (device) => device.release(),
      async restore(device) {
        const copy = random.pick(await device.store.listPreserved().then((copies) => [...copies]));
        const conflict = random.pick(await device.store.listConflicts());
        // Both lists may be empty; the id is then undefined and the step does nothing.
        const [kind, id] = random.next() < 0.5 ? ['preserved', copy?.id] : ['conflict', conflict?.id];
        if (id) await device.use((controller) => controller.restoreLocalCopy(kind as 'conflict', id));
      },
      rename(device) {
        device.host = random.pick(['nas.test', 'nas.local', '192.168.0.7']);
      },
      /** To a folder without the space, and back. */
      move(device) {
        device.folder = device.folder === '/' ? '/elsewhere/' : '/';
      },
      /** The others have to join it. */
      async newSpace(device) {
        // The folder goes back to the root first, or a device that has moved would make the new
        // space elsewhere.
        Object.assign(device, { folder: '/', takesLease: true });
        await device.use((controller) => controller.createNewSpace(SYNC_KEY), life(device));
      },
      join: (device) => device.use((controller) => controller.joinExistingSpace(SYNC_KEY), life(device)),
      loseAnswer(device) {
        device.losesAnswer = true;
      },
      async serviceBackup() {
        goBack = await backUpService(cloud);
      },
      // `goBack` is looked up at the call, so this returns to the newest backup and not to the one
      // made at the start.
      serviceRestore: () => goBack(),
      event(device) {
        // The label and the device's own count make the event unique, as each calendar is later
        // compared with the events of its own device alone.
        const event = `${device.label}의 일정 ${events.get(device)?.length ?? 0}`;
        events.set(device, [...(events.get(device) ?? []), event]);
        device.writeEvent(event);
      },
      browser: (device) => device.changeBrowser({ afterKill: random.next() < 0.5 }),
      disk(device) {
        device.failingReplaces = random.below(4);
        device.isFull = random.next() < 0.2;
      },
      clock(device) {
        // Up to ten years either way: a draw of 0.75 sets the clock five years ahead.
        device.clockOffset = (random.next() - 0.5) * 20 * 365 * 86_400_000;
      },
    };
    // Repeated names are weights. A step takes this list in 80% of cases, and otherwise any of the
    // 20 acts alike, so a rare act has a chance of 1% and a write one of 25%.
    const usual = ['write', 'write', 'write', 'sync', 'sync', 'upload', 'download', 'apply', 'apply', 'takeover'];
    for (let step = 0; step < 150; step++) {
      const device = random.pick(devices);
      const name = random.next() < 0.8 ? random.pick(usual) : random.pick(Object.keys(acts));
      // Logged before the act, so that the step that fails is the last one in the log.
      log.push(`${step} ${device.label} ${name}`);
      await acts[name]?.(device);
      await first.openNewest().catch((error) => expect.fail(`${error}\n${log.join('\n')}`));
    }

    // The troubles end before settling, since the devices are expected to finish without an error.
    // Changed hosts and clocks stay as they are.
    nas.trouble = () => null;
    for (const device of devices)
      Object.assign(device, { failingReplaces: 0, isFull: false, losesAnswer: false, folder: '/' });
    // Whoever comes back to a browser finds what only it had.
    for (const device of devices) for (let times = 0; times < 2; times++) await device.changeBrowser();
    await settle(devices);
    // Whatever is joined stands where it was written, on every device. The rest may also be in a copy.
    const reachable = new Set(first.joinedSentences);
    // A joined sentence that is found only in another device's copy isn't added here, so it counts
    // as lost.
    for (const device of devices)
      for (const sentence of await device.reachable()) if (wholeOnes.has(sentence)) reachable.add(sentence);
    const lost = written.filter((sentence) => !deleted.has(sentence) && !reachable.has(sentence));
    expect(lost, log.join('\n')).toEqual([]);
    for (const device of devices)
      log.push(`${device.label} ${JSON.stringify(device.controller.getStatus())} ${JSON.stringify(device.outcome)}`);
    if (process.env.SYNC_LOG) console.log(log.slice(-20).join('\n'));
    for (const device of devices) {
      expect(device.data, device.label).toEqual(first.data);
      expect([...device.calendar].sort(), device.label).toEqual([...(events.get(device) ?? [])].sort());
      expect(device.controller.getStatus(), device.label).toMatchObject({ phase: 'idle', error: null });
    }
  },
  120_000,
);
