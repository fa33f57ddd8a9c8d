import { autoBackupTexts } from '../../i18n';
import { isDesktopSyncPlatform } from '../../places';
import {
  getGoogleDriveDesktopSession,
  subscribeGoogleDriveDesktopSession,
  wireGoogleDriveDesktopSession,
} from '../../places/gdrive';
import { type NotifyDetail, notify, onAppEvent, pickTexts, showLastingNotice, withdrawNotice } from '../../platform';
import { openAccount, openSettings } from '../../shell';
import { leftOutLine } from '../archive/report';
import { configureDictionaryImageCloud } from '../pictures/destinations';
import { withdrawUnguardedNotice } from '../restore/restoreAtStart';
import { watchLocalChanges } from '../sections/workChanges';
import { getAutoBackupRunner, getDriveAutoBackupRunner, subscribeAutoBackupNotices } from './autoBackupRunners';
import type { AutoBackupNotice } from './runner';

const WAITING = 'waiting backup';

function toastOf(notice: AutoBackupNotice): NotifyDetail {
  const { notice: texts, errors } = pickTexts(autoBackupTexts);
  if (notice.kind === 'recovered') return { type: 'success', message: texts.recovered };
  if (notice.kind === 'failed') return { type: 'error', message: errors[notice.code] };
  if (notice.kind === 'left-out')
    return { type: 'warning', message: `${texts.tooLarge} ${leftOutLine(notice.leftOut)}` };
  return notice.phase === 'signed-out'
    ? {
        type: 'warning',
        message: texts.waitsForSignIn,
        actionText: texts.signIn,
        onAction: openAccount,
      }
    : {
        type: 'warning',
        message: texts.waitsForConnection,
        actionText: texts.connect,
        onAction: () => openSettings('data'),
      };
}

/** Runs the automatic backups until the returned function is called. */
export function runAutoBackups(): () => void {
  if (!isDesktopSyncPlatform()) return () => {};
  wireGoogleDriveDesktopSession({ configure: configureDictionaryImageCloud });
  const [nas, drive] = [getAutoBackupRunner(), getDriveAutoBackupRunner()];
  const both = (call: 'start' | 'stop' | 'reconnect' | 'runDue' | 'noteLocalChange') => () => {
    void nas[call]();
    void drive[call]();
  };
  const driveNeeds = () => `${getGoogleDriveDesktopSession() !== null} ${nas.getStatus().keyFingerprint}`;
  let known = driveNeeds();
  function followDrive() {
    if (known === driveNeeds()) return;
    known = driveNeeds();
    void drive.reconnect();
  }
  const withdrawWaiting = () =>
    [nas, drive].some((runner) => ['signed-out', 'needs-connection'].includes(runner.getStatus().phase)) ||
    withdrawNotice(WAITING);
  const runDue = both('runDue');
  window.addEventListener('online', runDue);
  const stops = [
    subscribeAutoBackupNotices((notice) => {
      const detail = { title: pickTexts(autoBackupTexts).title, ...toastOf(notice) };
      // It lasts until the user does something, so it stays in sight.
      if (notice.kind === 'waits') showLastingNotice(WAITING, { ...detail, onClose: () => withdrawNotice(WAITING) });
      else notify(detail);
    }),
    onAppEvent('vellicord-session-changed', both('reconnect')),
    watchLocalChanges(both('noteLocalChange')),
    subscribeGoogleDriveDesktopSession(followDrive),
    nas.subscribe(followDrive),
    ...[nas, drive].map((runner) => runner.subscribe(withdrawWaiting)),
    nas.subscribe(withdrawUnguardedNotice),
    drive.subscribe(withdrawUnguardedNotice),
    () => window.removeEventListener('online', runDue),
    both('stop'),
  ];
  both('start')();
  return () => {
    for (const stop of stops) stop();
  };
}
