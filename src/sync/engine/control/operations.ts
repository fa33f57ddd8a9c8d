import type { LocalCopyItem, SyncStatus } from './status';

/** Everything that the app can ask of the device sync. Setting up fails with a `SyncError`, or the key's own error. */
export interface SyncController {
  getStatus(): SyncStatus;
  /** Called with every new status, until the returned function is called. */
  subscribe(listener: (status: SyncStatus) => void): () => void;
  isSupported(): boolean;
  start(options?: { skipInitialRequests?: boolean }): Promise<void>;
  pauseDownloads(): void;
  resumeDownloads(): void;
  uploadNow(): Promise<void>;
  downloadNow(): Promise<void>;
  /** Makes the first space of the account. Resolves when the first upload has run. */
  enableAsFirstDevice(key: string): Promise<void>;
  /**
   * Resolves when the first download has run. `orKnown` is for a key that nobody typed: where it doesn't open the space,
   * another one of this device or its account may.
   */
  joinExistingSpace(key: string, options?: { orKnown?: boolean }): Promise<void>;
  /** Makes a space that replaces the account's present one. */
  createNewSpace(key: string): Promise<void>;
  disableSync(): Promise<void>;
  forgetKey(): Promise<void>;
  syncNow(): Promise<void>;
  /** Whether applying the received version would set changes of this device aside. */
  willConflict(): Promise<boolean>;
  /** False when nothing waits to be applied. Fails when the user's open work can't be saved; then nothing happens. */
  markApplyAndReload(): Promise<boolean>;
  /** The kept copies, then the conflict copies, each newest first. */
  listLocalCopies(): Promise<LocalCopyItem[]>;
  restoreLocalCopy(kind: LocalCopyItem['kind'], id: string): Promise<void>;
  deleteConflictCopy(id: string): Promise<void>;
  /** Changes wait, and could be published now. */
  closeArmed(): boolean;
  /** Publishes what waits, without the usual pauses. */
  publishForClose(): Promise<void>;
  /** Resolves when no job runs. */
  whenIdle(): Promise<void>;
  invalidateKeyCache(): void;
  /** Whether the account has a space. */
  serverSpaceState(): Promise<'none' | 'exists' | 'unknown'>;
  checkKeyOpensSpace(key: string): Promise<'opens' | 'wrong-key' | 'unknown'>;
  /** The sealed record that tells which key opens the space. */
  getSpaceMeta(): Promise<{ spaceId: string; file: Uint8Array } | null>;
}
