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

export type ManualBackupMode = 'zip' | 'encrypted' | 'ask-zip';

interface ManualBackupFacts {
  wantEncrypted: boolean;
  /** The app packs the backup itself; a backend only makes plain ones. */
  localApi: boolean;
  keyAvailable: boolean;
}

export function chooseManualBackupMode({ wantEncrypted, localApi, keyAvailable }: ManualBackupFacts): ManualBackupMode {
  if (!wantEncrypted || !localApi) return 'zip';
  return keyAvailable ? 'encrypted' : 'ask-zip';
}

/** The key to encrypt with: the stored one wins. A typed one may stand in groups, as on the recovery sheet. */
export const pickRecoveryKey = (stored: unknown, typed: unknown): string | null =>
  [stored, typed]
    .map((key) => (typeof key === 'string' ? key.toLowerCase().replace(/[\s-]/g, '') : ''))
    .find((key) => /^[\da-f]{64}$/.test(key)) ?? null;
