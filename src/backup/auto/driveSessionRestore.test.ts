import { afterEach, expect, test, vi } from 'vitest';
import {
  type GoogleDriveRestoreOutcome,
  getGoogleDriveDesktopSession,
  setGoogleDriveDesktopSession,
} from '../../places/gdrive';
import { announce } from '../../platform';
import { fakeCommandHost } from '../../platform/testing';
import { restoreDriveSession } from './driveSessionRestore';

const account = vi.hoisted(() => ({ signedIn: true }));
const restore = vi.hoisted(() => vi.fn<() => Promise<GoogleDriveRestoreOutcome>>());
vi.mock('../../api', () => ({
  hasVellicordSession: () => account.signedIn,
  getGoogleDesktopClientId: async () => 'client',
}));
vi.mock('../../places/gdrive', async (load) => ({
  ...(await load<object>()),
  freshGoogleDriveDesktopOutcome: restore,
}));

afterEach(() => {
  vi.useRealTimers();
});

const MINUTE = 60_000;

test('Google Drive is tried again a few times after a failure, anew after each sign-in, and closed at sign-out', async () => {
  vi.useFakeTimers();
  fakeCommandHost({ google_drive_refresh_storage_available: () => true });
  restore.mockRejectedValue(new Error('offline'));
  const stop = restoreDriveSession();
  const triesAfter = async (minutes: number) => {
    await vi.advanceTimersByTimeAsync(minutes * MINUTE);
    return restore.mock.calls.length;
  };
  expect([await triesAfter(0), await triesAfter(1), await triesAfter(5), await triesAfter(60)]).toEqual([1, 2, 3, 5]);
  announce('vellicord-session-changed');
  expect([await triesAfter(0), await triesAfter(1)]).toEqual([6, 7]);

  setGoogleDriveDesktopSession({ accessToken: 'token', expiresAt: 0 });
  account.signedIn = false;
  announce('vellicord-session-changed');
  expect(getGoogleDriveDesktopSession()).toBeNull();
  expect(await triesAfter(60)).toBe(7);
  stop();
});
