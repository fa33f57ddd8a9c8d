/*
 * Starts the background work of the backups once, on mounting, and renders the two parts that need
 * a place in the tree. What each starter returns is handed to React as the cleanup of its effect.
 */
import { useEffect } from 'react';
import { inBackground } from '../platform';
import { runAutoBackups } from './auto/autoBackupHost';
import { CloseBackupHost } from './auto/CloseBackupHost';
import { restoreDriveSession } from './auto/driveSessionRestore';
import { resumeKeyResetAtStart } from './keyReset/resumeAtStart';
import { BackupPasswordReminder } from './keys/BackupPasswordReminder';

/** What the backups need beside the screens. */
export default function BackupHelpers() {
  useEffect(() => inBackground('key reset', resumeKeyResetAtStart), []);
  useEffect(() => runAutoBackups(), []);
  useEffect(() => restoreDriveSession(), []);
  return (
    <>
      <CloseBackupHost />
      <BackupPasswordReminder />
    </>
  );
}
