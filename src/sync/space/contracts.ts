// What the sync needs of the place that holds the space, of the account service, and of the edit lease.

/** The lease as the service tells it, with the version that was published last. */
export interface SyncLease {
  held: boolean;
  mine: boolean;
  epoch: number;
  holder_label: string | null;
  holder_platform: string | null;
  heartbeat_at: string | null;
  expires_at: string | null;
  dirty: boolean;
  server_time: string | null;
  published_generation: number;
  space_id: string | null;
  provider: string | null;
  manifest_name: string | null;
  manifest_digest: string | null;
  published_at: string | null;
  published_by_label: string | null;
}

/** What the lease module lends to the sync. */
export interface SyncLeaseAdapter {
  /** "mine" while this device holds the lease. */
  status(): string;
  /** 0 when there is no lease. */
  epoch(): number;
  /** Takes the lease unless another device holds it. */
  acquire(): Promise<string>;
  /** Called after every change, until the returned function is called. */
  subscribe(listener: () => void): () => void;
  /** Whether this device has changes that aren't published. */
  markDirty(isDirty: boolean): void;
  /** Takes over a record that the sync has fetched. */
  applyFromSync(lease: SyncLease): void;
}

/** The account service: it counts the versions of the space. */
export interface SyncServer {
  fetchSyncLease(): Promise<SyncLease>;
  publish(version: PublishedVersion): Promise<SyncLease>;
}

export interface PublishedVersion {
  epoch: number;
  baseGeneration: number;
  spaceId: string;
  manifestName: string;
  manifestDigest: string;
  /** The space takes the place of the account's present one. */
  replaceSpace?: boolean;
}

/**
 * A place that holds spaces. It stores sealed files under fixed names, up to three at the same time, and never replaces
 * one. What is missing is null.
 */
export interface SyncProvider {
  kind: 'webdav' | 'gdrive';
  ensureSpaceFolders(spaceId: string): Promise<void>;
  /** `prefix` is how the names of the objects begin, in two digits. */
  ensureObjectPrefix(spaceId: string, prefix: string): Promise<void>;
  putSpaceFile(spaceId: string, bytes: Uint8Array): Promise<Stored>;
  getSpaceFile(spaceId: string): Promise<Uint8Array | null>;
  putObject(spaceId: string, name: string, bytes: Uint8Array): Promise<Stored>;
  getObject(spaceId: string, name: string): Promise<Uint8Array | null>;
  /** Fails with `SYNC_MANIFEST_INVALID` when another file has the name. */
  putManifest(spaceId: string, name: string, bytes: Uint8Array): Promise<void>;
  getManifest(spaceId: string, name: string): Promise<Uint8Array | null>;
  manifestExists(spaceId: string, name: string): Promise<boolean>;
  /** Makes room for a file that was cut off on its way there. `name` is null for the space's own file. */
  removeDamaged(spaceId: string, name: string | null): Promise<void>;
}

/** "exists": a file had the name, and was kept. */
export type Stored = 'created' | 'exists';

/** No place takes or gives more in one file. */
export const SYNC_FILE_LIMIT = 8 * 1024 * 1024;

const FORMS = {
  'space id': /^[\da-f]{32}$/,
  'object name': /^[\da-f]{64}$/,
  'object prefix': /^[\da-f]{2}$/,
  'manifest name': /^m-\d{12}-[\da-f]{8}\.hvsync$/,
  'manifest digest': /^[\da-f]{64}$/,
};

/** A wrong name is a fault of ours, and never gets as far as a request. */
export function checkedName(what: keyof typeof FORMS, name: string): string {
  if (!FORMS[what].test(name)) throw new TypeError(`invalid sync ${what}`);
  return name;
}

export const isSameFile = (a: Uint8Array | null, b: Uint8Array): boolean =>
  a?.length === b.length && a.every((byte, index) => byte === b[index]);
