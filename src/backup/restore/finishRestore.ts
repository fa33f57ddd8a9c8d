import { backupTexts, restoreTexts } from '../../i18n';
import { isDesktopSyncPlatform } from '../../places';
import { broughtBack, errorMessage, fillTextPlaceholders, hasErrorCode, hasLostData, pickTexts } from '../../platform';
import { ensureDeferredSqliteMaintenanceReady } from '../../storage';
import { isAutoBackupOn } from '../auto/autoState';
import { applyBackupPayload } from './applyPayload';
import { coverApp } from './restoreCover';
import { replacedDataCopy, restoreOutcome, tellOfCopy, type WaitingRestore, waitingRestore } from './waitingRestore';

const RELOAD_MS = 3000;

/** Replaces the device's data before anything else runs, and loads the app again. */
export async function finishRestore({ payload, note }: WaitingRestore): Promise<void> {
  const texts = pickTexts(backupTexts);
  const cover = coverApp(texts.restoring);
  try {
    // It writes too. A store that can't be opened may be the very reason for this restore.
    await ensureDeferredSqliteMaintenanceReady().catch((error) => console.warn('[restore]', error));
    const notes = await applyBackupPayload(payload, cover.showProgress);
    const message = fillTextPlaceholders(texts.restored, notes);
    // Where work was missing, its notice has asked for this very restore.
    broughtBack.remove();
    hasLostData.remove();
    // Nobody reads the names of many sermons before the page loads again.
    if (notes.slides) restoreOutcome.set(notes.slides.trim());
    else if (isDesktopSyncPlatform() && !isAutoBackupOn()) restoreOutcome.set('unguarded');
    else restoreOutcome.remove();
    // After a second restore the copy of the first still holds the latest work.
    const copies = replacedDataCopy.get();
    if (!copies.includes(note)) replacedDataCopy.set([copies, note].filter(Boolean).join(', '));
    cover.offerReload([message, tellOfCopy(note)].filter(Boolean).join('\n\n'));
    setTimeout(() => location.reload(), RELOAD_MS);
  } catch (error) {
    // The next start tries the undo again.
    if (hasErrorCode(error, 'RESTORE_NOT_UNDONE')) return cover.offerReload(errorMessage(error));
    restoreOutcome.set(`${pickTexts(restoreTexts).failed} ${errorMessage(error)}`);
    // The browser writes that down some seconds late.
    await waitingRestore.keepOnlyWord().catch((failure) => console.warn('[restore]', failure));
    location.reload();
  }
}
