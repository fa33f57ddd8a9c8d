// Where this device stands in the space, what waits to be applied, and the copies that were set aside.
import type { DBSchema } from 'idb';
import { SyncError } from '../../../places';
import { recordDb } from '../../../platform';
import { entryKey, type SyncManifest, sha256Hex, type VersionMark } from '../../space';

/** One data set as it is at a moment. */
export interface SyncEntry {
  kind: string;
  name: string;
  bytes: Uint8Array;
  sha256: string;
}

/** Its bytes as a file, of which a list reads nothing. */
export type StoredEntry = Omit<SyncEntry, 'bytes'> & { file: Blob };

export interface SyncMeta {
  version: 1;
  enabled: boolean;
  provider: 'webdav' | 'gdrive';
  spaceId: string;
  /** What this device published or applied last; 0 before any. */
  baseGeneration: number;
  baseManifestDigest: string | null;
  baseManifest: SyncManifest | null;
  /** What each data set was then. */
  baseEntryHashes: Record<string, string>;
  lastUploadAt: string | null;
  lastDownloadAt: string | null;
  /** The folders that the space has for its objects. */
  createdPrefixes: string[];
  /** How often a version could not be applied, by its digest. A newer version starts anew. */
  applyFailures: { digest: string; count: number } | null;
  /** The space is new, and its first version replaces the account's present one. */
  replaceSpacePending: boolean;
  /** The place that the space is bound to; absent in records of older releases. */
  collectionUrl?: string;
  /** Sent to the service without an answer yet. When it names one of them, that is this device's own version. */
  unconfirmed: { digest: string; manifest: SyncManifest }[];
}

export interface SyncStaging {
  generation: number;
  /** The user has agreed. */
  approved: boolean;
  createdAt: string;
  /** Null for a copy of this device. */
  manifest: SyncManifest | null;
  /** The data sets that differ from this device's. */
  entries: StoredEntry[];
  /** The same as this device and the other one had them last; without those that nobody knows any more. */
  shared?: StoredEntry[];
  /** The keys of those that have been joined with this device's version and all after it. */
  withAll?: string[];
  manifestDigest: string;
  fromLabel: string | null;
  /** A copy of this device comes back; the base stays. */
  restoreLocalCopy?: boolean;
  /** The conflict copy that comes back: what it replaces takes its place among the copies. */
  conflictId?: string;
}

/** An apply that has begun. It names the copy of what it replaces, which was stored before it. */
export interface SyncApplyJournal {
  generation: number;
  state: 'started';
  at: string;
  copyId: string;
}

interface Copy {
  id: string;
  /** Clocks may be wrong, so copies are ordered as they were added. */
  order: number;
  at: string;
  entries: StoredEntry[];
}
export interface PreservedCopy extends Copy {
  generation: number;
  reason: 'before-apply';
}
export interface ConflictCopy extends Copy {
  fromGeneration: number;
  replacedBy: number;
  deviceLabel: string;
}

interface SyncSchema extends DBSchema {
  meta: { key: string; value: SyncMeta };
  objects: { key: string; value: 1 };
  staging: { key: string; value: SyncStaging };
  journal: { key: string; value: SyncApplyJournal };
  preserved: { key: string; value: PreservedCopy };
  conflicts: { key: string; value: ConflictCopy };
}

const STORES = ['meta', 'objects', 'staging', 'journal', 'preserved', 'conflicts'] as const;
const [META, STAGING, JOURNAL] = ['v1', 'pending', 'apply'];
const KEPT_COPIES = 3;
/** The SHA-256 of no bytes. */
const EMPTY = 'e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855';

export type NewCopy<Of extends Copy> = Omit<Of, 'id' | 'order'>;

export const toStored = ({ kind, name, bytes, sha256 }: SyncEntry): StoredEntry => ({
  kind,
  name,
  sha256,
  file: new Blob([bytes as Uint8Array<ArrayBuffer>]),
});

/** Fails when the disk has damaged it. */
export async function fromStored({ file, ...entry }: StoredEntry): Promise<SyncEntry> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  if ((await sha256Hex(bytes)) !== entry.sha256)
    throw new SyncError('SYNC_ENTRY_INVALID', 'stored entry hash mismatch');
  return { ...entry, bytes };
}

const newestFirst = <Of extends Copy>(copies: Of[]) => copies.sort((a, b) => b.order - a.order);

/** What one step changes; all of it or nothing is stored. Null removes a record. */
export interface SyncChange {
  /** A function gets what is stored now, since the user may have turned sync off meanwhile. */
  meta?: SyncMeta | null | ((current: SyncMeta | null) => SyncMeta);
  staging?: SyncStaging | null;
  journal?: SyncApplyJournal | null;
  /** Exactly these chunks are known to be in the space. */
  objects?: readonly string[];
}

/** Changes the record of a space, and fails when the device has gone over to another one. */
export const metaOf =
  (spaceId: string, change: (meta: SyncMeta) => Partial<SyncMeta>) =>
  (current: SyncMeta | null): SyncMeta => {
    if (current?.spaceId !== spaceId) throw new SyncError('SYNC_SPACE_MISMATCH', 'the device has left this space');
    return { ...current, ...change(current) };
  };

/** The version that this device stands at. */
export const baseOf = ({ baseGeneration, baseManifestDigest }: SyncMeta): VersionMark => ({
  generation: baseGeneration,
  digest: baseManifestDigest,
});

