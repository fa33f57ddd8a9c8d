// What holds for every place that keeps backups or sync data, be it a NAS or a cloud drive.
export {
  autoBackupFileName,
  autoBackupTimeFromName,
  buildKeyWrapFileName,
  isAutoBackupFileName,
  isBackupFileName,
  isKeyWrapFileName,
  isManualBackupFileName,
} from './backupFileNames';
export { type BackupPlace, chooseManualBackupMode, resolveBackupPlace } from './backupPlace';
export type { CloudAccessToken } from './cloudChecks';
export { readHomeRecord, recordHomeEvent, writeHomeChoice } from './homeRecord';
export type { BackupEntry, ExchangeDirection, PlaceServices } from './placeServices';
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
