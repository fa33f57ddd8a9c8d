import type { WebDavConnection } from '../../../places/webdav';

export type SyncPhase =
  | 'off'
  | 'unsupported'
  | 'needs-key'
  | 'needs-webdav'
  /** Nothing has failed: it goes on with the next sign-in. */
  | 'signed-out'
  | 'idle'
  | 'pending'
  | 'uploading'
  | 'downloading'
  | 'apply-ready'
  | 'read-only'
  | 'offline'
  /** Receiving has failed for a reason that may pass. */
  | 'retrying'
  | 'error';

export type SyncPlace = 'webdav' | 'gdrive';
export type BindingMismatch = 'other-place' | 'other-account' | 'other-folder';

/** Where to sync. */
export type SyncConnection = { kind: 'webdav'; conn: WebDavConnection } | { kind: 'gdrive'; accountId: string };

export interface SyncStatus {
  phase: SyncPhase;
  /** Where the space lies. */
  place: SyncPlace | null;
  /** How the connected place differs from the one that the space lies in. */
  bindingMismatch: BindingMismatch | null;
  spaceId: string | null;
  /** The version that this device has. */
  baseGeneration: number;
  serverGeneration: number | null;
  lastUploadAt: string | null;
  lastDownloadAt: string | null;
  /** This device has changes that aren't published yet. */
  localDirty: boolean;
  /** Applying the received version will set changes of this device aside as a conflict copy. */
  conflictPending: boolean;
  /** The version that was received and waits for the user. */
  readyGeneration: number | null;
  readyFromLabel: string | null;
  error: { code: string; at: string } | null;
}

export const INITIAL_SYNC_STATUS: SyncStatus = {
  phase: 'off',
  place: null,
  bindingMismatch: null,
  spaceId: null,
  baseGeneration: 0,
  serverGeneration: null,
  lastUploadAt: null,
  lastDownloadAt: null,
  localDirty: false,
  conflictPending: false,
  readyGeneration: null,
  readyFromLabel: null,
  error: null,
};

/** A copy of this device's data that was set aside before other data took its place. */
export interface LocalCopyItem {
  /** "conflict": it held changes that no other device has. */
  kind: 'preserved' | 'conflict';
  id: string;
  at: string;
  generation: number;
  replacedBy: number | null;
  deviceLabel: string | null;
}
