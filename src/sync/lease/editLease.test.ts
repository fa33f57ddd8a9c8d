/*
 * Drives the lease module against a mocked service: a test sets the reply through
 * `service.answer`, then judges by the requests logged in `service.asked` and by `getState()`. The
 * module keeps its state in variables of its own, so that state is reset before each test, while
 * the listeners it installs stay for the whole run. Time is faked; advancing it by 0 lets pending
 * promises settle without a heartbeat.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { announce } from '../../platform';
import {
  acquire,
  applyLeaseFromSync,
  checkOnStartup,
  createSyncLeaseAdapter,
  getState,
  HEARTBEAT_INTERVAL_MS,
  LEASE_RELEASE_TIMEOUT_MS,
  markDirty,
  release,
  resetEditLeaseState,
  setLeaseParticipation,
  startHeartbeat,
  subscribe,
} from './editLease';

/**
 * Hoisted because `vi.mock` is moved above the imports, and its factory needs this object.
 */
const service = vi.hoisted(() => ({
  signedIn: true,
  asked: [] as { path: string; body: Record<string, unknown> }[],
  // May return a value, throw or return a promise: the async mock below turns each into a settled
  // request.
  answer: (_path: string, _body: Record<string, unknown>, _signal?: AbortSignal): unknown => null,
}));
// Everything else of the module stays real, `VellicordApiError` included, so errors made here are
// of the class that the code under test knows.
vi.mock('../../api', async (load) => ({
  ...(await load<object>()),
  hasVellicordSession: () => service.signedIn,
  async vellicordAuthedJson(path: string, { body, signal }: { body?: string; signal?: AbortSignal } = {}) {
    // "sync/lease/acquire" is logged as "acquire", and the plain "sync/lease" that fetches the
    // record as an empty path.
    const request = { path: path.replace('sync/lease', '').slice(1), body: JSON.parse(body ?? '{}') };
    service.asked.push(request);
    return service.answer(request.path, request.body, signal);
  },
}));

const { VellicordApiError } = await import('../../api');
/**
 * The epochs differ, so that a request shows which record it was built on: 4 is free, 5 is ours, 6
 * belongs to the other device.
 */
const FREE = { held: false, mine: false, epoch: 4, dirty: false, holder_label: null as string | null };
const MINE = { ...FREE, held: true, mine: true, epoch: 5 };
const OTHER = { ...FREE, held: true, epoch: 6, holder_label: '노트북' };

/**
 * The current lease travels in the body of the error, from where `acquire` takes the epoch for its
 * second try.
 */
function refuse(code: string, lease?: object): never {
  const error = new VellicordApiError(code, code, 409);
  error.body = { code, lease };
  throw error;
}
/** What the window waits for when the user closes it. */
const lastTasks: { isWaiting(): boolean; finish(): Promise<void> }[] = [];
vi.stubGlobal('__KV_HOST__', { holdCloseFor: (task: (typeof lastTasks)[number]) => lastTasks.push(task) });

const sent = () => service.asked.map(({ path }) => path);

beforeEach(() => {
  vi.useFakeTimers();
  resetEditLeaseState();
  localStorage.clear();
  Object.assign(service, { signedIn: true, asked: [], answer: () => MINE });
  return () => vi.useRealTimers();
});

test('takes the lease with the newest epoch and keeps it alive until another device takes it', async () => {
  // The fetched record says epoch 3, so the first try is refused with a record of epoch 4, and the
  // second try, made with 4, succeeds.
  service.answer = (path, { expected_epoch }) => {
    if (path === '') return { ...FREE, epoch: 3 };
    return path === 'acquire' && expected_epoch !== 4 ? refuse('LEASE_EPOCH_MISMATCH', FREE) : MINE;
  };
  startHeartbeat();
  expect(await acquire()).toBe('mine');
  expect(sent()).toEqual(['', 'acquire', 'acquire']);
  // The window may close before the next beat: the others must know by then.
  markDirty();
  await vi.advanceTimersByTimeAsync(0);
  expect(service.asked.slice(3)).toEqual([{ path: 'heartbeat', body: { epoch: 5, dirty: true } }]);
  await vi.advanceTimersByTimeAsync(HEARTBEAT_INTERVAL_MS * 2);
  // One heartbeat came from `markDirty` and two from the timer.
  expect(service.asked.slice(3)).toEqual(Array(3).fill({ path: 'heartbeat', body: { epoch: 5, dirty: true } }));

  const noise = vi.spyOn(console, 'warn').mockReturnValue();
  const heard = vi.fn();
  // This listener is added first and throws at each change; `heard` must be called all the same.
  const stop = subscribe(() => {
    throw new Error('a broken listener');
  });
  onTestFinished(stop);
  onTestFinished(subscribe(heard));
  service.answer = () => refuse('LEASE_LOST', OTHER);
  await vi.advanceTimersByTimeAsync(HEARTBEAT_INTERVAL_MS * 3);
  expect(getState()).toMatchObject({ status: 'other', lostNotice: { holder_label: '노트북' } });
  // Three beats from before and one that was refused: the loss stops the timer, so the other two
  // intervals stay silent.
  expect(sent().filter((path) => path === 'heartbeat')).toHaveLength(4);
  expect(heard).toHaveBeenCalledOnce();
  noise.mockRestore();
});

