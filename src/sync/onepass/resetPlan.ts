/** The settings of earlier backups and syncs that the one-time reset removes. */
export const RESET_LOCAL_KEYS = [
  'halvenmoor:webdav:connection:v1',
  'halvenmoor.webdav.rememberOptOut',
  'halvenmoor:webdav:auto-backup:state:v1',
  'halvenmoor:gdrive:auto-backup:config:v1',
  'halvenmoor:gdrive:auto-backup:state:v1',
  'halvenmoor:backup-ux:home:v1',
  'halvenmoor:backup-ux:setup:v1',
  'halvenmoor:backup-key:check:v1',
  'halvenmoor:backup-key:migrate-hint:v1',
  'halvenmoor.sync.lastRole',
] as const;

export interface OnePassResetFacts {
  /** The reset has run on this device. */
  marked: boolean;
  /** A change of the recovery key isn't finished. */
  keyResetJournal: boolean;
  /** Changes of other devices aren't applied to the end. */
  syncJournal: boolean;
  presentKeys: readonly string[];
  /** null: this device can't tell. */
  hasNasPassword: boolean | null;
  hasDriveRefresh: boolean | null;
  dataKeyStoreAvailable: boolean;
  /** The check numbers of the two keys, 8 hex digits each. */
  deviceKeyFp: string | null;
  syncKeyFp: string | null;
}

export type OnePassResetPlan =
  | { kind: 'skip-done' }
  | { kind: 'defer'; deferReason: 'key-reset' | 'sync-journal' }
  | {
      kind: 'run';
      clearNasSecret: boolean;
      clearDriveSecret: boolean;
      syncKey: 'none' | 'keep' | 'clear' | 'adopt-then-clear';
      showNotice: boolean;
    };

function decideSyncKeyReset({ syncKeyFp, deviceKeyFp, dataKeyStoreAvailable }: OnePassResetFacts) {
  if (!syncKeyFp) return 'none';
  if (!dataKeyStoreAvailable) return 'keep';
  if (!deviceKeyFp) return 'adopt-then-clear';
  return deviceKeyFp === syncKeyFp ? 'clear' : 'keep';
}

export function planOnePassReset(facts: OnePassResetFacts): OnePassResetPlan {
  if (facts.marked) return { kind: 'skip-done' };
  if (facts.keyResetJournal) return { kind: 'defer', deferReason: 'key-reset' };
  if (facts.syncJournal) return { kind: 'defer', deferReason: 'sync-journal' };
  const { hasNasPassword, hasDriveRefresh, presentKeys } = facts;
  const syncKey = decideSyncKeyReset(facts);
  return {
    kind: 'run',
    clearNasSecret: hasNasPassword !== false,
    clearDriveSecret: hasDriveRefresh !== false,
    syncKey,
    showNotice:
      presentKeys.length > 0 ||
      syncKey === 'clear' ||
      syncKey === 'adopt-then-clear' ||
      hasNasPassword === true ||
      hasDriveRefresh === true,
  };
}
