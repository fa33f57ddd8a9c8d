import { CodedError } from '../../platform';

/** Everything that the one-time reset reads and clears. */
export interface OnePassResetDeps {
  /** How long one step may take. */
  timeoutMs?: number;
  storage: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;
  secure: {
    hasNasPassword(): Promise<boolean | null>;
    hasDriveRefresh(): Promise<boolean | null>;
    clearNasPassword(): Promise<unknown>;
    clearNasAccount(): Promise<unknown>;
    clearDriveRefresh(): Promise<unknown>;
  };
  /** The key of this device's backups, and the sync key that earlier releases kept beside it. */
  keys: {
    dataKeyStoreAvailable(): Promise<boolean>;
    deviceKeyFp(): Promise<string | null>;
    syncKeyFp(): Promise<string | null>;
    /** Makes the sync key this device's key; true when it did. */
    adoptSyncKey(): Promise<boolean>;
    clearSyncKey(): Promise<unknown>;
  };
  sync: {
    hasJournal(): Promise<boolean>;
    clearMetaObjectsStaging(): Promise<unknown>;
  };
  driveSession: { reset(): void };
  now(): string;
  appVersion: string;
}

/** There is no place yet where connections, keys or fetched changes are kept, so there is nothing to reset either. */
export function createOnePassResetDeps(): OnePassResetDeps {
  throw new CodedError('NOT_AVAILABLE_YET', 'Device sync is not available yet');
}
