import { SyncError } from '../../../places';
import type { EditLease } from '../../lease';
import {
  ancestorsAfter,
  buildSyncManifest,
  encodeSyncManifest,
  entryKey,
  type ManifestEntry,
  manifestLabel,
  objectLabel,
  openSyncBlob,
  readSyncChunk,
  type SyncKeys,
  type SyncManifest,
  type SyncProvider,
  type SyncServer,
  sealSyncBlob,
  sha256Hex,
  syncManifestFileName,
} from '../../space';
import { chunkNamesOf } from './chunkNames';
import { putSpaceRecord } from './spaceRecord';
import { atVersion, chunksOf, metaOf, type StoredEntry, type SyncMeta, type SyncStore } from './syncStore';

const SIDE_BY_SIDE = 3;
/** Versions whose answer may still come. */
const UNCONFIRMED_KEPT = 5;

export interface PublishRequest {
  keys: SyncKeys;
  store: SyncStore;
  provider: SyncProvider;
  server: SyncServer;
  /** Of the lease that this device holds. */
  epoch: number;
  readSnapshot(): Promise<StoredEntry[]>;
  device: SyncManifest['device'];
  appVersion: string;
  /** Whether to look for each chunk of the newest version in the space, and to send again what was deleted there. */
  mendsSpace?: boolean;
  /** ISO time. */
  now(): string;
  /** Hears every record that the service gives. */
  onLease?(lease: EditLease): void;
}

export type PublishOutcome =
  | { kind: 'published'; generation: number; uploadedObjects: number }
  | { kind: 'unchanged'; generation: number }
  | { kind: 'skipped'; reason: 'not-enabled' | 'space-mismatch' | 'apply-pending' | 'not-mine' };

/**
 * When an answer was lost, the service may have this device's own version all the same. Then that is its base, and there
 * is nothing to fetch.
 */
export async function adoptOwnVersion(store: SyncStore, lease: EditLease): Promise<SyncMeta | null> {
  const meta = await store.getMeta();
  const own = meta?.unconfirmed.find(({ digest }) => digest === lease.manifest_digest);
  if (!meta || !own || lease.space_id !== meta.spaceId) return meta;
  const { manifest, digest } = own;
  const change = { ...atVersion(manifest, digest), replaceSpacePending: false, lastUploadAt: manifest.created_at };
  await store.change({ meta: metaOf(meta.spaceId, () => change), objects: chunksOf(manifest) });
  return { ...meta, ...change };
}

/** A number alone doesn't tell: a service that lost its newest records counts them anew. */
export const isAtBase = (meta: SyncMeta | null, lease: EditLease): boolean =>
  lease.published_generation === (meta?.baseGeneration ?? 0) &&
  lease.manifest_digest === (meta?.baseManifestDigest ?? null);

function checkStanding(request: PublishRequest, lease: EditLease, meta: SyncMeta): void {
  if (lease.epoch !== request.epoch) throw new SyncError('SYNC_LEASE_LOST', 'sync lease epoch changed');
  if (lease.space_id && lease.space_id !== meta.spaceId && !meta.replaceSpacePending)
    throw new SyncError('SYNC_SPACE_MISMATCH');
  // A new space follows whatever the account has.
  if (meta.replaceSpacePending) return;
  if (lease.published_generation < meta.baseGeneration) throw new SyncError('SYNC_SERVER_BEHIND');
  if (!isAtBase(meta, lease)) throw new SyncError('SYNC_GENERATION_MISMATCH');
}

interface Upload {
  name: string;
  file: Blob;
  /** The chunk's place in the file. */
  index: number;
}

/** The entry of a data set that has changed, and the chunks that the space may lack. */
async function cut(keys: SyncKeys, { kind, name, file, sha256 }: StoredEntry, uploads: Map<string, Upload>) {
  const chunks = await chunkNamesOf(keys, file);
  for (const [index, object] of chunks.entries()) uploads.set(object, { name: object, file, index });
  return { kind, name, size: file.size, sha256, chunks } satisfies ManifestEntry;
}

/** A cut upload can leave half a file under the name, and no version may refer to that. */
async function putChunk({ keys, provider }: PublishRequest, { name, file, index }: Upload): Promise<void> {
  const { spaceId } = keys;
  const blob = await sealSyncBlob(keys, 'object', objectLabel(name), await readSyncChunk(file, index));
  if ((await provider.putObject(spaceId, name, blob)) === 'created' || provider.kind === 'gdrive') return;
  const stored = await provider.getObject(spaceId, name);
  const isWhole =
    stored &&
    (await openSyncBlob(keys, 'object', objectLabel(name), stored).then(
      () => true,
      () => false,
    ));
  if (isWhole) return;
  await provider.removeDamaged(spaceId, name);
  await provider.putObject(spaceId, name, blob);
}

/** The next few begin when those before them have ended. */
export async function inGroups<Item>(items: readonly Item[], task: (item: Item) => Promise<void>): Promise<void> {
  for (let at = 0; at < items.length; at += SIDE_BY_SIDE) {
    const group = await Promise.allSettled(items.slice(at, at + SIDE_BY_SIDE).map(task));
    const failed = group.find((result) => result.status === 'rejected');
    if (failed) throw failed.reason;
  }
}

