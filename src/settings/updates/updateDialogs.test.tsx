import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { announce } from '../../platform';
import { fakePhoneShell } from '../../platform/testing';
import { I18nProvider } from '../../platform/ui';
import UpdateDialogs from './UpdateDialogs';

type Listener = (event: unknown, payload: unknown) => void;

/** The IPC host, with what it answers by channel. */
function fakeIpcHost(answers: Record<string, unknown>) {
  const listeners = new Map<string, Listener>();
  const invoke = vi.fn(async (channel: string) => answers[channel]);
  window.__KV_HOST_REQUIRE__ = () => ({
    ipcRenderer: {
      invoke,
      on: (channel: string, listener: Listener) => void listeners.set(channel, listener),
      removeListener: (channel: string) => void listeners.delete(channel),
    },
  });
  return { invoke, send: (channel: string, payload: unknown) => listeners.get(channel)?.(null, payload) };
}
afterEach(() => {
  delete window.__KV_HOST_REQUIRE__;
});

const offer = {
  enabled: true,
  phase: 'available',
  currentVersion: '1.0.0',
  availableVersion: '1.1.0',
  releaseNotes: 'x',
};
const show = () => render(<UpdateDialogs />, { wrapper: I18nProvider });
const press = (name: string) => fireEvent.click(screen.getAllByRole('button', { name })[0] as HTMLElement);

test('an offer that was put off stays away until the user asks for it', async () => {
  const host = fakeIpcHost({});
  show();
  await waitFor(() => expect(host.invoke).toHaveBeenCalledWith('app-update:get-status'));
  host.send('app-update-status', offer);
  await screen.findByText('v1.0.0 → v1.1.0');
  press('나중에');
  host.send('app-update-status', { ...offer, progress: 1 });
  expect(screen.queryByRole('dialog')).toBeNull();
  announce('app-update:open-dialog', undefined);
  await screen.findByRole('dialog');

  press('다운로드');
  await waitFor(() => expect(host.invoke).toHaveBeenCalledWith('app-update:download'));
  host.send('app-update-status', { ...offer, phase: 'error', error: 'latest.yml: not found\n at x' });
  await screen.findByText('업그레이드 파일이 없습니다.');
  // Nobody installs what nobody described.
  host.send('app-update-status', { ...offer, phase: 'ready', releaseNotes: ' ' });
  await screen.findByRole('button', { name: '업데이트 설치 허용' });
  press('업데이트 설치 허용');
  await screen.findByText('업그레이드 파일이 없습니다.');
  expect(host.invoke).not.toHaveBeenCalledWith('app-update:install');
});

test('a phone says why it installs nothing that nobody described', async () => {
  const install = vi.fn();
  const download = async () => ({ path: '/halvenmoor.apk' });
  fakePhoneShell({ plugins: { InstallApk: { addListener: async () => ({ remove() {} }), download, install } } });
  show();
  const updateBaseUrl = 'https://updates.example.org/halvenmoor.apk';
  announce('app-update:open-dialog', { ...offer, releaseNotes: '', updateBaseUrl });
  await screen.findByRole('dialog');
  press('다운로드');
  await screen.findByRole('button', { name: '업데이트 설치 허용' });
  press('업데이트 설치 허용');
  await screen.findByText('업그레이드 파일이 없습니다.');
  expect(install).not.toHaveBeenCalled();
});

test("whoever says no to a phone's installer can open it again", async () => {
  const install = vi.fn();
  const download = async () => ({ path: '/halvenmoor.apk' });
  fakePhoneShell({ plugins: { InstallApk: { addListener: async () => ({ remove() {} }), download, install } } });
  show();
  announce('app-update:open-dialog', { ...offer, updateBaseUrl: 'https://updates.example.org/halvenmoor.apk' });
  await screen.findByRole('dialog');
  press('다운로드');
  for (const times of [1, 2]) {
    await screen.findByRole('button', { name: '업데이트 설치 허용' });
    press('업데이트 설치 허용');
    await waitFor(() => expect(install).toHaveBeenCalledTimes(times));
  }
});

test('what an upgrade changed is shown until it is confirmed', async () => {
  const releaseNotes = { summary: '', added: ['목록'], changed: 'broken' };
  const host = fakeIpcHost({
    'app-update:get-upgrade-notice': { previousVersion: '1.0.0', currentVersion: '1.1.0', releaseNotes },
  });
  show();
  await screen.findByText('목록');
  fireEvent.keyDown(document.body, { key: 'Escape' });
  press('확인');
  await waitFor(() => expect(screen.queryByText('목록')).toBeNull());
  expect(host.invoke).toHaveBeenCalledWith('app-update:ack-upgrade-notice');
});
