import { pickLocaleText, showLastingNotice, storedValue } from '../../platform';
import { undoJournal } from './undoJournal';

/** Tells the page that loads after the undo how that went. */
const outcome = storedValue({ key: 'halvenmoor:restore-undone:v1', read: String, fallback: '' });

/** Before the first screen: a restore that was cut off is taken back, and the user hears of it. */
export async function undoUnfinishedRestore(): Promise<void> {
  const snapshots = await undoJournal.read();
  if (snapshots) {
    outcome.set('whole');
    const { undoRestore } = await import('./applyPayload');
    if (!(await undoRestore(snapshots))) {
      outcome.set('partly');
      await undoJournal.setAside(snapshots);
    }
    // The page has read its language and its look from what was half restored.
    location.reload();
    return new Promise(() => {});
  }
  if (!outcome.get()) return;
  const message =
    outcome.get() === 'whole'
      ? pickLocaleText(
          '복원이 끝나기 전에 중단되어, 모든 자료를 복원 전 상태로 되돌렸습니다. 다시 복원해 주세요.',
          'A restore was cut off, so everything was put back as it was before. Please restore again.',
        )
      : pickLocaleText(
          '복원이 중단되었고 일부 자료는 되돌리지 못했습니다. 백업이나 복원 전 사본을 다시 복원해 주세요.',
          'A restore was cut off, and some data could not be put back. Restore the backup or the safety copy again.',
        );
  showLastingNotice('restore undone', { type: 'warning', message, onClose: outcome.remove });
}
