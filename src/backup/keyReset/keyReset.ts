// Replaces the recovery key in both key stores as one step: whatever happens, both hold the old key or both the new.
import { markForVault } from '../../places';
import { getAutoBackupRunner, getDriveAutoBackupRunner } from '../auto/autoBackupRunners';
import { backupNow, type ManualBackupResult } from '../byHand/backupNow';
import { deviceSync, isSyncOn } from '../deviceSync';
import { autoBackupKeyFingerprint, isSyncKey } from '../keys/keyForm';
import {
  createDefaultAutoBackupKeyStore,
  createSyncKeyStore,
  type KeyStore,
  keepTakenBackKey,
} from '../keys/keyStores';
import { resolveKeyWrapPlace } from '../keys/keyWrapStore';
import { keyMadeHere, noteKeyReplaced } from '../keys/recoveryPaper';
import {
  endKeyReset,
  type KeyResetJournal,
  readKeyResetJournal,
  removeKeyResetJournal,
  resetSlots,
  writeKeyResetJournal,
} from './journal';

export const KEY_RESET_STEPS = [
  'stash-old',
  'stage-new',
  'sync-off',
  'swap-auto',
  'swap-sync',
  'first-backup',
] as const;
export type KeyResetStep = (typeof KEY_RESET_STEPS)[number];

type AbortReason = 'precheck' | 'stash' | 'stage' | 'sync-off';
export type KeyResetOutcome =
  | { kind: 'aborted'; reason: AbortReason; syncTurnedOff: boolean }
  | { kind: 'rolled-back'; syncTurnedOff: boolean }
  | { kind: 'rollback-failed' }
  | {
      kind: 'done' | 'swapped-backup-failed';
      oldFp: string;
      newFp: string;
      syncWasOn: boolean;
      backup: ManualBackupResult;
    };
export type KeyResetResume = 'none' | 'discard-staging' | 'rollback' | 'swapped' | 'manual' | 'retry-later';

const autoStore = createDefaultAutoBackupKeyStore();
const syncStore = createSyncKeyStore();

let isBusy = false;

async function alone<T>(whenBusy: T, task: () => Promise<T>): Promise<T> {
  if (isBusy) return whenBusy;
  isBusy = true;
  try {
    return await task();
  } finally {
    isBusy = false;
  }
}

async function numberIn(store: KeyStore): Promise<string | null> {
  const key = await store.load().catch(() => null);
  return key && autoBackupKeyFingerprint(key);
}

async function saveChecked(store: KeyStore, key: string | null, number?: string): Promise<void> {
  if (!key || (number && number !== (await autoBackupKeyFingerprint(key)))) throw new Error('The key is gone');
  await store.save(key);
  if ((await store.load()) !== key) throw new Error('The key was not kept');
}

function noteKey(number: string): void {
  markForVault('key');
  getAutoBackupRunner().saveKeyFingerprint(number);
  deviceSync.get()?.invalidateKeyCache();
}

async function restorePreviousKeys(journal: KeyResetJournal): Promise<boolean> {
  const { oldAutoFp, oldSyncFp } = journal;
  try {
    // From now on a start finishes the way back.
    await writeKeyResetJournal({ ...journal, stage: 'rollback-failed' }).catch(() => {});
    const oldKey = await resetSlots.prevAuto.load();
    await saveChecked(autoStore, oldKey, oldAutoFp);
    if (oldSyncFp === null) await syncStore.clear();
    else await saveChecked(syncStore, oldSyncFp === oldAutoFp ? oldKey : await resetSlots.prevSync.load(), oldSyncFp);
    noteKey(oldAutoFp);
    await endKeyReset();
    return true;
  } catch {
    return false;
  }
}

async function noteSwapped(journal: KeyResetJournal): Promise<void> {
  noteKey(journal.newFp);
  noteKeyReplaced(journal.oldAutoFp);
  keyMadeHere.set(true);
  await writeKeyResetJournal({ ...journal, stage: 'swapped' }).catch(() => {});
  await resetSlots.pending.clear().catch(() => {});
}

const isSwapped = (journal = readKeyResetJournal()) => journal !== 'bad' && journal?.stage === 'swapped';

/** From then on there is no way back. */
export async function finishKeyReset(): Promise<void> {
  if (isSwapped()) await endKeyReset();
}

async function firstBackup(): Promise<ManualBackupResult> {
  const backup = await backupNow(resolveKeyWrapPlace());
  if (backup.ok) {
    await endKeyReset();
    void getAutoBackupRunner().reconnect();
  }
  return backup;
}

export const finishSwappedKeyReset = async (): Promise<ManualBackupResult> =>
  isSwapped() ? firstBackup() : { ok: false, code: 'FAILED' };

