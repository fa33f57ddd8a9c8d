export { autoBackupKeyFingerprint, loadAutoBackupKey } from './keys/backupKey';
export {
  addLegacySyncKey,
  cleanKeyRing,
  KEY_RING_MAX,
  keyRingFromUnlock,
  ringWithDeviceSyncKey,
  unlockKeyRing,
} from './keys/keyRing';
export { buildRecoverySheet, printHtmlDocument, type RecoverySheetTexts, recoverySheetFileName } from './keys/recoverySheet';
