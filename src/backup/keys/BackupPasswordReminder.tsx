import { useEffect, useState } from 'react';
import { backupPasswordTexts } from '../../i18n';
import { inBackground, notify, pickTexts } from '../../platform';
import { BackupPasswordCheckDialog } from './BackupPasswordCheckDialog';
import { takeKeyCheckReminder } from './keyCheck';

const REMINDER_DELAY_MS = 60_000;

/** Asks now and then whether the user still knows the password that opens the backups. */
export function BackupPasswordReminder() {
  const [checking, setChecking] = useState(false);
  useEffect(() => {
    const remind = async () => {
      if (!(await takeKeyCheckReminder())) return;
      const {
        toastTitle: title,
        toastBody: message,
        toastAction: actionText,
      } = pickTexts(backupPasswordTexts).checkDoc;
      notify({ title, message, type: 'info', actionText, onAction: () => setChecking(true) });
    };
    const timer = setTimeout(() => inBackground('backup password', remind), REMINDER_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);

  function praise() {
    const { toastTitle: title, ok: message } = pickTexts(backupPasswordTexts).checkDoc;
    notify({ title, message, type: 'success' });
  }
  return checking && <BackupPasswordCheckDialog onClose={() => setChecking(false)} onConfirmed={praise} />;
}
