import { useEffect, useState } from 'react';
import { keyResetTexts } from '../../i18n';
import { fillTextPlaceholders as fill, useTexts } from '../../platform';
import { manualBackupErrorText } from '../byHand/backupNow';
import { deviceSync } from '../deviceSync';
import { Warning } from '../parts';
import type { KeyResetOutcome } from './keyReset';

const PLAIN_RESULTS = { aborted: 'aborted', 'rolled-back': 'rolledBack', 'rollback-failed': 'rollbackFailed' } as const;

export function ResetResult({ outcome, lacksBackup }: { outcome: KeyResetOutcome; lacksBackup: boolean }) {
  const t = useTexts(keyResetTexts);
  const [mayHaveSpace, setMayHaveSpace] = useState(true);
  useEffect(() => {
    void deviceSync
      .get()
      ?.serverSpace()
      .then((space) => setMayHaveSpace(space !== 'none'));
  }, []);
  if (!('backup' in outcome))
    return (
      <Warning>
        {t[PLAIN_RESULTS[outcome.kind]]} {'syncTurnedOff' in outcome && outcome.syncTurnedOff && t.syncLeftOff}
      </Warning>
    );
  const { backup, oldFp: oldNo, newFp: newNo, syncWasOn } = outcome;
  return (
    <>
      {lacksBackup && !backup.ok ? (
        <Warning>{fill(t.backupFailed, { reason: manualBackupErrorText(backup.code) })}</Warning>
      ) : (
        <p role="status">
          {fill(t.done, { oldNo, newNo })} {backup.ok && fill(t.doneBackup, backup)}
        </p>
      )}
      <Warning>{syncWasOn && `${t.syncLeftOff} ${mayHaveSpace ? t.spaceRemains : ''}`}</Warning>
    </>
  );
}