/** The chunks of a version that the space has no more. */
async function findDeleted({ keys, provider }: PublishRequest, version: SyncManifest): Promise<Set<string>> {
  const deleted = new Set<string>();
  await inGroups(chunksOf(version), async (name) => {
    if ((await provider.objectExists?.(keys.spaceId, name)) === false) deleted.add(name);
  });
  return deleted;
}

async function uploadAll(request: PublishRequest, uploads: readonly Upload[], known: readonly string[]) {
  const { keys, provider, store } = request;
  if (uploads.length) await provider.ensureSpaceFolders(keys.spaceId);
  const wanted = new Set(uploads.map(({ name }) => name.slice(0, 2)));
  const prefixes = [...wanted].filter((prefix) => !known.includes(prefix));
  await inGroups(prefixes, (prefix) => provider.ensureObjectPrefix(keys.spaceId, prefix));
  await inGroups(uploads, async (upload) => {
    await putChunk(request, upload);
    await store.addObject(upload.name);
  });
  return [...known, ...prefixes].sort();
}

/**
 * Sends what has changed and lets the service count it as the next version. Others see it only then, when all that it
 * needs is in the space. Whatever fails on the way leaves this device where it was.
 */
export async function publishSyncGeneration(request: PublishRequest): Promise<PublishOutcome> {
  const { keys, store, provider, server, epoch } = request;
  const { spaceId } = keys;
  const before = await store.getMeta();
  if (!before?.enabled) return { kind: 'skipped', reason: 'not-enabled' };
  if (before.spaceId !== spaceId) return { kind: 'skipped', reason: 'space-mismatch' };
  if (await store.getStaging()) return { kind: 'skipped', reason: 'apply-pending' };

  const lease = await server.fetchSyncLease();
  request.onLease?.(lease);
  if (!lease.mine) return { kind: 'skipped', reason: 'not-mine' };
  const meta = (await adoptOwnVersion(store, lease)) ?? before;
  checkStanding(request, lease, meta);

  const isLost =
    lease.manifest_name !== null &&
    meta.baseManifest !== null &&
    !(await provider.manifestExists(spaceId, lease.manifest_name));
  if (isLost) {
    await store.change({ objects: [] });
    await putSpaceRecord(provider, keys, request);
  }
  const { baseManifest } = meta;
  const deleted = request.mendsSpace && baseManifest && !isLost ? await findDeleted(request, baseManifest) : new Set();

  const entries = await request.readSnapshot();
  if (entries.some(({ kind, file }) => kind === 'domain-db' && !file.size))
    throw new SyncError('SYNC_ENTRY_INVALID', 'empty domain-db entry is not uploaded');
  const keptOf = (entry: StoredEntry) => baseManifest?.entries.find((each) => entryKey(each) === entryKey(entry));
  const hasChanged = (entry: StoredEntry) =>
    isLost ||
    !baseManifest ||
    entry.sha256 !== meta.baseEntryHashes[entryKey(entry)] ||
    keptOf(entry)?.chunks.some((name) => deleted.has(name));
  if (!entries.some(hasChanged)) return { kind: 'unchanged', generation: meta.baseGeneration };

  const uploads = new Map<string, Upload>();
  const next: ManifestEntry[] = [];
  for (const entry of entries) {
    const kept = keptOf(entry);
    if (hasChanged(entry)) next.push(await cut(keys, entry, uploads));
    else if (kept) next.push(kept);
    else throw new SyncError('SYNC_MANIFEST_INVALID', 'base manifest entry is missing');
  }
  const baseGeneration = meta.replaceSpacePending ? lease.published_generation : meta.baseGeneration;
  const generation = baseGeneration + 1;
  // Before anything is sent: it also finds what is too large.
  const manifest = buildSyncManifest({
    spaceId,
    generation,
    epoch,
    createdAt: request.now(),
    appVersion: request.appVersion,
    device: request.device,
    entries: next,
    ancestors: ancestorsAfter(meta.baseManifestDigest, meta.baseManifest?.ancestors),
    // The first of a new space has none before it.
    joinedSince: meta.baseManifest ? (meta.baseManifest.joined_since ?? generation) : generation + 1,
  });
  const known = await store.knownObjects();
  const missing = [...uploads.values()].filter(({ name }) => !known.has(name) || deleted.has(name));
  const createdPrefixes = await uploadAll(request, missing, meta.createdPrefixes);

  const sealed = await sealSyncBlob(keys, 'manifest', manifestLabel(generation), encodeSyncManifest(manifest));
  const digest = await sha256Hex(sealed);
  const manifestName = syncManifestFileName(generation);
  await provider.putManifest(spaceId, manifestName, sealed);
  await store.change({
    meta: metaOf(spaceId, ({ unconfirmed }) => ({
      createdPrefixes,
      unconfirmed: [...unconfirmed, { digest, manifest }].slice(-UNCONFIRMED_KEPT),
    })),
  });
  const answer = await server.publish({
    epoch,
    baseGeneration,
    spaceId,
    manifestName,
    manifestDigest: digest,
    replaceSpace: meta.replaceSpacePending,
  });
  await store.change({
    meta: metaOf(spaceId, () => ({
      ...atVersion(manifest, digest),
      lastUploadAt: request.now(),
      replaceSpacePending: false,
    })),
    objects: chunksOf(manifest),
  });
  request.onLease?.(answer);
  return { kind: 'published', generation, uploadedObjects: missing.length };
}
