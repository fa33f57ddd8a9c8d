// What holds for every place that keeps backups or sync data, be it a NAS or a cloud drive.
export {
  autoBackupFileName,
  autoBackupTimeFromName,
  buildKeyWrapFileName,
  isAutoBackupFileName,
  isBackupFileName,
  isKeyWrapFileName,
  isManualBackupFileName,
  newestKeyWrapNames,
} from './backupFileNames';
export {
  type BackupPlace,
  chooseManualBackupMode,
  pickRecoveryKey,
  resolveBackupPlace,
} from './backupPlace';
export {
  type CloudAccessToken,
  GOOGLE_API_ORIGIN,
  verifyDropboxConnection,
  verifyGoogleDriveConnection,
  verifyOneDriveConnection,
} from './cloudChecks';
export {
  readHomeRecord,
  recordHomeEvent,
  writeHomeChoice,
} from './homeRecord';
export {
  type BackupEntry,
  type ExchangeDirection,
  hasRecoveryKey,
  type PlaceServices,
  takeRecoveryKey,
} from './placeServices';
export { dropKeptSyncKey, RESET_MARKER_KEY, spareFromOnePassReset } from './resetMarker';
export { bearerRequest, discardBody, PRIVATE_REQUEST, readBoundedResponse, readBoundedText } from './responses';
export { SyncError, type SyncErrorCode, syncErrorText } from './syncError';
export {
  freezeMobileSyncProbe,
  isDesktopSyncPlatform,
  isSyncSupportedPlatform,
  probeMobileSyncSupport,
} from './syncPlatform';
export { isMarkedForVault, markForVault, unmarkForVault } from './vaultMarks';
