import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { writeHomeChoice } from '../../places';
import { fakeCommandHost, fakePhoneShell } from '../../platform/testing';
// Loaded here as well: the checks load it late, and on a busy machine that takes longer than a test may.
import './onePassResetDeps';
import type { OnePassResetDeps } from './onePassResetDeps';
import { OnePassResetCheck, runStartupChecks } from './startupChecks';

const NAS_CONFIG = 'halvenmoor:webdav:auto-backup:config:v1';
const CONNECTION = 'halvenmoor:webdav:connection:v1';
const MARKER = 'halvenmoor:onepass:reset:v1';
const NOTICE = 'halvenmoor:onepass:reset-notice:v1';

/** A device as an earlier release left it. */
function device({ deviceKey = null as string | null, syncKey = 'aaaaaaaa' as string | null } = {}) {
  const state = { deviceKey, syncKey, nasPassword: 'old' };
  const step = vi.fn(async () => {});
  const deps: OnePassResetDeps = {
    timeoutMs: 50,
    storage: localStorage,
    secure: {
      hasNasPassword: async () => null,
      hasDriveRefresh: () => Promise.reject(new Error('no answer')),
      clearNasPassword: async () => {
        state.nasPassword = '';
      },
      clearNasAccount: async () => {},
      clearDriveRefresh: async () => {},
    },
    keys: {
      dataKeyStoreAvailable: async () => true,
      deviceKeyFp: async () => state.deviceKey,
      syncKeyFp: async () => state.syncKey,
      adoptSyncKey: async () => {
        state.deviceKey = state.syncKey;
        return true;
      },
      clearSyncKey: async () => {
        state.syncKey = null;
      },
    },
    sync: { hasJournal: async () => false, clearMetaObjectsStaging: step },
    driveSession: {
      reset: () => {
        throw new Error('none');
      },
    },
    now: () => '2026-03-01T00:00:00.000Z',
    appVersion: '1.0',
  };
  return { state, deps, lateStep: step };
}

const stored = (key: string) => JSON.parse(localStorage.getItem(key) ?? 'null');
beforeEach(() => {
  localStorage.setItem(CONNECTION, '{"serverAddress":"nas.local"}');
  localStorage.setItem(NAS_CONFIG, '{"enabled":true,"keyFingerprint":"bbbbbbbb"}');
});

test('clears how earlier releases backed up, keeps the key, says so, and never comes again', async () => {
  const { state, deps } = device();
  expect(await OnePassResetCheck(deps)).toEqual({ kind: 'done' });
  expect(state).toEqual({ deviceKey: 'aaaaaaaa', syncKey: null, nasPassword: '' });
  expect(Object.keys(localStorage).sort()).toEqual([MARKER, NOTICE, NAS_CONFIG].sort());
  expect(stored(NAS_CONFIG)).toEqual({ keyFingerprint: 'aaaaaaaa' });
  expect(stored(MARKER)).toEqual({ v: 1, doneAt: '2026-03-01T00:00:00.000Z', appVersion: '1.0', syncKeyKept: false });

  localStorage.setItem(CONNECTION, 'new');
  expect(await OnePassResetCheck(deps)).toEqual({ kind: 'skipped' });
  expect(localStorage.getItem(CONNECTION)).toBe('new');
});

test.each([
  ['equal keys: the second one goes', 'aaaaaaaa', null, 'bbbbbbbb', false],
  ['different keys: both stay', 'cccccccc', 'aaaaaaaa', 'bbbbbbbb', true],
])('%s', async (_, deviceKey, syncKey, keyFingerprint, syncKeyKept) => {
  const { state, deps } = device({ deviceKey });
  await OnePassResetCheck(deps);
  expect(state).toMatchObject({ deviceKey, syncKey });
  expect(stored(NAS_CONFIG)).toEqual({ keyFingerprint });
  expect(stored(MARKER)).toMatchObject({ syncKeyKept });
});

test('after a late failure the next start does only the rest, and leaves what was set up since', async () => {
  const { state, deps, lateStep } = device();
  lateStep.mockRejectedValueOnce(new Error('busy'));
  expect(await OnePassResetCheck(deps)).toEqual({ kind: 'failed', step: 'sync-store' });
  expect(localStorage.getItem(MARKER)).toBeNull();

  localStorage.setItem(CONNECTION, 'new');
  localStorage.removeItem(NOTICE);
  Object.assign(state, { nasPassword: 'new', syncKey: 'dddddddd' });
  expect(await OnePassResetCheck(deps)).toEqual({ kind: 'done' });
  expect(localStorage.getItem(CONNECTION)).toBe('new');
  expect(state).toMatchObject({ nasPassword: 'new', syncKey: 'dddddddd' });
  expect(Object.keys(localStorage).sort()).toEqual([MARKER, CONNECTION, NAS_CONFIG].sort());
});

test('a step that never answers ends the check, and a slow chain ends at its deadline', async () => {
  const hanging = device().deps;
  hanging.sync.hasJournal = () => new Promise(() => {});
  expect(await OnePassResetCheck(hanging)).toEqual({ kind: 'failed', step: 'read' });

  const slow = device().deps;
  const later = <T>(value: T) => new Promise<T>((resolve) => setTimeout(resolve, 40, value));
  Object.assign(slow.keys, { deviceKeyFp: () => later(null), syncKeyFp: () => later('aaaaaaaa') });
  Object.assign(slow.secure, { hasNasPassword: () => later(true), hasDriveRefresh: () => later(true) });
  expect(await OnePassResetCheck(slow)).toEqual({ kind: 'failed', step: 'deadline' });
  await later(null);
  expect(localStorage.getItem(CONNECTION)).toContain('nas.local');
  expect(localStorage.getItem(MARKER)).toBeNull();
});

test('an unfinished change of the key comes first', async () => {
  const { deps } = device();
  deps.sync.hasJournal = async () => true;
  expect(await OnePassResetCheck(deps)).toEqual({ kind: 'deferred', step: 'sync-journal' });
  localStorage.setItem('halvenmoor:backup-key-reset:v1', '{}');
  expect(await OnePassResetCheck(deps)).toEqual({ kind: 'deferred', step: 'key-reset' });
});

test('a device that has connected anything keeps it; a new one is marked once', async () => {
  const forget = vi.fn();
  fakeCommandHost({ clear_webdav_password: forget, clear_google_drive_refresh: forget });
  writeHomeChoice('nas');
  const before = { ...localStorage };
  await runStartupChecks();
  expect({ ...localStorage }).toEqual(before);
  expect(forget).not.toHaveBeenCalled();

  localStorage.clear();
  await runStartupChecks();
  expect(Object.keys(localStorage)).toEqual([MARKER]);
  expect(forget).toHaveBeenCalledTimes(2);
});

test('a phone whose key store never answers starts after a short wait', async () => {
  localStorage.setItem(MARKER, '{}');
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  fakePhoneShell({ plugins: { SecureStore: { isAvailable: () => new Promise(() => {}) } } });
  const started = vi.fn();
  void runStartupChecks().then(started);
  await vi.advanceTimersByTimeAsync(2900);
  expect(started).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(started).toHaveBeenCalled();
});
