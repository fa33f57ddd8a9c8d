import { expect, test } from 'vitest';
import { fakeCommandHost } from '../../platform/testing';
import { getAutoBackupRunner, getDriveAutoBackupRunner } from '../auto/autoBackupRunners';
import { readConfig, readState, storedRecords } from '../auto/autoState';
import { adoptDeviceKey, clearDeviceKey } from './deviceKey';
import { createSpaceKeyStore, dropTakenBackKeys, keepTakenBackKey, loadTakenBackKeys } from './keyStores';

test('a key that is kept again lets the backups to both places go on; clearing it turns both off', async () => {
  fakeCommandHost({
    auto_backup_key_storage_available: () => true,
    save_auto_backup_key: () => null,
    clear_auto_backup_key: () => null,
  });
  for (const place of ['webdav', 'gdrive'] as const) {
    storedRecords(place).config.set(readConfig({ enabled: true }));
    storedRecords(place).state.set(readState({ lastError: 'AUTO_KEY' }));
  }
  const runners = [getAutoBackupRunner(), getDriveAutoBackupRunner()];
  const statuses = () => runners.map((runner) => runner.getStatus());
  expect(statuses().map(({ state }) => state.lastError)).toEqual(['AUTO_KEY', 'AUTO_KEY']);
  await adoptDeviceKey('ab'.repeat(32));
  expect(statuses().map(({ state }) => state.lastError)).toEqual([null, null]);
  await clearDeviceKey();
  expect(statuses().map(({ config }) => config.enabled)).toEqual([false, false]);
});

test('every key that was taken back stays until the account has it', async () => {
  const [first = '', second = ''] = [...'ab'].map((digit) => digit.repeat(64));
  // As releases that kept only one of them left it.
  let kept: string | null = first;
  fakeCommandHost({
    load_key_reset_slot: () => kept,
    save_key_reset_slot({ keyHex }: { keyHex: string }) {
      kept = keyHex;
    },
    clear_key_reset_slot() {
      kept = null;
    },
  });
  await keepTakenBackKey(second);
  expect(await loadTakenBackKeys()).toEqual([second, first]);
  await dropTakenBackKeys([second]);
  expect(await loadTakenBackKeys()).toEqual([first]);
  await dropTakenBackKeys([first]);
  expect(kept).toBeNull();
});

test('the key of a space that the device leaves stays on it, unless its backups have the same', async () => {
  const [first = '', second = '', third = ''] = [...'abc'].map((digit) => digit.repeat(64));
  const slots: Record<string, string> = { sync: first };
  fakeCommandHost({
    load_auto_backup_key: () => first,
    sync_key_storage_available: () => true,
    load_sync_key: () => slots.sync,
    save_sync_key({ keyHex }: { keyHex: string }) {
      slots.sync = keyHex;
    },
    load_key_reset_slot: () => slots.takenBack,
    save_key_reset_slot({ keyHex }: { keyHex: string }) {
      slots.takenBack = keyHex;
    },
  });
  const store = createSpaceKeyStore();
  for (const key of [second, second]) await store.save(key);
  expect(slots).toEqual({ sync: second });
  await store.save(third);
  expect(slots).toEqual({ sync: third, takenBack: second });
});
