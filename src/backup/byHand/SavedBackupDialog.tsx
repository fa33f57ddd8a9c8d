import { backupTexts } from '../../i18n';
import { getCommonTexts, useTexts } from '../../platform';
import { Button, Dialog, Fold } from '../../platform/ui';
import { backupReportParts } from '../archive/report';
import type { saveBackupFile } from './backupFile';

export type SavedBackup = NonNullable<Awaited<ReturnType<typeof saveBackupFile>>>;

interface SavedBackupDialogProps {
  saved: SavedBackup;
  onClose(): void;
}

/** That it is saved, where, and what is missing. The long list of what it holds is folded. */
export function SavedBackupDialog({ saved: { name, report }, onClose }: SavedBackupDialogProps) {
  const t = useTexts(backupTexts);
  const parts = report && backupReportParts(report);
  return (
    <Dialog
      title={parts?.complete ?? t.success}
      onClose={onClose}
      actions={
        <Button data-autofocus onClick={onClose}>
          {getCommonTexts().dialogOk}
        </Button>
      }
    >
      {[`${t.savedTo}: ${name}`, parts?.leftOut, parts?.warnings].filter(Boolean).join('\n\n')}
      {parts && <Fold title={t.contents}>{parts.contents}</Fold>}
    </Dialog>
  );
}
