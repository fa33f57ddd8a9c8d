import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { keyMadeHere, noteOnPaper } from '../../backup';
import { writeHomeChoice } from '../../places';
import { announce, storedValue } from '../../platform';
import { fakeCommandHost } from '../../platform/testing';
import { I18nProvider } from '../../platform/ui';
import { OnePassEntry, OnePassStatusCard } from './OnePassEntry';
import { runnerOf } from './setupActions';

// Nothing is missing but the backups.
const ready = vi.hoisted(() => ({ loggedIn: true, hasKeyStore: true, vault: 'open', canSync: false }) as const);
const connected: { isConnected?: boolean } = vi.hoisted(() => ({ isConnected: true }));
vi.mock('./OnePassWizard', async (load) => {
  const real = await load<typeof import('./OnePassWizard')>();
  return {
    ...real,
    inputOf: (...args: Parameters<typeof real.inputOf>) => ({ ...real.inputOf(...args), ...ready, ...connected }),
  };
});

const service = vi.hoisted(() => ({ answer: async () => ({ isShared: false }) }));
vi.mock('../../api', async (load) => ({ ...(await load<object>()), readServiceInfo: () => service.answer() }));

const LAST = /^(마지막 백업 \d|Last backup \d)/;

test('the card says when the last backup was made, and first what keeps the next one away', async () => {
  fakeCommandHost();
  writeHomeChoice('drive');
  localStorage.setItem('halvenmoor:gdrive:auto-backup:config:v1', '{"enabled":true}');
  localStorage.setItem(
    'halvenmoor:gdrive:auto-backup:state:v1',
    '{"lastError":"AUTO_DRIVE_AUTH","lastSuccessAt":"2026-05-01T09:00:00Z"}',
  );
  const ignore = () => {};
  const actions = { onBackupNow: ignore, onRestore: ignore, onChangeSettings: ignore, onChoosePlace: ignore };
  render(<OnePassStatusCard place="drive" isDeviceEmpty={false} isUpToDate={false} {...actions} />, {
    wrapper: I18nProvider,
  });
  const says = (text: RegExp) => {
    screen.getByText(text);
    expect(screen.queryByText(LAST, { selector: 'strong, b, h3, span' })).toBeNull();
  };
  says(/Google Drive를 다시 연결|Connect Google Drive again/);
  await act(() => runnerOf('drive').reconnect());
  screen.getByText(LAST);

  act(() => runnerOf('drive').noteLocalChange());
  await act(() => runnerOf('drive').runDue());
  says(/로그인 필요|Sign-in needed/);
  act(() => runnerOf('drive').saveConfig({ enabled: false }));
  says(/자동 백업이 꺼져 있습니다|Automatic backups are off/);
});

test('a backup by hand counts as the last one', () => {
  fakeCommandHost();
  const ignore = () => {};
  const actions = { onBackupNow: ignore, onRestore: ignore, onChangeSettings: ignore, onChoosePlace: ignore };
  const card = <OnePassStatusCard place="nas" isDeviceEmpty={false} isUpToDate={false} {...actions} />;
  const { rerender } = render(card, { wrapper: I18nProvider });
  expect(screen.queryByText(LAST)).toBeNull();
  const made = { name: 'halvenmoor-backup-123e4567-e89b-42d3-a456-426614174000.hvbak', at: '2026-05-01T09:00:00Z' };
  localStorage.setItem('halvenmoor:backup-ux:manual-log:v1', JSON.stringify([made]));
  rerender(<OnePassStatusCard place="nas" isDeviceEmpty={false} isUpToDate {...actions} />);
  screen.getByText(LAST);
});

test('the wizard gives way as soon as backups are made, and is back for the recovery sheet of a new key', async () => {
  fakeCommandHost();
  writeHomeChoice('nas');
  const runner = runnerOf('nas');
  keyMadeHere.set(true);
  noteOnPaper('aaaaaaaa');
  runner.saveKeyFingerprint('aaaaaaaa');
  const getStatus = runner.getStatus.bind(runner);
  const state = { ...getStatus().state, lastSuccessName: 'first', lastSuccessAt: '2026-05-01T09:00:00Z' };
  vi.spyOn(runner, 'getStatus').mockImplementation(() => ({ ...getStatus(), state }));
  const ignore = () => {};
  render(<OnePassEntry isDeviceEmpty={false} onBackupNow={ignore} onRestore={ignore} onChangeSettings={ignore} />, {
    wrapper: I18nProvider,
  });
  await screen.findByText(/로그인이 필요합니다|Not signed in/);
  act(() => runner.saveConfig({ enabled: true }));
  await screen.findByText(LAST);
  act(() => runner.saveKeyFingerprint('bbbbbbbb'));
  await screen.findByText(/로그인이 필요합니다|Not signed in/);
});

test('a late answer about an earlier step does not bring that step back', async () => {
  fakeCommandHost();
  writeHomeChoice(null);
  keyMadeHere.remove();
  const runner = runnerOf('nas');
  runner.saveConfig({ enabled: true });
  const status = runner.getStatus();
  const state = { ...status.state, lastSuccessName: 'first', lastSuccessAt: '2026-05-01T09:00:00Z' };
  vi.spyOn(runner, 'getStatus').mockReturnValue({ ...status, state });
  const ignore = () => {};
  render(<OnePassEntry isDeviceEmpty={false} onBackupNow={ignore} onRestore={ignore} onChangeSettings={ignore} />, {
    wrapper: I18nProvider,
  });
  await screen.findByText(/로그인이 필요합니다|Not signed in/);
  let answer = () => {};
  const late = new Promise<{ isShared: boolean }>((resolve) => {
    answer = () => resolve({ isShared: false });
  });
  const answers = [late];
  service.answer = async () => answers.shift() ?? { isShared: false };
  await act(async () => announce('halvenmoor:vault-state-changed'));
  await act(async () => writeHomeChoice('nas'));
  await act(async () => answer());
  await screen.findByText(LAST);
});

test('the wizard is back when the connection of the NAS is changed in the form below', async () => {
  fakeCommandHost({ load_webdav_password: () => 'secret' });
  writeHomeChoice('nas');
  keyMadeHere.remove();
  delete connected.isConnected;
  const connection = storedValue({ key: 'halvenmoor:webdav:connection:v1', read: String, fallback: '' });
  const save = (rememberAuthentication: boolean) =>
    connection.set(JSON.stringify({ serverAddress: 'nas.test', username: 'kim', rememberAuthentication }));
  save(true);
  const ignore = () => {};
  render(<OnePassEntry isDeviceEmpty={false} onBackupNow={ignore} onRestore={ignore} onChangeSettings={ignore} />, {
    wrapper: I18nProvider,
  });
  await screen.findByText(LAST);
  act(() => void save(false));
  await screen.findByText(/로그인이 필요합니다|Not signed in/);
});
