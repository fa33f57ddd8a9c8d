/*
 * Runs the scheduler on fake time and checks at which second its jobs begin. `watch` starts a
 * scheduler, plays a script of timed actions and returns the runs, or lets a test put its own
 * failing jobs in place of the recording ones. The expected seconds follow from the default
 * timing, so a change to `SYNC_TIMING` changes them too. The last test needs no clock and checks
 * how errors are classed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SyncError, type SyncErrorCode } from '../../../places';
import { classifySyncFailure, createSyncScheduler, SYNC_TIMING, syncBackoffDelay } from './scheduler';

const clock = {
  // Looked up at each call, because the fake timers are installed only after this object is made.
  now: () => Date.now(),
  setTimer: (run: () => void, ms: number) => setTimeout(run, ms),
  clearTimer: (timer: unknown) => clearTimeout(timer as number),
};

beforeEach(() => void vi.useFakeTimers({ now: 0 }));
afterEach(() => void vi.useRealTimers());

/** Runs the script (second, what happens) and tells at which seconds which jobs began. */
async function watch(until: number, script: [number, (scheduler: Scheduler) => void][], more: object = {}) {
  const runs: string[] = [];
  const job = (name: string) => async () => void runs.push(`${name} ${Date.now() / 1000}`);
  const jobs = {
    upload: job('up'),
    download: job('down'),
    onEnd() {},
    canRun: () => true,
    // Polling and scanning are off by default, so that only the script causes jobs.
    canPollDownload: () => false,
    canScan: () => false,
    ...more,
  };
  const scheduler = createSyncScheduler(clock, jobs);
  scheduler.start();
  for (const [second, act] of script) {
    // Seconds in a script count from the start of the test, not from the step before. A second
    // `watch` in one test has to go on with later seconds.
    await vi.advanceTimersByTimeAsync(second * 1000 - Date.now());
    act(scheduler);
  }
  await vi.advanceTimersByTimeAsync(until * 1000 - Date.now());
  return runs;
}
type Scheduler = ReturnType<typeof createSyncScheduler>;
const change = (scheduler: Scheduler) => scheduler.noteLocalChange();
const fail = (code: SyncErrorCode) => async () => {
  throw new SyncError(code);
};

// The last change at 8 plus 5 quiet seconds gives 13, before the limit of 0 + 30.
test('a burst of changes is one upload, and never waits longer than half a minute', async () => {
  expect(
    await watch(
      60,
      [0, 4, 8].map((second) => [second, change]),
    ),
  ).toEqual(['up 13']);
});

test('who changes all the time is still uploaded, with a gap between', async () => {
  const script = Array.from({ length: 16 }, (_, at): [number, typeof change] => [at * 2, change]);
  // The limit of 30 seconds comes before 28 + 5. The change at 30 then waits for the gap until 45,
  // just after the end of the watch.
  expect(await watch(44, script)).toEqual(['up 30']);
});

test('a download goes first, and an upload keeps its distance from the last', async () => {
  const both = (scheduler: Scheduler) => {
    scheduler.requestUpload();
    scheduler.requestDownload();
  };
  const runs = await watch(60, [
    [1, both],
    [6, (scheduler) => scheduler.requestUpload()],
    [8, (scheduler) => scheduler.requestUpload({ skipWaits: true })],
  ]);
  // At equal times the download wins. The request at 6 would wait until 16, but the one at 8 drops
  // the gap, and one run serves both.
  expect(runs).toEqual(['down 1', 'up 1', 'up 8']);
});

test('what fails for now is tried ever later; what needs the user waits for him', async () => {
  expect([0, 1, 2, 3, 4, 5, 99].map((failures) => syncBackoffDelay(failures, SYNC_TIMING) / 1000)).toEqual([
    30, 60, 120, 240, 480, 600, 600,
  ]);
  const ends: unknown[] = [];
  const onEnd = (direction: string, failure: unknown) => ends.push([Date.now() / 1000, direction, failure]);
  await watch(100, [[0, (scheduler) => scheduler.requestUpload()]], {
    upload: fail('SYNC_SERVICE_UNAVAILABLE'),
    onEnd,
  });
  expect(ends.map((end) => (end as number[])[0])).toEqual([0, 30, 90]);

  ends.length = 0;
  const again = (scheduler: Scheduler) => scheduler.requestUpload();
  // The first scheduler still runs, but its next try is due at 210, after this watch. The change
  // at 110 doesn't wake the stopped upload; the request at 150 does.
  await watch(
    200,
    [
      [100, again],
      [110, change],
      [150, again],
    ],
    { upload: fail('SYNC_PROVIDER_AUTH'), onEnd },
  );
  expect(ends.map((end) => (end as number[])[0])).toEqual([100, 150]);
});

test('a full place is asked again every five minutes', async () => {
  const upload = vi.fn(fail('SYNC_PROVIDER_FULL'));
  await watch(299, [[0, change]], { upload, canScan: () => true });
  expect(upload).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(302_000);
  // The first try is at 5, then one follows each scan, at 300 and 600.
  expect(upload).toHaveBeenCalledTimes(3);
});

test('when another version was first, it is fetched at once and the upload stays wanted', async () => {
  const upload = vi.fn(fail('SYNC_GENERATION_MISMATCH'));
  const download = vi.fn(async () => {});
  await watch(16, [[0, (scheduler) => scheduler.requestUpload()]], { upload, download });
  // The first mismatch adds no backoff, so the upload returns at 15, after the usual gap. The
  // second adds 30 seconds, which moves the next try to 45.
  expect([upload.mock.calls.length, download.mock.calls.length]).toEqual([2, 2]);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(upload).toHaveBeenCalledTimes(2);
});

test('nothing runs while nobody is signed in, and nothing is forgotten', async () => {
  let canRun = false;
  const runs = await watch(
    100,
    [
      [0, change],
      [
        50,
        (scheduler) => {
          canRun = true;
          scheduler.requestDownload();
        },
      ],
    ],
    { canRun: () => canRun },
  );
  // The upload has been due since second 5 and the download only since 50, so here the upload goes
  // first.
  expect(runs).toEqual(['up 50', 'down 50']);
});

// A bare TypeError is taken for a mistake in the code and stops; one with a network reason is
// tried again.
test.each([
  [Object.assign(new TypeError(), { reason: 'timeout' }), 'retry'],
  [new TypeError(), 'stop'],
  [Object.assign(new Error(), { code: 'SESSION_CHANGED' }), 'retry'],
  [new SyncError('SYNC_PROVIDER_FULL'), 'stop'],
  [new DOMException('', 'QuotaExceededError'), 'retry'],
])('%o: %s', (error, cls) => expect(classifySyncFailure(error).cls).toBe(cls));
