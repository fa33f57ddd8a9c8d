import { SyncError } from '../../../places';
import { hasErrorCode } from '../../../platform';
import type { EditLease } from '../../lease';
import {
  decodeSyncManifest,
  entryKey,
  generationInName,
  goesOnFrom,
  isJoined,
  joinSyncChunks,
  type ManifestEntry,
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
  baseOf,
  chunksOf,
  metaOf,
  type StoredEntry,
  type SyncEntry,
  type SyncMeta,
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

/** All wanted chunks: from this device where it has them, else from the space. `optional` ones may be missing there. */
async function gatherChunks(
  context: DownloadContext,
  needed: readonly string[],
  optional: readonly string[],
  local: readonly StoredEntry[],
) {
  const wanted = new Set([...needed, ...optional]);
  const { received = new Map<string, Uint8Array>(), signal } = context;
  for (const name of [...received.keys()]) if (!wanted.has(name)) received.delete(name);
  const chunks = new Map(received);
  for (const { file } of local)
    for (const [index, name] of (await chunkNamesOf(context.keys, file)).entries())
      if (wanted.has(name) && !chunks.has(name)) chunks.set(name, await readSyncChunk(file, index));
  const missing = [...wanted].filter((name) => !chunks.has(name));
  await inGroups(missing, async (name) => {
    signal?.throwIfAborted();
    const chunk = await fetchSyncObject(context, name).catch((error) => {
      if (needed.includes(name) || !hasErrorCode(error, 'SYNC_OBJECT_MISSING', 'SYNC_OBJECT_CORRUPT')) throw error;
    });
    if (chunk) received.set(name, chunk);
  });
  return new Map([...chunks, ...received]);
}

/** The data sets of which a version has other ones than this device, and what both had of each when they were the same. */
function compare(meta: SyncMeta | null, manifest: SyncManifest, local: readonly StoredEntry[]) {
  const base = (meta && goesOnFrom(manifest, baseOf(meta)) && meta.baseManifest?.entries) || [];
  const known = new Map(base.map((entry) => [entryKey(entry), entry]));
  const hashes = new Map(local.map((entry) => [entryKey(entry), entry.sha256]));
  // What only this device has changed stays.
  const differing = manifest.entries.filter((entry) => {
    const key = entryKey(entry);
    return ![hashes.get(key), known.get(key)?.sha256].includes(entry.sha256);
  });
  return { differing, before: differing.filter(isJoined).flatMap((entry) => known.get(entryKey(entry)) ?? []) };
}

async function receive(
  context: DownloadContext,
  published: Published,
  fromLabel: string | null,
  meta: SyncMeta | null,
): Promise<SyncStaging & { manifest: SyncManifest }> {
  const manifest = await fetchSyncManifest(context, published);
  const local = await context.readLocal();
  const { differing, before } = compare(meta, manifest, local);
  const chunksIn = (entries: readonly ManifestEntry[]) => entries.flatMap((entry) => entry.chunks);
  const chunks = await gatherChunks(context, chunksIn(differing), chunksIn(before), local);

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
  const shared = before
    .filter((entry) => entry.chunks.every((name) => chunks.has(name)))
    .map(({ kind, name, sha256, chunks: names }): StoredEntry => {
      const parts = names.flatMap((each) => (chunks.get(each) ?? []) as Uint8Array<ArrayBuffer>);
      return { kind, name, sha256, file: new Blob(parts) };
    });
  return {
    generation: manifest.generation,
    approved: false,
    createdAt: context.now(),
    manifest,
    entries,
    shared,
    manifestDigest: published.digest,
    fromLabel,
  };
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
  const staging = await receive(context, { spaceId, generation, name, digest }, lease.published_by_label, meta);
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
