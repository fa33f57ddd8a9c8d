import { keyResetTexts } from '../../i18n';
import { pickTexts, showLastingNotice, withdrawNotice } from '../../platform';
import { FIRST_BACKUP_NOTICE, hasUnfinishedKeyReset, mayHaveStoppedSync } from './journal';

/** Finishes a reset that was cut off, or takes it back. Backups made meanwhile could have a key that is in no file yet. */
export async function resumeKeyResetAtStart(): Promise<void> {
  if (!hasUnfinishedKeyReset()) return;
  const asksForSync = mayHaveStoppedSync();
  const { resumeKeyReset } = await import('./keyReset');
  const resumed = await resumeKeyReset();
  if (resumed === 'none' || resumed === 'retry-later') return;
  const { resumeNotFinished, resume, checkSync } = pickTexts(keyResetTexts);
  const message = [resumeNotFinished, resume[resumed], ...(asksForSync ? [checkSync] : [])].join(' ');
  const notice = resumed === 'swapped' ? FIRST_BACKUP_NOTICE : 'key reset';
  showLastingNotice(notice, { type: 'warning', message, onClose: () => withdrawNotice(notice) });
}
