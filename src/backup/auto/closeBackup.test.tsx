import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { moments } from '../../platform';
import { fakeCommandHost } from '../../platform/testing';
import { I18nProvider } from '../../platform/ui';
import { type DeviceSync, deviceSync } from '../deviceSync';
import { CloseBackupHost } from './CloseBackupHost';
import { runCloseBackupAtExit } from './closeBackup';

/** What happened, in order: calls of the host, saves and backups. */
const done: string[] = [];
const notHeard = () => {};
const runner = {
  armed: false,
  changed: notHeard,
  finish: () => {},
};

vi.mock('./autoBackupRunners', () => ({
  getAutoBackupRunner: () => ({
    closeArmed: () => runner.armed,
    subscribe: (listener: () => void) => {
      runner.changed = listener;
      return () => {};
    },
    flushForClose: () => {
      done.push('backup starts');
      return new Promise<void>((resolve) => {
        runner.finish = () => {
          done.push('backup made');
          resolve();
        };
      });
    },
  }),
  getDriveAutoBackupRunner: () => {
    throw new Error('no Drive here');
  },
}));

const stops: (() => void)[] = [];
beforeEach(() => {
  done.length = 0;
  runner.armed = true;
  runner.changed = notHeard;
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  fakeCommandHost({
    set_close_backup_armed: ({ armed }: { armed: boolean }) => done.push(`armed: ${armed}`),
    finish_close_backup: () => done.push('window closes'),
  });
  stops.push(moments.add({ moment: 'before-exit', name: 'sermon', run: () => done.push('sermon saved') }));
});
afterEach(() => {
  for (const stop of stops.splice(0)) stop();
  vi.restoreAllMocks();
});

async function closeArmedWindow() {
  render(<CloseBackupHost />, { wrapper: I18nProvider });
  await waitFor(() => expect(done.at(-1)).toBe('armed: true'));
  done.length = 0;
  window.dispatchEvent(new Event('halvenmoor:close-requested'));
}
const skip = () => screen.findByRole('button', { name: /백업하지 않고 닫기|Close without backing up/ });

test('the window waits only while changes wait for a backup', async () => {
  runner.armed = false;
  const shown = render(<CloseBackupHost />, { wrapper: I18nProvider });
  await vi.waitUntil(() => runner.changed !== notHeard);
  expect(done).toEqual(['armed: false']);
  runner.armed = true;
  runner.changed();
  runner.changed();
  expect(done).toEqual(['armed: false', 'armed: true']);
  shown.unmount();
  expect(done.at(-1)).toBe('armed: false');
});

test('a closing window saves, backs up, and only then goes; it is told once', async () => {
  await closeArmedWindow();
  await skip();
  await waitFor(() => expect(done).toEqual(['sermon saved', 'backup starts']));
  window.dispatchEvent(new Event('halvenmoor:close-requested'));
  runner.finish();
  await waitFor(() => expect(done.slice(2)).toEqual(['backup made', 'window closes']));
});

test('a place that never answers holds the window for eight seconds', async () => {
  runner.armed = false;
  const sync = { closeArmed: () => true, leave: () => new Promise<void>(() => {}) };
  stops.push(deviceSync.fill(sync as Partial<DeviceSync> as DeviceSync));
  render(<CloseBackupHost />, { wrapper: I18nProvider });
  await waitFor(() => expect(done.at(-1)).toBe('armed: true'));
  vi.useFakeTimers();
  stops.push(vi.useRealTimers);
  window.dispatchEvent(new Event('halvenmoor:close-requested'));
  await vi.advanceTimersByTimeAsync(7900);
  expect(done.at(-1)).toBe('sermon saved');
  await vi.advanceTimersByTimeAsync(200);
  expect(done.at(-1)).toBe('window closes');
});

test('the button skips the backup but never the saves', async () => {
  let finishSave = () => {};
  const save = new Promise<void>((resolve) => {
    finishSave = resolve;
  });
  stops.push(
    moments.add({ moment: 'before-exit', name: 'slow', run: () => save.then(() => done.push('notes saved')) }),
  );
  await closeArmedWindow();
  fireEvent.click(await skip());
  await waitFor(() => expect(done).not.toEqual([]));
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(done).toEqual(['sermon saved']);
  finishSave();
  await waitFor(() => expect(done).toContain('window closes'));
  runner.finish();
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(done.filter((step) => step === 'window closes')).toHaveLength(1);
  expect(done.indexOf('notes saved')).toBeLessThan(done.indexOf('window closes'));
});

test('leaving by the app itself backs up too, and the host need not ask again', async () => {
  const exit = runCloseBackupAtExit();
  await waitFor(() => expect(done).toEqual(['backup starts']));
  runner.finish();
  await exit;
  expect(done).toEqual(['backup starts', 'backup made', 'armed: false']);
});

test('the user can skip the last backup at the exit, too', async () => {
  render(<CloseBackupHost />, { wrapper: I18nProvider });
  await waitFor(() => expect(done.at(-1)).toBe('armed: true'));
  const exit = runCloseBackupAtExit();
  fireEvent.click(await skip());
  await exit;
  expect(done).not.toContain('backup made');
  expect(screen.queryByRole('dialog')).toBeNull();
});