/** Null when a reset can't start now. */
async function precheck(newKey: string) {
  const isRunning = [getAutoBackupRunner(), getDriveAutoBackupRunner()].some(
    (it) => it.getStatus().phase === 'running',
  );
  if (!isSyncKey(newKey) || isRunning || readKeyResetJournal()) return null;
  for (const store of [resetSlots.pending, autoStore, syncStore]) if (!(await store.isAvailable())) return null;
  const [oldKey, oldSyncKey] = [await autoStore.load(), await syncStore.load()];
  const oldAutoFp = oldKey && oldKey !== newKey && (await autoBackupKeyFingerprint(oldKey));
  if (!oldAutoFp || oldAutoFp !== getAutoBackupRunner().getStatus().keyFingerprint) return null;
  const journal: KeyResetJournal = {
    v: 1,
    stage: 'staging',
    oldAutoFp,
    oldSyncFp: oldSyncKey && (await autoBackupKeyFingerprint(oldSyncKey)),
    newFp: await autoBackupKeyFingerprint(newKey),
    syncWasOn: isSyncOn(),
    startedAt: new Date().toISOString(),
  };
  return { oldKey, oldSyncKey, journal };
}

const REFUSED: KeyResetOutcome = { kind: 'aborted', reason: 'precheck', syncTurnedOff: false };

/** Never fails. */
export const startKeyReset = (newKey: string, report: (step: KeyResetStep) => void = () => {}) =>
  alone<KeyResetOutcome>(REFUSED, async () => {
    const checked = await precheck(newKey).catch(() => null);
    if (!checked) return REFUSED;
    const { oldKey, oldSyncKey, journal } = checked;
    let reason: AbortReason = 'stash';
    let syncTurnedOff = false;
    try {
      report('stash-old');
      await writeKeyResetJournal(journal);
      await saveChecked(resetSlots.prevAuto, oldKey);
      if (oldSyncKey && oldSyncKey !== oldKey) await saveChecked(resetSlots.prevSync, oldSyncKey);
      reason = 'stage';
      report('stage-new');
      await saveChecked(resetSlots.pending, newKey);
      if (journal.syncWasOn) {
        [reason, syncTurnedOff] = ['sync-off', true];
        report('sync-off');
        await deviceSync.get()?.turnOff();
        if (isSyncOn()) throw new Error('Sync is still on');
        reason = 'stage';
      }
      await writeKeyResetJournal({ ...journal, stage: 'swapping' });
    } catch {
      await endKeyReset();
      return { kind: 'aborted', reason, syncTurnedOff };
    }
    try {
      report('swap-auto');
      await saveChecked(autoStore, newKey);
      report('swap-sync');
      await saveChecked(syncStore, newKey);
    } catch {
      return (await restorePreviousKeys(journal))
        ? { kind: 'rolled-back', syncTurnedOff }
        : { kind: 'rollback-failed' };
    }
    await noteSwapped(journal);
    report('first-backup');
    const backup = await firstBackup();
    const { oldAutoFp: oldFp, newFp, syncWasOn } = journal;
    return { kind: backup.ok ? 'done' : 'swapped-backup-failed', oldFp, newFp, syncWasOn, backup };
  });

const resume = () =>
  alone<KeyResetResume>('none', async () => {
    const journal = readKeyResetJournal();
    if (!journal) return 'none';
    const inUse = await numberIn(autoStore);
    if (journal === 'bad') {
      await removeKeyResetJournal();
      if (![null, inUse].includes(await numberIn(resetSlots.prevAuto))) return 'manual';
      await endKeyReset();
      return 'none';
    }
    if (journal.stage === 'staging') return endKeyReset().then(() => 'discard-staging');
    if (!inUse && getAutoBackupRunner().getStatus().keyFingerprint) return 'retry-later';
    if (journal.stage === 'swapped') return inUse === journal.newFp ? 'swapped' : 'manual';
    if (journal.stage === 'swapping' && inUse === journal.newFp && (await numberIn(syncStore)) === journal.newFp)
      return noteSwapped(journal).then(() => 'swapped');
    return (await restorePreviousKeys(journal)) ? 'rollback' : 'manual';
  });

let resuming: Promise<KeyResetResume> | null = null;

/** Finishes or takes back a reset that was cut off. The start of the app and the key's card may both ask at once. */
export function resumeKeyReset(): Promise<KeyResetResume> {
  resuming ??= resume().finally(() => {
    resuming = null;
  });
  return resuming;
}

export const rollBackKeyReset = () =>
  alone<'nothing' | 'rolled-back' | 'rollback-failed'>('nothing', async () => {
    const journal = readKeyResetJournal();
    if (!journal) return 'nothing';
    if (journal === 'bad') return 'rollback-failed';
    try {
      // The first backup may be there, although it failed or was cut off.
      const key = await autoStore.load();
      if (key && (await autoBackupKeyFingerprint(key)) === journal.newFp) await keepTakenBackKey(key);
    } catch {
      return 'rollback-failed';
    }
    return (await restorePreviousKeys(journal)) ? 'rolled-back' : 'rollback-failed';
  });
