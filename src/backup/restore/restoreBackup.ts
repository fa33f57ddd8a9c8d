import { backupTexts } from '../../i18n';
import { freezeStores, pickTexts, yieldToPage } from '../../platform';
import { saveEverything } from '../../shell';
import { refuseDomainWrites } from '../../storage';
import type { RestorePayload } from '../archive/content';
import { refusal } from '../archive/refusal';
import { isSyncOn } from '../deviceSync';
import { takeBackupGuard } from '../sections/guard';
import { type LegacyCounts, legacyCountsOf } from './olderLayout';
import { readBackupFile } from './readArchive';
import { coverApp } from './restoreCover';
import { requireRoom, restoreRoom, whyNotWritten } from './room';
import { waitingRestore } from './waitingRestore';

/** Loads the app again, and the new page replaces the device's data. `note`: the name of a copy of that data, which is told there. */
export async function restorePayload(payload: RestorePayload, note = ''): Promise<never> {
  // Never let go after a success: nothing may back up what is about to be replaced.
  const release = takeBackupGuard();
  const cover = coverApp(pickTexts(backupTexts).restoring);
  try {
    // A save that fails may be the very reason for this restore.
    await saveEverything().catch((error) => console.warn('[restore]', error));
    await yieldToPage();
    const room = restoreRoom(payload);
    await requireRoom(room);
    await waitingRestore.put({ payload: { ...payload, keepsLater: isSyncOn() }, note }).catch(async (error) => {
      throw await whyNotWritten(error, room);
    });
  } catch (error) {
    cover.remove();
    release();
    throw error;
  }
  refuseDomainWrites();
  freezeStores();
  // Whoever asks before the page goes means what is to be replaced.
  window.addEventListener('beforeunload', (event) => event.stopImmediatePropagation(), true);
  location.reload();
  return new Promise(() => {});
}

/** @public */
export const restoreEncryptedBackup = async (file: Blob, key: string) =>
  restorePayload(await readBackupFile(file, key));

/** Null when the user declines. @public */
export async function restorePlainBackup(file: Blob, confirm: (counts: LegacyCounts | null) => Promise<boolean>) {
  const payload = await readBackupFile(file, null);
  return (await confirm(legacyCountsOf(payload))) ? restorePayload(payload) : null;
}

export async function restoreBackupFromForm(form: FormData) {
  const file = form.get('backupFile') ?? form.get('file');
  if (!(file instanceof Blob)) throw refusal('NO_FILE');
  return restorePayload(await readBackupFile(file, null));
}
