import { useEffect } from 'react';
import { BackupPasswordReminder } from './BackupPasswordReminder';
import { CloseBackupHost } from './CloseBackupHost';
import { restoreDriveSession } from './driveSessionRestore';

/** What the backups need beside the screens. */
export default function BackupHelpers() {
  useEffect(() => restoreDriveSession(), []);
  return (
    <>
      <CloseBackupHost />
      <BackupPasswordReminder />
    </>
  );
}
