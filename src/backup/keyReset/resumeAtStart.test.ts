import { expect, test, vi } from 'vitest';
import { writeHomeChoice } from '../../places';
import { useLastingNotices } from '../../platform';
import { fakeCommandHost } from '../../platform/testing';
import { backupNow } from '../byHand/backupNow';
import { autoBackupKeyFingerprint } from '../keys/keyForm';
import { writeKeyResetJournal } from './journal';
import { finishSwappedKeyReset, rollBackKeyReset } from './keyReset';
import { resumeKeyResetAtStart } from './resumeAtStart';

vi.mock('../places/connectPlace', () => ({ connectPlace: async () => ({}) }));
vi.mock('../places/providers', async (load) => ({
  ...(await load<object>()),
  uploadManualBackup: async () => ({ name: 'first', leftOut: {} }),
}));

const [OLD, NEW] = ['a'.repeat(64), 'b'.repeat(64)];

test.each([
  ['the first backup', finishSwappedKeyReset],
  ['any other backup by hand', () => backupNow('drive')],
  ['the way back to the old key', rollBackKeyReset],
])('the notice that the new key has no backup goes with %s', async (_, end) => {
  const secrets = new Map([
    ['auto_backup_key', NEW],
    ['sync_key', NEW],
    ['prevAuto', OLD],
  ]);
  const commands = ['auto_backup_key', 'sync_key', 'key_reset_slot'].flatMap((name) => [
    [`save_${name}`, ({ slot = name, keyHex = '' }) => void secrets.set(slot, keyHex)],
    [`load_${name}`, ({ slot = name } = {}) => secrets.get(slot)],
    [`clear_${name}`, ({ slot = name } = {}) => secrets.delete(slot)],
  ]);
  const available = ['auto_backup_key', 'sync_key', 'key_reset'].map((name) => [
    `${name}_storage_available`,
    () => true,
  ]);
  fakeCommandHost(Object.fromEntries([...commands, ...available]));
  writeHomeChoice('drive');
  const [oldAutoFp, newFp] = [await autoBackupKeyFingerprint(OLD), await autoBackupKeyFingerprint(NEW)];
  const startedAt = '2026-05-01T09:00:00Z';
  await writeKeyResetJournal({
    v: 1,
    stage: 'swapped',
    oldAutoFp,
    oldSyncFp: null,
    newFp,
    syncWasOn: false,
    startedAt,
  });
  await resumeKeyResetAtStart();
  expect(Object.values(useLastingNotices.getState())).toMatchObject([{ message: expect.stringContaining('첫 백업') }]);
  await end();
  expect(Object.values(useLastingNotices.getState())).toEqual([]);
});
