import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import {
  type AppLockConfig,
  loadAppLockConfig,
  markAppUnlocked,
  relockApp,
  showConfirmDialog,
  updateAppLockConfig,
} from '../../platform';
import { fakePhoneShell } from '../../platform/testing';
import { ConfirmDialogHost, I18nProvider } from '../../platform/ui';
import { isShellLocked, watchAppLock } from './lockState';
import { PatternPad } from './PatternPad';
import { SermonSecurityGate } from './SermonSecurityGate';
import SermonSecurityLockPage from './SermonSecurityLockPage';

const none = { passwordHash: '', passwordSalt: '', patternHash: '', patternSalt: '' };
const password = { passwordHash: 'hash', passwordSalt: 'salt' };

let stop = () => {};
/** A phone that knows faces and fingers, with this lock on it. */
async function startLocked(config: Partial<AppLockConfig>) {
  const SecurityBiometric = {
    status: async () => ({ face: true, fingerprint: true }),
    addListener: async () => ({ remove: async () => {} }),
  };
  fakePhoneShell({ plugins: { SecurityBiometric } });
  await updateAppLockConfig({ ...none, faceEnabled: false, fingerprintEnabled: false, enabled: true, ...config });
  stop();
  stop = await watchAppLock();
}
beforeEach(() => () => stop());

const METHODS = /^(얼굴 인식|지문 인식|비밀번호|패턴 그리기|Face|Fingerprint|Password|Draw your pattern|Pattern)$/;

test.each<[string, Partial<AppLockConfig>, number]>([
  ['a finger, but no face', { fingerprintEnabled: true }, 1],
  ['all that is set up', { ...password, patternHash: 'a', patternSalt: 'b', faceEnabled: true }, 3],
])('the lock offers %s', async (_, config, count) => {
  await startLocked(config);
  relockApp();
  render(<SermonSecurityGate />, { wrapper: I18nProvider });
  expect(await screen.findAllByRole('button', { name: METHODS })).toHaveLength(count);
});

test.each<[string, Partial<AppLockConfig>]>([
  ['face and finger are left off', password],
  ['the pattern has lost its salt', { ...password, patternHash: 'hash' }],
])('the lock asks for the password at once where %s', async (_, config) => {
  await startLocked(config);
  relockApp();
  render(<SermonSecurityGate />, { wrapper: I18nProvider });
  await screen.findByLabelText(/비밀번호를 입력하세요|password/i);
  expect(screen.queryAllByRole('button', { name: METHODS })).toEqual([]);
});

test('locking at once changes nothing in how the lock opens', async () => {
  await startLocked(password);
  const before = await loadAppLockConfig();
  render(<SermonSecurityLockPage />, { wrapper: I18nProvider });
  fireEvent.click(await screen.findByRole('button', { name: /^(지금 잠그기|Lock now)$/ }));
  await waitFor(() => expect(isShellLocked()).toBe(true));
  expect(await loadAppLockConfig()).toEqual(before);
});

test('a password that was first mistyped is taken without a complaint', async () => {
  await startLocked({ faceEnabled: true });
  render(<SermonSecurityLockPage />, { wrapper: I18nProvider });
  fireEvent.click((await screen.findAllByRole('button', { name: /^(설정|Set)$/ }))[0] as HTMLElement);
  const enter = (first: string, second: string) => {
    const [password, again] = document.querySelectorAll('input[type="password"]');
    fireEvent.change(password as HTMLElement, { target: { value: first } });
    fireEvent.change(again as HTMLElement, { target: { value: second } });
    fireEvent.submit((again as HTMLInputElement).form as HTMLFormElement);
  };
  enter('grace', 'grcae');
  await screen.findByRole('alert');
  enter('grace', 'grace');
  await waitFor(async () => expect((await loadAppLockConfig()).passwordHash).not.toBe(''));
  await waitFor(() => expect(screen.queryByRole('alert')).toBeNull());
});

test('once a password has turned the lock on, the step to turn it on says so', async () => {
  const step = async () => (await screen.findByText('잠금 켜기')).closest('li')?.textContent;
  await startLocked({ enabled: false });
  render(<SermonSecurityLockPage />, { wrapper: I18nProvider });
  expect(await step()).not.toContain('켜져 있습니다');
  await updateAppLockConfig({ ...password, enabled: true });
  await waitFor(async () => expect(await step()).toContain('잠금이 켜져 있습니다.'));
});

test('a pattern that is drawn faster than the page has all its dots', () => {
  const onComplete = vi.fn();
  render(<PatternPad label="pattern" onComplete={onComplete} />);
  const pad = screen.getByRole('img');
  pad.getBoundingClientRect = () => new DOMRect(0, 0, 300, 300);
  const dots = [36, 150, 264].map((clientX) => ({ clientX, clientY: 36 }));
  fireEvent.pointerDown(pad, dots[0]);
  // Not by `fireEvent`, which draws the page anew after each.
  for (const place of [...dots, { clientX: 264, clientY: 150 }]) dispatchEvent(new PointerEvent('pointermove', place));
  fireEvent.pointerUp(pad);
  expect(onComplete).toHaveBeenCalledExactlyOnceWith('0-1-2-5');
});

test('a question behind the lock waits until the user can read it', async () => {
  await startLocked(password);
  markAppUnlocked();
  render(<ConfirmDialogHost />, { wrapper: I18nProvider });
  const answered = vi.fn();
  void showConfirmDialog('Replace the sermon?').then(answered);
  await screen.findByText('Replace the sermon?');
  relockApp();
  await waitFor(() => expect(isShellLocked()).toBe(true));
  fireEvent.keyDown(document.body, { key: 'Escape' });
  markAppUnlocked();
  await waitFor(() => expect(isShellLocked()).toBe(false));
  expect(answered).not.toHaveBeenCalled();
  fireEvent.keyDown(document.body, { key: 'Escape' });
  await waitFor(() => expect(answered).toHaveBeenCalledWith(false));
});