/** What the record says once a version is the base. */
export const atVersion = (manifest: SyncManifest, digest: string | null): Partial<SyncMeta> => ({
  baseGeneration: manifest.generation,
  baseManifest: manifest,
  baseManifestDigest: digest,
  baseEntryHashes: Object.fromEntries(manifest.entries.map((entry) => [entryKey(entry), entry.sha256])),
  unconfirmed: [],
});

export const chunksOf = ({ entries }: SyncManifest): string[] => [...new Set(entries.flatMap(({ chunks }) => chunks))];

/** An empty data set is one that was never used. */
export const isChangedSince =
  (hashes: Record<string, string>) => (entry: Pick<SyncEntry, 'kind' | 'name' | 'sha256'>) =>
    entry.sha256 !== EMPTY && entry.sha256 !== hashes[entryKey(entry)];

export function createSyncStore(name = 'halvenmoor_sync') {
  const open = recordDb<SyncSchema>({
    name,
    holds: 'work',
    version: 1,
    upgrade(db) {
      for (const store of STORES) if (!db.objectStoreNames.contains(store)) db.createObjectStore(store);
    },
  });

  async function addCopy<Store extends 'preserved' | 'conflicts'>(
    store: Store,
    copy: NewCopy<SyncSchema[Store]['value']>,
  ): Promise<string> {
    const transaction = (await open()).transaction(store, 'readwrite');
    const { store: copies } = transaction;
    const stored = newestFirst(await copies.getAll());
    const order = (stored[0]?.order ?? 0) + 1;
    const id = `${String(order).padStart(6, '0')}-${copy.at}`;
    const removed = store === 'preserved' ? stored.slice(KEPT_COPIES - 1) : [];
    await Promise.all([
      copies.put({ ...copy, id, order } as unknown as SyncSchema[Store]['value'], id),
      ...removed.map((old) => copies.delete(old.id)),
      transaction.done,
    ]);
    return id;
  }

  return {
    getMeta: async (): Promise<SyncMeta | null> => (await (await open()).get('meta', META)) ?? null,
    getStaging: async (): Promise<SyncStaging | null> => (await (await open()).get('staging', STAGING)) ?? null,
    getJournal: async (): Promise<SyncApplyJournal | null> => (await (await open()).get('journal', JOURNAL)) ?? null,

    async change({ meta, staging, journal, objects }: SyncChange): Promise<void> {
      const transaction = (await open()).transaction(['meta', 'staging', 'journal', 'objects'], 'readwrite');
      const stores = {
        meta: transaction.objectStore('meta'),
        staging: transaction.objectStore('staging'),
        journal: transaction.objectStore('journal'),
        objects: transaction.objectStore('objects'),
      };
      try {
        if (typeof meta === 'function') await stores.meta.put(meta((await stores.meta.get(META)) ?? null), META);
      } catch (error) {
        transaction.done.catch(() => {});
        transaction.abort();
        throw error;
      }
      const put = <Value>(
        store: { put(value: Value, key: string): Promise<unknown>; delete(key: string): Promise<unknown> },
        key: string,
        value: Value | null | undefined,
      ) => value !== undefined && (value === null ? store.delete(key) : store.put(value, key));
      await Promise.all([
        typeof meta !== 'function' && put(stores.meta, META, meta),
        put(stores.staging, STAGING, staging),
        put(stores.journal, JOURNAL, journal),
        objects && stores.objects.clear(),
        ...(objects ?? []).map((object) => stores.objects.put(1, object)),
        transaction.done,
      ]);
    },

    knownObjects: async (): Promise<Set<string>> => new Set(await (await open()).getAllKeys('objects')),
    addObject: async (object: string): Promise<void> => void (await (await open()).put('objects', 1, object)),

    /** Gives the new copy's id. Only the three newest are kept. */
    addPreserved: (copy: NewCopy<PreservedCopy>) => addCopy('preserved', copy),
    listPreserved: async () => newestFirst(await (await open()).getAll('preserved')),
    getPreserved: async (id: string) => (await (await open()).get('preserved', id)) ?? null,

    /** Kept until the user deletes it. */
    addConflict: (copy: NewCopy<ConflictCopy>) => addCopy('conflicts', copy),
    listConflicts: async () => newestFirst(await (await open()).getAll('conflicts')),
    getConflict: async (id: string) => (await (await open()).get('conflicts', id)) ?? null,
    deleteConflict: async (id: string): Promise<void> => (await open()).delete('conflicts', id),
  };
}

export type SyncStore = ReturnType<typeof createSyncStore>;

let appStore: SyncStore | undefined;
export function getSyncStore(): SyncStore {
  appStore ??= createSyncStore();
  return appStore;
}

/** For a device that turns sync on. */
export const newSyncMeta = (facts: Pick<SyncMeta, 'spaceId'> & Partial<SyncMeta>): SyncMeta => ({
  version: 1,
  enabled: true,
  provider: facts.collectionUrl?.startsWith('gdrive:') ? 'gdrive' : 'webdav',
  baseGeneration: 0,
  baseManifestDigest: null,
  baseManifest: null,
  baseEntryHashes: {},
  lastUploadAt: null,
  lastDownloadAt: null,
  createdPrefixes: [],
  applyFailures: null,
  replaceSpacePending: false,
  unconfirmed: [],
  ...facts,
});
