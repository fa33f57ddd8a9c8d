import { expect, test } from 'vitest';
import { backupPasswordTexts } from '../../i18n';
import { fakeCommandHost } from '../../platform/testing';
import { buildRecoverySheet, openKeyWrapStore } from '..';
import { readConfig, storedRecords } from '../auto/autoState';
import { cleanKeyRing } from './keyForm';
import { addLegacySyncKey, ringWithDeviceSyncKey, unlockKeyRing } from './keyRing';
import { resolveKeyWrapPlace } from './keyWrapStore';
import { recoverySheetFileName } from './recoverySheet';

const [a = '', b = '', c = '', d = '', e = ''] = [...'abcde'].map((digit) => digit.repeat(64));

test('a ring holds four different keys in their order, and takes the sync key only behind them', async () => {
  expect(cleanKeyRing([a.toUpperCase(), a, 7, 'short', b, c, d, e])).toEqual([a, b, c, d]);
  expect(addLegacySyncKey([a], b)).toEqual({ ring: [a, b], added: true, full: false });
  expect(addLegacySyncKey([a, b, c, d], e)).toMatchObject({ added: false, full: true });
  expect(addLegacySyncKey([], b).ring).toEqual([]);
  expect(await ringWithDeviceSyncKey([a], () => Promise.reject(new Error()))).toEqual([a]);
});

test('key files without a sound key are unreadable; a cancellation is thrown', async () => {
  const unreadable = { ok: false, reason: 'unreadable' };
  expect(
    await unlockKeyRing('nas', 'p', { openStore: () => ({ unlock: async () => ({ ok: true, keys: ['x'] }) }) }),
  ).toEqual(unreadable);
  const openStore = () => Promise.reject(new Error('gone'));
  expect(await unlockKeyRing('nas', 'p', { openStore })).toEqual(unreadable);
  await expect(unlockKeyRing('nas', 'p', { openStore, signal: AbortSignal.abort() })).rejects.toThrow();
});

test('the password opens every key, however often it was replaced', async () => {
  const keys = [a, b, c, d, e, 'f'.repeat(64)];
  await openKeyWrapStore('local').write(keys, 'password');
  const unlocked = await openKeyWrapStore('local').unlock('password', { everyFile: true });
  expect(unlocked).toEqual({ ok: true, keys });
});

test('a key file for a Drive that is out of reach is not taken for written', async () => {
  fakeCommandHost();
  // Nobody was asked for a place: the backups that go there make it one.
  storedRecords('gdrive').config.set(readConfig({ enabled: true }));
  expect(await openKeyWrapStore(resolveKeyWrapPlace()).write([a], 'password')).toEqual({
    ok: false,
    reason: 'no-connection',
  });
});

test("the sheet shows texts as texts and the user's own day, and refuses a key that is not whole", () => {
  const { sheetDoc, bothLost } = backupPasswordTexts('en');
  const createdAtIso = new Date(2024, 4, 1, 0, 30).toISOString();
  const sheet = {
    keyHex: ` ${a.toUpperCase()} `,
    checkNo: '0a1b2c3d',
    createdAtIso,
    lang: 'en',
    account: "<o'b>",
    text: { ...sheetDoc, bothLost, placeName: 'NAS' },
  };
  expect(buildRecoverySheet(sheet)).toContain('Account: &lt;o&#39;b&gt; · Made on 2024-05-01');
  expect(recoverySheetFileName(createdAtIso)).toBe('Halvenmoor-recovery-sheet-20240501.html');
  expect(() => buildRecoverySheet({ ...sheet, keyHex: a.slice(1) })).toThrow('SHEET_KEY');
  expect(() => buildRecoverySheet({ ...sheet, checkNo: '0a1b2c3' })).toThrow('SHEET_CHECK');
  expect(() => buildRecoverySheet({ ...sheet, createdAtIso: 'never' })).toThrow('SHEET_DATE');
});
