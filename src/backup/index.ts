// Rooms: `sections` (the user's data, kind by kind), `archive` (the file), `restore`, `places` (NAS and Drive), `byHand`,
// `auto`, `keys` (on this device), `keyFiles` (under a password), `vault` (in the account), `keyReset`, `pictures`.
export { peekEncryptedBackup } from './archive/archiveWorker';
export { parseWithBytes, stringifyWithBytes } from './archive/backupJson';
export { formatBackupReport, leftOutLine, readBackupReportHeader } from './archive/report';
export {
  decryptLocalBackup,
  ENCRYPTED_BACKUP_EXTENSION,
  ENCRYPTED_BACKUP_MAX_FILE_BYTES,
  ENCRYPTED_BACKUP_MIME,
  encryptLocalBackup,
  hasEncryptedBackupHeader,
} from './archive/sealedFile';
export { type BackupContentSummary, isBackupSummaryEmpty } from './archive/summary';
export { checkZipLayout, verifyZipEntries } from './archive/zipChecks';
export { getAutoBackupRunner, getDriveAutoBackupRunner } from './auto/autoBackupRunners';
export { type DeviceSync, deviceSync } from './deviceSync';
export { checkBackupPassword } from './keyFiles/passwordRules';
export { hasUnfinishedKeyReset } from './keyReset/journal';
export {
  adoptSyncKeyAsBackupKey,
  enableAutoBackupFor,
  overwriteDeviceKey,
  readDeviceKeyInfo,
  saveDeviceKey,
} from './keys/deviceKey';
export {
  autoBackupKeyFingerprint,
  cleanKeyRing,
  compactKeyInput,
  createBackupRecoveryKey,
  formatSyncKeyForDisplay,
  isBackupRecoveryKey,
  isSyncKey,
  KEY_RING_MAX,
  normalizeSyncKey,
} from './keys/keyForm';
export { addLegacySyncKey, keyRingFromUnlock, ringWithDeviceSyncKey, unlockKeyRing } from './keys/keyRing';
export { createDefaultAutoBackupKeyStore, createSyncKeyStore, loadAutoBackupKey } from './keys/keyStores';
export { keyWrapPlaceFor, openKeyWrapStore, readBackupPasswordState, resolveKeyWrapPlace } from './keys/keyWrapStore';
export { isOnPaper, keyMadeHere, makeRecoverySheet, noteOnPaper } from './keys/recoveryPaper';
export {
  buildRecoverySheet,
  printHtmlDocument,
  type RecoverySheetTexts,
  recoverySheetFileName,
} from './keys/recoverySheet';
export { googleDriveBackupProvider, webDavBackupProvider } from './places/providers';
export { restoreEncryptedBackup, restorePlainBackup } from './restore/restoreBackup';
export { isDeviceEmpty } from './restore/restoreFlow';
export { createPlainBackup, exportEncryptedBackup, summarizeLocalContent } from './sections/createBackup';
export { runExclusiveBackupTask } from './sections/guard';
export {
  clearHeldVaultKeys,
  createDataKeyIfMissing,
  createVaultForThisDevice,
  dismissRingTrimNotice,
  getAccountKeys,
  getVaultState,
  hasRingTrimNotice,
  hasUsableKeyWrapKek,
  hasUsableVaultKey,
  isFirstDevice,
  mergeLegacyBackupPassword,
  needsLegacyMerge,
  unlockVaultWithRecoveryKey,
  updateVaultPlace,
  writeKeyWrapWithHeldKek,
} from './vault/vaultService';
