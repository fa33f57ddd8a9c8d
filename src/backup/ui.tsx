export { AutoBackupPanel, AutoBackupRowSummary, useAutoBackupStatus } from './auto/AutoBackupPanel';
export { BackupRows, type BackupsByHand, BackupWork, useBackupsByHand } from './byHand/BackupsByHand';
export { RecoveryKeyCard } from './keyReset/RecoveryKeyCard';
export { RestorePanel } from './restore/RestorePanel';
export { AccountPasswordChangeSection } from './vault/AccountPasswordChangeSection';
