// How far the replacement of the recovery key has got. The old keys wait in secret slots meanwhile.
import { announce, completeWorkCopy, fieldsOf, onSettingStored, storedValue, withdrawNotice } from '../../platform';
import { parsedJson } from '../archive/content';
import { createResetKeyStore } from '../keys/keyStores';

const STAGES = ['staging', 'swapping', 'swapped', 'rollback-failed'] as const;

export interface KeyResetJournal {
  v: 1;
  stage: (typeof STAGES)[number];
  oldAutoFp: string;
  oldSyncFp: string | null;
  newFp: string;
  syncWasOn: boolean;
  startedAt: string;
}

const stored = storedValue({ key: 'halvenmoor:backup-key-reset:v1', read: String, fallback: '' });

export function readKeyResetJournal(): KeyResetJournal | 'bad' | null {
  if (!stored.get()) return null;
  const given = fieldsOf(parsedJson(stored.get()));
  const isNumber = (value: unknown) => typeof value === 'string' && /^[\da-f]{8}$/.test(value);
  const hasNumbers =
    isNumber(given.oldAutoFp) && isNumber(given.newFp) && (given.oldSyncFp === null || isNumber(given.oldSyncFp));
  const isSound =
    given.v === 1 &&
    STAGES.some((stage) => stage === given.stage) &&
    hasNumbers &&
    typeof given.syncWasOn === 'boolean' &&
    typeof given.startedAt === 'string' &&
    /^.{1,40}$/.test(given.startedAt);
  return isSound ? (given as unknown as KeyResetJournal) : 'bad';
}

/** Fails unless it is stored for good: the browser alone may lose its last seconds of settings. */
export async function writeKeyResetJournal(journal: KeyResetJournal): Promise<void> {
  const text = JSON.stringify(journal);
  if (!stored.set(text) || stored.get() !== text) throw new Error('The journal was not stored');
  await completeWorkCopy();
}

export async function removeKeyResetJournal(): Promise<void> {
  stored.remove();
  await completeWorkCopy().catch(() => {});
}

export const resetSlots = {
  pending: createResetKeyStore('pending'),
  prevAuto: createResetKeyStore('prevAuto'),
  prevSync: createResetKeyStore('prevSync'),
};

/** Says that the new key has no backup yet, until it has one. */
export const FIRST_BACKUP_NOTICE = 'first backup';

/** The journal goes first: a slot that is left behind does no harm, a journal without its slots would. */
export async function endKeyReset(): Promise<void> {
  await removeKeyResetJournal();
  withdrawNotice(FIRST_BACKUP_NOTICE);
  for (const slot of Object.values(resetSlots)) await slot.clear().catch(() => {});
}

/** However it was made: the new key has a backup, and that ends the reset. */
export async function noteBackupMade(): Promise<void> {
  announce('halvenmoor:backup-made');
  const journal = readKeyResetJournal();
  if (journal !== 'bad' && journal?.stage === 'swapped') await endKeyReset();
  else withdrawNotice(FIRST_BACKUP_NOTICE);
}

/** Hears when a reset has begun, gone on or ended. */
export const onKeyResetChange = (listener: () => void) => onSettingStored((key) => key === stored.key && listener());

/** A reset turns the sync off, and one that is cut off may leave it so. */
export function mayHaveStoppedSync(): boolean {
  const journal = readKeyResetJournal();
  return journal !== null && journal !== 'bad' && journal.syncWasOn;
}

export const hasUnfinishedKeyReset = (): boolean => readKeyResetJournal() !== null;
