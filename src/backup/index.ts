export { autoBackupKeyFingerprint, loadAutoBackupKey } from './backupKey';
export {
  addLegacySyncKey,
  cleanKeyRing,
  KEY_RING_MAX,
  keyRingFromUnlock,
  ringWithDeviceSyncKey,
  unlockKeyRing,
} from './keyRing';
export { buildRecoverySheet, printHtmlDocument, type RecoverySheetTexts, recoverySheetFileName } from './recoverySheet';
