export { AutoBackupPanel, AutoBackupRowSummary, useAutoBackupStatus } from './auto/AutoBackupPanel';
export { BackupRows, BackupWork, useBackupsByHand } from './byHand/BackupsByHand';
export { RecoveryKeyCard } from './keyReset/RecoveryKeyCard';
export { AccountPasswordChangeSection } from './vault/AccountPasswordChangeSection';