test.each([
  ['held by another device', () => refuse('LEASE_HELD', OTHER), 'other'],
  ['a broken answer', () => 'hello', 'offline'],
  ['no network', () => Promise.reject(new VellicordApiError('', 'NETWORK_UNAVAILABLE')), 'offline'],
  ['a refused session', () => Promise.reject(new VellicordApiError('', 'X', 401)), 'signed-out'],
])('%s', async (_, answer, status) => {
  // With a lease already known, `acquire` skips the fetch, and the prepared answer meets the
  // acquire request itself.
  applyLeaseFromSync(FREE);
  service.answer = answer;
  expect(await acquire()).toBe(status);
});

test('changes that another device never published are passed over only when the user says so', async () => {
  // Free, but dirty and with a holder's name: this counts as abandoned, so a normal `acquire`
  // returns without asking the service.
  applyLeaseFromSync({ ...FREE, dirty: true, holder_label: '서재' });
  expect(await acquire()).toBe('free');
  expect(sent()).toEqual([]);
  // Nothing of this device is about to be sent, so it must not say so.
  expect(createSyncLeaseAdapter().status()).toBe('other');
  expect(await acquire('takeover')).toBe('mine');
});

test('callers of one turn share a check, and all later ones the next', async () => {
  await Promise.all([checkOnStartup(), checkOnStartup()]);
  expect(sent()).toHaveLength(1);
  const first = checkOnStartup();
  // After this microtask the running check no longer takes new callers. The three below share one
  // queued check, which makes 1 + 1 + 1 requests in all.
  await Promise.resolve();
  await Promise.all([first, checkOnStartup(), checkOnStartup(), checkOnStartup()]);
  expect(sent()).toHaveLength(3);
});

test('gives the lease back, at the latest after three seconds', async () => {
  await acquire();
  // Never answers by itself; the request ends only when its signal aborts.
  service.answer = (_path, _body, signal) =>
    new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)));
  // The fake timers don't move the clock of the real `AbortSignal.timeout`, so it is rebuilt on
  // `setTimeout`.
  const end = vi.spyOn(AbortSignal, 'timeout').mockImplementation((ms) => {
    const timer = new AbortController();
    setTimeout(() => timer.abort(), ms);
    return timer.signal;
  });
  const released = release();
  await vi.advanceTimersByTimeAsync(LEASE_RELEASE_TIMEOUT_MS);
  await released;
  expect(getState()).toMatchObject({ status: 'free', lease: { held: false } });
  expect(service.asked.at(-1)).toEqual({ path: 'release', body: { epoch: 5 } });
  // The lease is already free here, so a second call must not send another request.
  await release();
  expect(sent().filter((path) => path === 'release')).toHaveLength(1);
  end.mockRestore();
});

test('a device that takes no part holds nothing and asks nothing, also when it leaves in the middle', async () => {
  service.answer = async (path) => {
    // Leaves while the request is under way. At that moment no lease is recorded here that could
    // be released, so `acquire` itself must give back epoch 5 once it has won it.
    if (path === 'acquire') await setLeaseParticipation(false);
    return MINE;
  };
  expect(await acquire('normal', { respectParticipation: true })).toBe('not-participating');
  expect(service.asked.at(-1)).toEqual({ path: 'release', body: { epoch: 5 } });
  const before = sent().length;
  applyLeaseFromSync(OTHER);
  expect(await checkOnStartup()).toBe('not-participating');
  expect(sent()).toHaveLength(before);
  // Taking part again changes no status by itself; the next check does.
  await setLeaseParticipation(true);
  expect(getState().status).toBe('not-participating');
  expect(await checkOnStartup()).toBe('mine');
});

test('signing out ends the lease here, and a hidden window stays silent until it is seen again', async () => {
  startHeartbeat();
  await acquire();
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.advanceTimersByTimeAsync(HEARTBEAT_INTERVAL_MS * 5);
  expect(sent()).not.toContain('heartbeat');
  hidden.mockReturnValue(false);
  document.dispatchEvent(new Event('visibilitychange'));
  // No time has passed since the window was shown, so this beat was sent at once and not by the
  // timer.
  expect(sent()).toContain('heartbeat');
  hidden.mockRestore();

  service.signedIn = false;
  announce('vellicord-session-changed');
  // The session listener is asynchronous and needs a turn to finish its check.
  await vi.advanceTimersByTimeAsync(0);
  expect(getState()).toMatchObject({ status: 'signed-out', lease: undefined });
});

test('a closing window gives the lease back first, and keeps it where others lack its changes', async () => {
  await checkOnStartup();
  // The module registers its close task once, whichever test comes first, so `lastTasks` must not
  // be emptied between tests.
  const [task] = lastTasks;
  expect(task?.isWaiting()).toBe(true);
  markDirty();
  // With changes still waiting, closing sends a dirty heartbeat and keeps the lease, so that the
  // other devices are warned.
  await task?.finish();
  expect(service.asked.at(-1)).toEqual({ path: 'heartbeat', body: { epoch: 5, dirty: true } });
  // The last record already says that nothing is dirty, so this call sends nothing, and the next
  // request is the release.
  markDirty(false);
  await task?.finish();
  expect(sent().at(-1)).toBe('release');
  expect(task?.isWaiting()).toBe(false);
});
