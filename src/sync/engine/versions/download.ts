import { SyncError } from '../../../places';
import { hasErrorCode } from '../../../platform';
import type { DataSetToJoin, JoinedDataSet } from '../../../storage';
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
  join(entry: DataSetToJoin): Promise<JoinedDataSet>;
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
  /** Null where the service has counted others since. */
  digest: string | null;
}

export async function fetchSyncManifest(
  { keys, provider }: Pick<DownloadContext, 'keys' | 'provider'>,
  { spaceId, generation, name, digest }: Published,
): Promise<SyncManifest> {
  if (generationInName(name) !== generation) throw new SyncError('SYNC_MANIFEST_INVALID', 'manifest name mismatch');
  const sealed = await provider.getManifest(spaceId, name);
  if (!sealed) throw new SyncError('SYNC_OBJECT_MISSING', 'manifest missing');
  if (digest && (await sha256Hex(sealed)) !== digest) throw new SyncError('SYNC_MANIFEST_DIGEST_MISMATCH');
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

async function readEntry(
  { validateEntry }: DownloadContext,
  { kind, name, size, sha256, chunks: names }: ManifestEntry,
  chunks: ReadonlyMap<string, Uint8Array>,
): Promise<StoredEntry> {
  const bytes = joinSyncChunks(
    names.flatMap((each) => chunks.get(each) ?? []),
    size,
  );
  if (kind === 'domain-db' && !size) throw new SyncError('SYNC_ENTRY_INVALID', 'empty domain-db entry');
  if ((await sha256Hex(bytes)) !== sha256) throw new SyncError('SYNC_ENTRY_INVALID', 'entry hash mismatch');
  const entry = { kind, name, bytes, sha256 };
  await validateEntry(entry);
  return toStored(entry);
}

async function receive(
  context: DownloadContext,
  published: Published & { digest: string },
  fromLabel: string | null,
  meta: SyncMeta | null,
): Promise<SyncStaging & { manifest: SyncManifest }> {
  const manifest = await fetchSyncManifest(context, published);
  const local = await context.readLocal();
  const { differing, before } = compare(meta, manifest, local);
  const chunksIn = (entries: readonly ManifestEntry[]) => entries.flatMap((entry) => entry.chunks);
  const chunks = await gatherChunks(context, chunksIn(differing), chunksIn(before), local);

  const entries: SyncStaging['entries'] = [];
  for (const entry of differing) entries.push(await readEntry(context, entry, chunks));
  const shared = before
    .filter((entry) => entry.chunks.every((name) => chunks.has(name)))
    .map(({ kind, name, sha256, chunks: names }): StoredEntry => {
      const parts = names.flatMap((each) => (chunks.get(each) ?? []) as Uint8Array<ArrayBuffer>);
      return { kind, name, sha256, file: new Blob(parts) };
    });
  const staging = {
    generation: manifest.generation,
    approved: false,
    createdAt: context.now(),
    manifest,
    entries,
    shared,
    manifestDigest: published.digest,
    fromLabel,
  };
  return withMissed(context, staging, meta);
}

/** So many missed versions are looked through, the newest ones. */
const MISSED_READ = 50;

/** The versions that were sent after this device's own and before a newer one; its own first, the newer one last. */
async function versionsUpTo(newest: SyncManifest, base: SyncManifest, context: DownloadContext) {
  const { keys, provider, signal } = context;
  const names = (await provider.listManifests?.(keys.spaceId).catch(() => [])) ?? [];
  const missed = names
    .map((name) => ({ spaceId: keys.spaceId, name, generation: generationInName(name) ?? 0, digest: null }))
    .filter(({ generation }) => generation > base.generation && generation < newest.generation)
    .sort((a, b) => a.generation - b.generation);
  const versions = [base];
  for (const version of missed.slice(-MISSED_READ)) {
    signal?.throwIfAborted();
    const manifest = await fetchSyncManifest(context, version).catch(() => null);
    if (manifest) versions.push(manifest);
  }
  return [...versions, newest];
}

/** What several versions have of a data set, the oldest first. Null for `joined` when the newest one holds all of it. */
async function joinVersions(context: DownloadContext, sets: readonly ManifestEntry[]) {
  const read: StoredEntry[] = [];
  // Each version has most chunks of the one before.
  const received = new Map<string, Uint8Array>();
  let joined: Uint8Array<ArrayBuffer> | null = null;
  for (const set of sets) {
    context.signal?.throwIfAborted();
    const chunks = await gatherChunks({ ...context, received }, [], set.chunks, []);
    const others = await readEntry(context, set, chunks).catch((error) => {
      // The space may have lost what only an older version needs.
      if (set === sets.at(-1)) throw error;
    });
    if (!others) continue;
    const before = read.at(-1)?.file;
    if (before) {
      const own: Blob = joined ? new Blob([joined]) : before;
      joined = (await context.join({ ...others, own, others: others.file, before, state: 'unsure' })).file;
    }
    read.push(others);
  }
  return { first: read[0], joined };
}

/**
 * An earlier release that goes back to a backup sends the older state alone, and what it had sent just before is in no later
 * version. So the versions that this device has missed are joined one by one, as if it had been there.
 */
async function withMissed(
  context: DownloadContext,
  staging: SyncStaging & { manifest: SyncManifest },
  meta: SyncMeta | null,
): Promise<SyncStaging & { manifest: SyncManifest }> {
  const { manifest } = staging;
  const base = meta?.baseManifest;
  if (!base || !goesOnFrom(manifest, baseOf(meta))) return staging;
  if ((manifest.joined_since ?? manifest.generation) <= base.generation + 1) return staging;
  const versions = await versionsUpTo(manifest, base, context);
  const byKey = (files: readonly StoredEntry[] = []) => new Map(files.map((entry) => [entryKey(entry), entry]));
  const [entries, shared] = [byKey(staging.entries), byKey(staging.shared)];
  const withAll: string[] = [];
  for (const { kind, name } of manifest.entries.filter(isJoined)) {
    const key = entryKey({ kind, name });
    const sets = versions
      .flatMap((version) => version.entries.filter((entry) => entryKey(entry) === key))
      .filter(({ sha256 }, at, all) => sha256 !== all[at - 1]?.sha256);
    if (sets.length < 3) continue;
    const { first, joined: bytes } = await joinVersions(context, sets);
    if (bytes) entries.set(key, toStored({ kind, name, bytes, sha256: await sha256Hex(bytes) }));
    if (!first || first.sha256 !== sets[0]?.sha256) continue;
    shared.set(key, first);
    withAll.push(key);
  }
  return { ...staging, entries: [...entries.values()], shared: [...shared.values()], withAll };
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
