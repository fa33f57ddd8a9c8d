import { useEffect } from 'react';
import { runAutoBackups } from './auto/autoBackupHost';
import { CloseBackupHost } from './auto/CloseBackupHost';
import { restoreDriveSession } from './auto/driveSessionRestore';
import { BackupPasswordReminder } from './keys/BackupPasswordReminder';

/** What the backups need beside the screens. */
export default function BackupHelpers() {
  useEffect(() => runAutoBackups(), []);
  useEffect(() => restoreDriveSession(), []);
  return (
    <>
      <CloseBackupHost />
      <BackupPasswordReminder />
    </>
  );
}
