import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { fakeCommandHost } from '../../platform/testing';
import { I18nProvider } from '../../platform/ui';
import { BackupPasswordCheckDialog } from './BackupPasswordCheckDialog';
import { isKeyCheckDue, takeKeyCheckReminder } from './keyCheck';
import { autoBackupKeyFingerprint } from './keyForm';
import type { UnlockedKeys } from './keyWrapStore';

const KEY = 'ab'.repeat(32);
const unlock = vi.hoisted(() => vi.fn<(password: string) => Promise<UnlockedKeys>>());
vi.mock('./keyWrapStore', () => ({ openKeyWrapStore: () => ({ unlock }), resolveKeyWrapPlace: () => 'local' }));

const withKey = () => fakeCommandHost({ load_auto_backup_key: () => KEY.toUpperCase() });

const at = (day: number) => new Date(Date.UTC(2026, 0, 1 + day));
const iso = (day: number | null) => (day === null ? null : at(day).toISOString());

test.each([
  ['nothing known yet', null, null, null, 400, false],
  ['one day early', 0, null, null, 89, false],
  ['90 days after the key came', 0, null, null, 90, true],
  ['counted from the last check', 0, 50, null, 139, false],
  ['reminded 29 days ago', 0, null, 90, 119, false],
  ['reminded 30 days ago', 0, null, 90, 120, true],
])('a check of the backup password is due: %s', (_, setAt, confirmedAt, promptedAt, today, due) => {
  const record = { setAt: iso(setAt), confirmedAt: iso(confirmedAt), promptedAt: iso(promptedAt) };
  expect(isKeyCheckDue(record, at(today))).toBe(due);
});

test('the time counts from the first start that finds a key, and one reminder is enough for a month', async () => {
  expect(await takeKeyCheckReminder(at(0))).toBe(false);
  withKey();
  const reminded: boolean[] = [];
  for (const day of [1, 90, 91, 92, 121]) reminded.push(await takeKeyCheckReminder(at(day)));
  expect(reminded).toEqual([false, false, true, false, true]);
});

async function openCheck() {
  withKey();
  const onConfirmed = vi.fn();
  const onClose = vi.fn();
  render(<BackupPasswordCheckDialog onClose={onClose} onConfirmed={onConfirmed} />, { wrapper: I18nProvider });
  await screen.findByLabelText(/확인 번호|Check number/);
  return { onConfirmed, onClose };
}
function send(label: RegExp, text: string): void {
  const field = screen.getByLabelText(label);
  fireEvent.change(field, { target: { value: text } });
  fireEvent.submit((field as HTMLInputElement).form as HTMLFormElement);
}
const PASSWORD = /^(백업 비밀번호|Backup password)$/;

test.each<[string, UnlockedKeys, RegExp | null]>([
  ['a wrong password', { ok: false, reason: 'wrong-password' }, /비밀번호가 맞지|not right/],
  ['a password for another key', { ok: true, keys: ['cd'.repeat(32)] }, /복구 키와 맞지|does not match/],
  ['a file without keys', { ok: true, keys: [] }, /복구 키와 맞지|does not match/],
  ['the right password', { ok: true, keys: [KEY] }, null],
])('tells %s', async (_, answer, problem) => {
  unlock.mockResolvedValue(answer);
  const { onConfirmed, onClose } = await openCheck();
  send(PASSWORD, '은혜와 진리');
  if (problem) expect((await screen.findByRole('alert')).textContent).toMatch(problem);
  await waitFor(() => expect(onConfirmed).toHaveBeenCalledTimes(problem ? 0 : 1));
  expect(onClose).toHaveBeenCalledTimes(problem ? 0 : 1);
  expect(screen.getByLabelText(PASSWORD)).toHaveProperty('value', '');
});

test('the number on the recovery sheet proves it too, in any case', async () => {
  const { onConfirmed } = await openCheck();
  send(/확인 번호|Check number/, '00000000');
  await screen.findByRole('alert');
  send(/확인 번호|Check number/, (await autoBackupKeyFingerprint(KEY)).toUpperCase());
  expect(onConfirmed).toHaveBeenCalledOnce();
  expect(await takeKeyCheckReminder(at(90))).toBe(false);
});
