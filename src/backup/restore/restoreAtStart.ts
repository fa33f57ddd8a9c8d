import { holdWorkCopy, pickLocaleText, showLastingNotice, withdrawNotice } from '../../platform';
import { openSettings } from '../../shell';
import { isAutoBackupOn } from '../auto/autoState';
import { undoJournal } from './undoJournal';
import { restoreOutcome, waitingRestore } from './waitingRestore';

const NOTICE = 'restore outcome';

/** The page loads again, so the start ends here. */
const forGood = () => new Promise<void>(() => {});

/** Before the first screen: takes back a restore that was cut off, runs one that waits, and tells how the last one went. */
export async function restoreAtStart(): Promise<void> {
  const snapshots = await undoJournal.read();
  if (snapshots) {
    holdWorkCopy();
    restoreOutcome.set('whole');
    const { undoRestore } = await import('./applyPayload');
    if (!(await undoRestore(snapshots))) {
      restoreOutcome.set('partly');
      await undoJournal.setAside(snapshots);
    }
    // The page has read its language and its look from what was half restored.
    location.reload();
    return forGood();
  }
  const waiting = await waitingRestore.take().catch((error) => console.warn('[restore]', error));
  if (waiting) {
    holdWorkCopy();
    await (await import('./finishRestore')).finishRestore(waiting);
    return forGood();
  }
  if (waiting === null) {
    restoreOutcome.set('whole');
    await waitingRestore.remove();
  }
  const outcome = restoreOutcome.get();
  if (!outcome) return;
  const messages: Record<string, string> = {
    whole: pickLocaleText(
      '복원이 끝나기 전에 중단되어, 모든 자료를 복원 전 상태로 되돌렸습니다. 다시 복원해 주세요.',
      'A restore was cut off, so everything was put back as it was before. Please restore again.',
    ),
    partly: pickLocaleText(
      '복원이 중단되었고 일부 자료는 되돌리지 못했습니다. 백업이나 복원 전 사본을 다시 복원해 주세요.',
      'A restore was cut off, and some data could not be put back. Restore the backup or the safety copy again.',
    ),
    unguarded: pickLocaleText(
      '복원했습니다. 이 컴퓨터에서는 자동 백업이 아직 꺼져 있습니다.',
      'Your data is restored. Automatic backups are still off on this computer.',
    ),
  };
  showLastingNotice(NOTICE, {
    type: 'warning',
    message: messages[outcome] ?? outcome,
    ...(outcome === 'unguarded' && {
      actionText: pickLocaleText('자동 백업 켜기', 'Turn them on'),
      onAction: () => openSettings('data'),
    }),
    onClose: restoreOutcome.remove,
  });
}

/** Once backups are made here, nothing may say that they aren't. */
export function withdrawUnguardedNotice(): void {
  if (restoreOutcome.get() !== 'unguarded' || !isAutoBackupOn()) return;
  restoreOutcome.remove();
  withdrawNotice(NOTICE);
}
