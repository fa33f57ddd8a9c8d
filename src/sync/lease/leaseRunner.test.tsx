import { render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { announce } from '../../platform';
import { I18nProvider } from '../../platform/ui';
import EditLeaseBanner from './EditLeaseBanner';
import {
  applyLeaseFromSync,
  getState,
  HEARTBEAT_INTERVAL_MS,
  markDirty,
  resetEditLeaseState,
  setReadOnlyAdvised,
} from './editLease';
import { parseEditLease } from './leaseRecord';
import { createPhoneLeaseRunner, leaseHolderLabel, minutesSinceHeartbeat, runEditLease } from './leaseRunner';
import { TakeoverDialog } from './TakeoverDialog';

const service = vi.hoisted(() => ({ asked: [] as string[], answer: (_path: string): unknown => null }));
vi.mock('../../api', async (load) => ({
  ...(await load<object>()),
  hasVellicordSession: () => true,
  async vellicordAuthedJson(path: string) {
    service.asked.push(path);
    return service.answer(path);
  },
}));
vi.mock('../engine', async (load) => ({ ...(await load<object>()), useSyncStatus: () => ({ phase: 'idle' }) }));

const FREE = { held: false, mine: false, epoch: 4, dirty: false };
const MINE = { ...FREE, held: true, mine: true, epoch: 5 };
const OTHER = {
  ...FREE,
  held: true,
  epoch: 6,
  holder_label: ' 노트북 ',
  heartbeat_at: '2026-03-07T10:00:00Z',
  server_time: '2026-03-07T10:00:30Z',
};

beforeEach(() => {
  resetEditLeaseState();
  Object.assign(service, { asked: [], answer: () => MINE });
});

test('a desktop that found the lease taken gets it once it is free and changes wait, also after a time offline', async () => {
  vi.useFakeTimers();
  const told = vi.fn();
  service.answer = () => OTHER;
  const stop = runEditLease(true, told);
  await vi.advanceTimersByTimeAsync(0);
  announce('vellicord-session-changed');
  await vi.advanceTimersByTimeAsync(0);
  expect([getState().status, told.mock.calls.length]).toEqual(['other', 1]);

  service.answer = () => MINE;
  applyLeaseFromSync(FREE);
  await vi.advanceTimersByTimeAsync(0);
  expect(getState().status).toBe('free');
  markDirty();
  announce('halvenmoor-local-data-changed', { kind: 'idb-json', name: 'studies' });
  await vi.advanceTimersByTimeAsync(0);
  expect(getState().status).toBe('mine');

  service.answer = () => Promise.reject(new Error('no network'));
  announce('vellicord-session-changed');
  await vi.advanceTimersByTimeAsync(0);
  expect(getState().status).toBe('offline');
  service.answer = () => MINE;
  await vi.advanceTimersByTimeAsync(HEARTBEAT_INTERVAL_MS);
  expect(getState().status).toBe('mine');
  stop();
  vi.useRealTimers();
});

test("another computer that has this one's name is told apart from it", () => {
  const named = (holder_label: string) => leaseHolderLabel(parseEditLease({ ...OTHER, holder_label }));
  expect([named(' 노트북 '), named(''), named('PC')]).toEqual(['노트북', '다른 기기', '다른 기기 (PC)']);
});

test('a phone asks for the lease at its first change, and about another holder once', async () => {
  const lease = {
    status: 'free' as ReturnType<typeof getState>['status'],
    epoch: 1,
    acquire: vi.fn(async () => lease.status),
    ask: vi.fn(async () => false),
    now: 0,
  };
  const acquired = vi.fn();
  const runner = createPhoneLeaseRunner({
    checkOnStartup: async () => lease.status,
    acquire: lease.acquire,
    status: () => lease.status,
    epoch: () => lease.epoch,
    holderDirty: () => true,
    askTakeover: lease.ask,
    takeover: async () => 'done',
    onAcquired: acquired,
    now: () => lease.now,
  });
  lease.acquire.mockResolvedValueOnce('mine');
  await Promise.all([runner.onLocalEdit(), runner.onLocalEdit()]);
  expect([lease.acquire.mock.calls.length, acquired.mock.calls.length]).toEqual([1, 1]);

  lease.status = 'other';
  await runner.onLocalEdit();
  await runner.onLocalEdit();
  expect(lease.ask.mock.calls).toEqual([[true]]);
  lease.epoch = 2;
  lease.ask.mockResolvedValueOnce(true);
  await runner.onLocalEdit();
  expect(acquired).toHaveBeenCalledTimes(2);

  lease.status = 'offline';
  for (lease.now = 1000; lease.now < 61_000; lease.now += 10_000) await runner.onLocalEdit();
  expect(lease.acquire).toHaveBeenCalledTimes(3);
});

test('says who edits and since when, and goes on as the user chooses', async () => {
  applyLeaseFromSync(OTHER);
  const close = vi.fn();
  render(
    <I18nProvider>
      <TakeoverDialog open onClose={close} />
      <EditLeaseBanner />
    </I18nProvider>,
  );
  expect(screen.getByRole('dialog', { name: '노트북에서 편집 중입니다' }).textContent).toContain('마지막 활동 1분 전');
  const readOnly = screen.getByRole('button', { name: '읽기 전용으로 보기' });
  expect(document.activeElement).toBe(readOnly);
  readOnly.click();
  await screen.findByText('읽기 전용 권장 — 노트북에서 편집 중');
  service.answer = () => MINE;
  screen.getByRole('button', { name: '편집권 가져오기' }).click();
  await waitFor(() => expect(screen.queryByRole('status')).toBeNull());
});

test('does not say that a device edits which went with changes that were not sent', () => {
  applyLeaseFromSync({ ...OTHER, held: false, dirty: true });
  setReadOnlyAdvised(true);
  render(
    <I18nProvider>
      <TakeoverDialog open onClose={() => {}} />
      <EditLeaseBanner />
    </I18nProvider>,
  );
  screen.getByRole('dialog', { name: '노트북에서 마지막으로 편집했습니다' });
  screen.getByText('읽기 전용 권장 — 노트북에서 마지막으로 편집');
});

test('passes over changes that were not sent only when the user agrees', async () => {
  applyLeaseFromSync({ ...OTHER, dirty: true });
  const close = vi.fn();
  render(<TakeoverDialog open onClose={close} />, { wrapper: I18nProvider });
  for (const agrees of [false, true]) {
    const asked = vi.fn(() => agrees);
    vi.stubGlobal('confirm', asked);
    const take = screen.getByRole<HTMLButtonElement>('button', { name: '이 기기로 편집권 가져오기' });
    await waitFor(() => expect(take.disabled).toBe(false));
    take.click();
    await waitFor(() =>
      expect([getState().status, close.mock.calls.length]).toEqual(agrees ? ['mine', 1] : ['other', 0]),
    );
    expect(asked).toHaveBeenCalledWith(expect.stringContaining('아직 반영되지 않았을 수 있습니다'));
  }
});

test.each([
  [{ heartbeat_at: '2026-03-07T10:00:00Z', server_time: '2026-03-07T10:07:59Z' }, 7],
  [{ heartbeat_at: '2026-03-07T10:00:00Z', server_time: '2026-03-07T09:00:00Z' }, 0],
  [{ heartbeat_at: 'yesterday' }, null],
])('minutes of %o', (times, minutes) => {
  const lease = parseEditLease({ held: true, ...times });
  expect(lease && minutesSinceHeartbeat(lease)).toBe(minutes);
});
