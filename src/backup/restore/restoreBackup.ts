// A restore from the first write to the reload.
import './restoreCover.css';
import { backupTexts } from '../../i18n';
import { errorMessage, fillTextPlaceholders, freezeStores, hasErrorCode, pickTexts, yieldToPage } from '../../platform';
import { notifySermonsChanged } from '../../sermon';
import { saveEverything } from '../../shell';
import { refuseDomainWrites } from '../../storage';
import type { RestorePayload } from '../archive/content';
import { refusal } from '../archive/refusal';
import { takeBackupGuard } from '../sections/guard';
import { applyBackupPayload } from './applyPayload';
import { type LegacyCounts, legacyCountsOf } from './olderLayout';
import { readBackupFile } from './readArchive';

const RELOAD_MS = 3000;

/** Above everything, and no key or click reaches the app. It needs no screen, so none can take it away. */
function coverApp(text: string) {
  const line = Object.assign(document.createElement('p'), { role: 'status', textContent: text });
  const cover = Object.assign(document.createElement('dialog'), { className: 'hv-restore-cover' });
  cover.setAttribute('closedby', 'none');
  cover.addEventListener('cancel', (event) => event.preventDefault());
  cover.append(line);
  document.body.append(cover);
  cover.showModal();
  const keepKey = (event: Event) => event.stopPropagation();
  window.addEventListener('keydown', keepKey, true);
  return {
    remove() {
      window.removeEventListener('keydown', keepKey, true);
      cover.remove();
    },
    /** The open screens hold what was there before, and must not save it. */
    waitForReload(message: string) {
      refuseDomainWrites();
      freezeStores();
      line.textContent = message;
      const button = document.createElement('button');
      Object.assign(button, { className: 'btn btn-primary btn-md', textContent: pickTexts(backupTexts).reload });
      button.addEventListener('click', () => location.reload());
      cover.append(button);
      button.focus();
    },
  };
}

/** Replaces the device's data and loads the app again. `note` stands under the message until then. */
export async function restorePayload(payload: RestorePayload, note = '') {
  const texts = pickTexts(backupTexts);
  // After a success it is never let go: nothing may back up what the old screens still hold.
  const release = takeBackupGuard();
  const cover = coverApp(texts.restoring);
  try {
    // A save that fails may be the very reason for this restore.
    await saveEverything().catch((error) => console.warn('[restore]', error));
    await yieldToPage();
    const message = fillTextPlaceholders(texts.restored, await applyBackupPayload(payload));
    cover.waitForReload([message, note].filter(Boolean).join('\n\n'));
    setTimeout(() => location.reload(), RELOAD_MS);
    return { data: { success: true, message } };
  } catch (error) {
    // The next start tries the undo again, and nothing may be written until then.
    if (hasErrorCode(error, 'RESTORE_NOT_UNDONE')) cover.waitForReload(errorMessage(error));
    else {
      cover.remove();
      release();
      notifySermonsChanged();
    }
    throw error;
  }
}

export const restoreEncryptedBackup = async (file: Blob, key: string) =>
  restorePayload(await readBackupFile(file, key));

/** Null when the user declines. */
export async function restorePlainBackup(file: Blob, confirm: (counts: LegacyCounts | null) => Promise<boolean>) {
  const payload = await readBackupFile(file, null);
  return (await confirm(legacyCountsOf(payload))) ? restorePayload(payload) : null;
}

export async function restoreBackupFromForm(form: FormData) {
  const file = form.get('backupFile') ?? form.get('file');
  if (!(file instanceof Blob)) throw refusal('NO_FILE');
  return restorePayload(await readBackupFile(file, null));
}
