import { useEffect } from 'react';
import { BackupPasswordReminder } from './keys/BackupPasswordReminder';
import { CloseBackupHost } from './auto/CloseBackupHost';
import { restoreDriveSession } from './auto/driveSessionRestore';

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
