// What the sync needs of the place that holds the space, and of the account service.
import type { EditLease } from '../lease';

/** The account service: it counts the versions of the space. */
export interface SyncServer {
  fetchSyncLease(): Promise<EditLease>;
  publish(version: PublishedVersion): Promise<EditLease>;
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
  /** Absent where nobody can delete a single file. */
  objectExists?(spaceId: string, name: string): Promise<boolean>;
  /** Fails with `SYNC_MANIFEST_INVALID` when another file has the name. */
  putManifest(spaceId: string, name: string, bytes: Uint8Array): Promise<void>;
  getManifest(spaceId: string, name: string): Promise<Uint8Array | null>;
  manifestExists(spaceId: string, name: string): Promise<boolean>;
  /** The names of all that were put there. Absent where that takes many requests. */
  listManifests?(spaceId: string): Promise<string[]>;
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
