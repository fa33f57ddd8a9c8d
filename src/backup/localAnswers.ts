export { readBackupStatus } from './byHand/backupFile';
export { restoreBackupFromForm } from './restore/restoreBackup';
export { createPlainBackup } from './sections/createBackup';
