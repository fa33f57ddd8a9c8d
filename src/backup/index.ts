// Rooms: `sections` (the user's data, kind by kind), `archive` (the file), `restore`, `places` (NAS and Drive), `byHand`,
// `auto`, `keys` (on this device), `keyFiles` (under a password), `vault` (in the account), `keyReset`, `pictures`.
export { parseWithBytes, stringifyWithBytes } from './archive/backupJson';
export { decryptLocalBackup, encryptLocalBackup } from './archive/sealedFile';
export { getAutoBackupRunner, getDriveAutoBackupRunner } from './auto/autoBackupRunners';
export { readManualBackupLog } from './byHand/backupNow';
export { deviceSync } from './deviceSync';
export { hasUnfinishedKeyReset } from './keyReset/journal';
export { readDeviceKeyInfo } from './keys/deviceKey';
export { autoBackupKeyFingerprint, /** @public */ isBackupRecoveryKey, normalizeSyncKey } from './keys/keyForm';
export {
  createDefaultAutoBackupKeyStore,
  createSpaceKeyStore,
  createSyncKeyStore,
  loadAutoBackupKey,
} from './keys/keyStores';
export { openKeyWrapStore } from './keys/keyWrapStore';
export { isOnPaper, keyMadeHere, makeRecoverySheet, noteOnPaper } from './keys/recoveryPaper';
export { buildRecoverySheet } from './keys/recoverySheet';
export { googleDriveBackupProvider, webDavBackupProvider } from './places/providers';
export { /** @public */ restoreEncryptedBackup, /** @public */ restorePlainBackup } from './restore/restoreBackup';
export { isDeviceEmpty } from './sections/createBackup';
export {
  clearHeldVaultKeys,
  createDataKeyIfMissing,
  createVaultForThisDevice,
  dismissRingTrimNotice,
  getAccountKeys,
  getAccountKeysInUse,
  getVaultState,
  hasRingTrimNotice,
  hasUsableKeyWrapKek,
  mergeLegacyBackupPassword,
  unlockVaultWithRecoveryKey,
  updateVaultPlace,
  writeKeyWrapWithHeldKek,
} from './vault/vaultService';
