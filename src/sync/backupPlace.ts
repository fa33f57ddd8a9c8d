export type BackupPlace = 'nas' | 'drive' | 'local';

interface PlaceFacts {
  /** What the user chose. */
  choice: BackupPlace | null;
  nasConfigured: boolean;
  driveAvailable: boolean;
  driveConnected: boolean;
}

/** Where backups go: the chosen place when it can be served, else what is connected; null when there is none. */
export function resolveBackupPlace(facts: PlaceFacts): BackupPlace | null {
  const { choice, nasConfigured, driveAvailable, driveConnected } = facts;
  if (choice === 'local' || (choice === 'nas' && nasConfigured) || (choice === 'drive' && driveAvailable))
    return choice;
  if (nasConfigured) return 'nas';
  return driveConnected ? 'drive' : null;
}
