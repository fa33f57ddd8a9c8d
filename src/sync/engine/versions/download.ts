import { SyncError } from '../../../places';
import type { EditLease } from '../../lease';
import {
  decodeSyncManifest,
  entryKey,
  generationInName,
  joinSyncChunks,
  manifestLabel,
  objectLabel,
  openSyncBlob,
  readSyncChunk,
  type SyncKeys,
  type SyncManifest,
  type SyncProvider,
  sha256Hex,
  syncObjectName,
} from '../../space';
import { hasGivenUp } from './apply';
import { chunkNamesOf } from './chunkNames';
import { adoptOwnVersion, inGroups, isAtBase } from './publish';
import {
  atVersion,
  chunksOf,
  metaOf,
  type StoredEntry,
  type SyncEntry,
  type SyncStaging,
  type SyncStore,
  toStored,
} from './syncStore';

export interface DownloadContext {
  keys: SyncKeys;
  provider: SyncProvider;
  store: SyncStore;
  readLocal(): Promise<StoredEntry[]>;
  /** Fails when a data set isn't sound. */
  validateEntry(entry: SyncEntry): Promise<void>;
  /** ISO time. */
  now(): string;
  /** The chunks that tries before this one have fetched, by their names. */
  received?: Map<string, Uint8Array>;
  /** Once aborted, nothing is staged any more. */
  signal?: AbortSignal;
}

export type DownloadOutcome =
  | { kind: 'nothing-published' }
  | { kind: 'up-to-date'; generation: number }
  /** This device had all of it already, and stands there now. */
  | { kind: 'same'; generation: number }
  | { kind: 'staged'; generation: number; fromLabel: string | null };

interface Published {
  spaceId: string;
  generation: number;
  name: string;
  digest: string;
}

export async function fetchSyncManifest(
  { keys, provider }: Pick<DownloadContext, 'keys' | 'provider'>,
  { spaceId, generation, name, digest }: Published,
): Promise<SyncManifest> {
  if (generationInName(name) !== generation) throw new SyncError('SYNC_MANIFEST_INVALID', 'manifest name mismatch');
  const sealed = await provider.getManifest(spaceId, name);
  if (!sealed) throw new SyncError('SYNC_OBJECT_MISSING', 'manifest missing');
  if ((await sha256Hex(sealed)) !== digest) throw new SyncError('SYNC_MANIFEST_DIGEST_MISMATCH');
  const bytes = await openSyncBlob(keys, 'manifest', manifestLabel(generation), sealed);
  return decodeSyncManifest(bytes, { spaceId, generation });
}

async function fetchSyncObject({ keys, provider }: DownloadContext, name: string): Promise<Uint8Array> {
  const sealed = await provider.getObject(keys.spaceId, name);
  if (!sealed) throw new SyncError('SYNC_OBJECT_MISSING', 'chunk missing');
  const chunk = await openSyncBlob(keys, 'object', objectLabel(name), sealed).catch((error) => {
    throw error.code === 'SYNC_APP_UPDATE_REQUIRED' ? error : new SyncError('SYNC_OBJECT_CORRUPT');
  });
  if ((await syncObjectName(keys, chunk)) !== name) throw new SyncError('SYNC_OBJECT_CORRUPT', 'chunk name mismatch');
  return chunk;
}

/** All wanted chunks: from this device where it has them, else from the space. */
async function gatherChunks(context: DownloadContext, wanted: Set<string>, local: readonly StoredEntry[]) {
  const { received = new Map<string, Uint8Array>(), signal } = context;
  for (const name of [...received.keys()]) if (!wanted.has(name)) received.delete(name);
  const chunks = new Map(received);
  for (const { file } of local)
    for (const [index, name] of (await chunkNamesOf(context.keys, file)).entries())
      if (wanted.has(name) && !chunks.has(name)) chunks.set(name, await readSyncChunk(file, index));
  const missing = [...wanted].filter((name) => !chunks.has(name));
  await inGroups(missing, async (name) => {
    signal?.throwIfAborted();
    received.set(name, await fetchSyncObject(context, name));
  });
  return new Map([...chunks, ...received]);
}

async function receive(context: DownloadContext, published: Published, fromLabel: string | null) {
  const manifest = await fetchSyncManifest(context, published);
  const local = await context.readLocal();
  const hashes = new Map(local.map((entry) => [entryKey(entry), entry.sha256]));
  const differing = manifest.entries.filter((entry) => hashes.get(entryKey(entry)) !== entry.sha256);
  const chunks = await gatherChunks(context, new Set(differing.flatMap((entry) => entry.chunks)), local);

  const entries: SyncStaging['entries'] = [];
  for (const { kind, name, size, sha256, chunks: names } of differing) {
    const bytes = joinSyncChunks(
      names.flatMap((each) => chunks.get(each) ?? []),
      size,
    );
    if (kind === 'domain-db' && !size) throw new SyncError('SYNC_ENTRY_INVALID', 'empty domain-db entry');
    if ((await sha256Hex(bytes)) !== sha256) throw new SyncError('SYNC_ENTRY_INVALID', 'entry hash mismatch');
    const entry = { kind, name, bytes, sha256 };
    await context.validateEntry(entry);
    entries.push(toStored(entry));
  }
  return {
    generation: manifest.generation,
    approved: false,
    createdAt: context.now(),
    manifest,
    entries,
    manifestDigest: published.digest,
    fromLabel,
  } satisfies SyncStaging;
}

/** Fetches a newer version and lays it aside until the user agrees. This device's data stays as it is. */
export async function downloadSyncGeneration(context: DownloadContext, lease: EditLease): Promise<DownloadOutcome> {
  const { keys, store, signal } = context;
  const { space_id: spaceId, published_generation: generation, manifest_name: name, manifest_digest: digest } = lease;
  if (!spaceId || !name || !digest) return { kind: 'nothing-published' };
  if (spaceId !== keys.spaceId) throw new SyncError('SYNC_SPACE_MISMATCH');
  const meta = await adoptOwnVersion(store, lease);
  const base = meta?.baseGeneration ?? 0;
  if (generation < base || isAtBase(meta, lease)) return { kind: 'up-to-date', generation: base };

  const staged = await store.getStaging();
  // Nothing may take the place of a version that is half applied, unless that was given up.
  if ((await store.getJournal()) && !hasGivenUp(meta, staged))
    throw new SyncError('SYNC_APPLY_FAILED', 'apply journal is pending; download waits');
  if (staged?.generation === generation && staged.manifestDigest === digest && !staged.restoreLocalCopy)
    return { kind: 'staged', generation, fromLabel: staged.fromLabel };
  const staging = await receive(context, { spaceId, generation, name, digest }, lease.published_by_label);
  signal?.throwIfAborted();
  if (!staging.entries.length) {
    const { manifest } = staging;
    const base = { ...atVersion(manifest, digest), lastDownloadAt: context.now(), applyFailures: null };
    await store.change({
      meta: metaOf(spaceId, () => base),
      objects: chunksOf(manifest),
      staging: null,
      journal: null,
    });
    return { kind: 'same', generation };
  }
  await store.change({ staging });
  context.received?.clear();
  return { kind: 'staged', generation, fromLabel: staging.fromLabel };
}
