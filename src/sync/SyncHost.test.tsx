/*
 * Checks when the question about a received version comes back after "later". The engine's status
 * is mocked to one waiting version, so only the edit lease, the keyboard and the fake clock change
 * what is shown.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { I18nProvider } from '../platform/ui';
import EditLeaseBanner from './lease/EditLeaseBanner';
import EditLeaseMark from './lease/EditLeaseMark';
import { applyLeaseFromSync } from './lease/editLease';
import SyncHost from './SyncHost';

vi.mock('./engine', async (load) => ({
  ...(await load<object>()),
  getSyncController: async () => ({ willConflict: async () => false }),
  useSyncStatus: () => ({ phase: 'apply-ready', readyGeneration: 2, readyFromLabel: '노트북', error: null }),
}));
// Ends the host's start-up effect at once, so no real sync runs; the question depends on the
// status alone.
vi.mock('../places', async (load) => ({ ...(await load<object>()), isSyncSupportedPlatform: () => false }));

test('whoever put a version off is asked again after taking over the editing, and not in the middle of a word', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const lease = (mine: boolean, epoch: number) =>
    act(async () => applyLeaseFromSync({ held: true, mine, epoch, dirty: false }));
  const wait = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));
  const isAsked = () => screen.queryByRole('dialog') !== null;
  const putOff = () => fireEvent.click(screen.getByRole('button', { name: '나중에' }));
  await lease(false, 4);
  render(
    <>
      <SyncHost />
      <EditLeaseMark />
      <EditLeaseBanner />
    </>,
    { wrapper: I18nProvider },
  );
  await wait(5);
  // Finding the button also proves that the question was open. The lease isn't ours, so 0 is
  // remembered as put off.
  putOff();
  await wait(60);
  expect(isAsked()).toBe(false);
  expect(screen.getByRole('button', { name: '편집권 가져오기' })).toBeDefined();

  // Now the lease is ours with epoch 5, which differs from 0, so the question is due again.
  await lease(true, 5);
  await wait(4);
  // The key restarts the quiet time: 8 seconds after the takeover only 4 are quiet, and the
  // question comes with the fifth.
  fireEvent.keyDown(window, { key: 'a' });
  await wait(4);
  expect(isAsked()).toBe(false);
  // It doesn't look as if all were sent.
  expect(screen.getByText('편집 중 · 대기')).toBeDefined();
  await wait(1);
  putOff();
  await wait(60);
  expect(isAsked()).toBe(false);
});
