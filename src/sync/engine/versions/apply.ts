// Lets a received version take the place of this device's data, before any screen could show or change it. What only this
// device has is joined to it, and all is set aside first, so a kill at any step loses nothing: the next start goes on.

import { SyncError, type SyncErrorCode } from '../../../places';
import { hasErrorCode } from '../../../platform';
import type { DataContent, DataSetToJoin, JoinedDataSet } from '../../../storage';
import { entryKey, goesOnFrom, isJoined, type SyncManifest, sha256Hex } from '../../space';
import {
  atVersion,
  baseOf,
  chunksOf,
  fromStored,
  isChangedSince,
  newSyncMeta,
  type StoredEntry,
  type SyncEntry,
  type SyncMeta,
  type SyncStaging,
  type SyncStore,
  toStored,
} from './syncStore';

/** So often a version is tried by itself. */
const MAX_APPLY_FAILURES = 3;

export interface ApplyContext {
  store: SyncStore;
  readLocal(): Promise<StoredEntry[]>;
  validateEntry(entry: SyncEntry): Promise<void>;
  replace(entries: readonly SyncEntry[]): Promise<void>;
  contentOf(entry: SyncEntry): Promise<DataContent>;
  join(entry: DataSetToJoin): Promise<JoinedDataSet>;
  /** Null when nobody knows. */
  freeBytes(): Promise<number | null>;
  /** ISO time. */
  now(): string;
  deviceLabel: string;
  /** Phones store rows, so what they read back differs from what they received. */
  rebaseHashesFromLocal?: boolean;
}

export type ApplyOutcome =
  | { kind: 'none' }
  | { kind: 'dropped-stale'; generation: number }
  | { kind: 'failed'; code: SyncErrorCode; generation: number | null }
  | { kind: 'applied'; generation: number; conflictCopy: boolean };

/** The version was tried often enough. A newer one starts anew, and so does the user's own wish. */
export const hasGivenUp = (meta: SyncMeta | null, staging: SyncStaging | null): boolean =>
  staging !== null &&
  !staging.restoreLocalCopy &&
  meta?.applyFailures?.digest === staging.manifestDigest &&
  meta.applyFailures.count >= MAX_APPLY_FAILURES;

const sumOf = (entry: Pick<SyncEntry, 'kind' | 'name' | 'sha256'>) => `${entryKey(entry)} ${entry.sha256}`;

function holdSame(a: readonly StoredEntry[], b: readonly StoredEntry[]): boolean {
  const sums = new Set(a.map(sumOf));
  return a.length === b.length && b.every((entry) => sums.has(sumOf(entry)));
}

const readAll = async (entries: readonly StoredEntry[]): Promise<SyncEntry[]> => {
  const read: SyncEntry[] = [];
  for (const entry of entries) read.push(await fromStored(entry));
  return read;
};

async function checkStaged({ validateEntry }: ApplyContext, staging: SyncStaging): Promise<void> {
  for (const entry of await readAll(staging.entries)) {
    if (entry.kind === 'domain-db' && !entry.bytes.length)
      throw new SyncError('SYNC_ENTRY_INVALID', 'empty domain-db entry');
    await validateEntry(entry);
  }
}

/** Whether what the version lacks was deleted, or may be missing since another device went back to an older state. */
function stateOf(meta: SyncMeta | null, { manifest }: SyncStaging): DataSetToJoin['state'] {
  if (!manifest) return 'restored';
  const { joined_since: since } = manifest;
  if (!meta || since === undefined || !goesOnFrom(manifest, baseOf(meta))) return 'unsure';
  // Of a space that it has just joined it may know that this began with what it has.
  const beganWithOwn = meta.baseGeneration === 0 && Object.keys(meta.baseEntryHashes).length > 0;
  return beganWithOwn || since <= meta.baseGeneration + 1 ? 'newer' : 'unsure';
}

/** No data set that a device has begun anew is larger. Its file may be as large as one with a few short notes. */
const LARGEST_EMPTY = 2 ** 20;

/**
 * Whether the apply takes anything away that may be nowhere else. What can't be read counts. Where this device has no
 * text of its own, or it was joined, that is only a whole data set that became empty: the other device's disk may have
 * lost it.
 */
export async function losesContent(
  { contentOf }: Pick<ApplyContext, 'contentOf'>,
  staging: Pick<SyncStaging, 'entries'>,
  local: readonly StoredEntry[],
  hasOwn: boolean,
): Promise<boolean> {
  for (const staged of staging.entries) {
    const own = local.find((entry) => entryKey(entry) === entryKey(staged));
    const mayDiffer = !hasOwn || isJoined(staged);
    if (!own || own.sha256 === staged.sha256 || (mayDiffer && staged.file.size > LARGEST_EMPTY)) continue;
    try {
      const [before, after] = [await contentOf(await fromStored(own)), await contentOf(await fromStored(staged))];
      if (before.sum && (mayDiffer ? !after.sum : before.sum !== after.sum)) return true;
      if (!mayDiffer && before.categories.some((category) => !after.categories.includes(category))) return true;
    } catch {
      return true;
    }
  }
  return false;
}

/** Whether this device may have something that the version doesn't build on. */
const hasOwnText = (meta: SyncMeta | null, { manifest }: SyncStaging, local: readonly StoredEntry[]): boolean =>
  !manifest ||
  (meta !== null && !goesOnFrom(manifest, baseOf(meta))) ||
  local.some(isChangedSince(meta?.baseEntryHashes ?? {}));

/**
 * What is to take the place of this device's data: the version, with what only this device has in it. `conflicts` when both
 * have changed the same text, or something may be lost.
 */
export async function joinStaged(
  context: Pick<ApplyContext, 'join' | 'contentOf'>,
  staging: SyncStaging,
  meta: SyncMeta | null,
  local: readonly StoredEntry[],
): Promise<{ entries: StoredEntry[]; conflicts: boolean }> {
  const stateOfAll = stateOf(meta, staging);
  const isChanged = isChangedSince(meta?.baseEntryHashes ?? {});
  const find = (entries: readonly StoredEntry[] = [], entry: StoredEntry) =>
    entries.find((each) => entryKey(each) === entryKey(entry));
  const entries: StoredEntry[] = [];
  let isDoubled = false;
  for (const staged of staging.entries) {
    const own = find(local, staged);
    const state = staging.withAll?.includes(entryKey(staged)) ? 'newer' : stateOfAll;
    const isSettled = !own || own.sha256 === staged.sha256 || (state === 'newer' && !isChanged(own));
    if (isSettled || !isJoined(staged)) {
      entries.push(staged);
      continue;
    }
    const { kind, name } = staged;
    const before = state === 'restored' ? own.file : (find(staging.shared, staged)?.file ?? null);
    const joined = await context
      .join({ kind, name, own: own.file, others: staged.file, before, state })
      .catch((error): JoinedDataSet => {
        // Nothing can be read from what this device's disk has damaged: it is set aside whole.
        if (!hasErrorCode(error, 'SQLITE_CORRUPT', 'SQLITE_NOTADB')) throw error;
        return { file: null, isDoubled: true };
      });
    const { file } = joined;
    entries.push(file ? toStored({ kind, name, bytes: file, sha256: await sha256Hex(file) }) : staged);
    isDoubled ||= joined.isDoubled;
  }
  const conflicts =
    (isDoubled && stateOfAll !== 'restored') ||
    (await losesContent(context, { entries }, local, hasOwnText(meta, staging, local)));
  return { entries, conflicts };
}

/** The same data set aside twice is one copy. */
async function setAside(
  { store, deviceLabel, now }: ApplyContext,
  staging: SyncStaging,
  base: number,
  entries: StoredEntry[],
) {
  const isKept = (await store.listConflicts()).some((copy) => holdSame(copy.entries, entries));
  const copy = { fromGeneration: base, replacedBy: staging.generation, deviceLabel, at: now(), entries };
  if (!isKept) await store.addConflict(copy);
}

/** What this device had before the apply: in a copy that the journal names from now on. */
async function keepBefore(
  { store, now }: ApplyContext,
  staging: SyncStaging,
  base: number,
  local: StoredEntry[],
): Promise<StoredEntry[]> {
  const journal = await store.getJournal();
  const begun = journal?.generation === staging.generation ? await store.getPreserved(journal.copyId) : null;
  const known = new Set([...(begun?.entries ?? []), ...staging.entries].map(sumOf));
  // Else it was cut off among joined data sets, or somebody has worked on since.
  if (begun && local.every((entry) => known.has(sumOf(entry)))) return begun.entries;
  const [newest] = await store.listPreserved();
  const copyId =
    newest?.generation === base && holdSame(newest.entries, local)
      ? newest.id
      : await store.addPreserved({ generation: base, reason: 'before-apply', at: now(), entries: local });
  await store.change({ journal: { generation: staging.generation, state: 'started', at: now(), copyId } });
  return local;
}

async function takeBack(
  { store, replace }: ApplyContext,
  { manifestDigest: digest, restoreLocalCopy }: SyncStaging,
  before: readonly StoredEntry[],
): Promise<void> {
  const isBack = await readAll(before)
    .then(replace)
    .then(
      () => true,
      () => false,
    );
  const meta = await store.getMeta();
  const count = (meta?.applyFailures?.digest === digest ? meta.applyFailures.count : 0) + 1;
  await store.change({
    ...(meta && !restoreLocalCopy && { meta: { ...meta, applyFailures: { digest, count } } }),
    ...(isBack && { journal: null }),
    // The user can ask for the copy again.
    ...(isBack && restoreLocalCopy && { staging: null }),
  });
}

/** What counts as unchanged from now on. What was joined has yet to be sent. */
async function newBase(
  context: ApplyContext,
  manifest: SyncManifest,
  { manifestDigest, entries }: SyncStaging,
  joined: readonly StoredEntry[],
) {
  const base = atVersion(manifest, manifestDigest);
  if (context.rebaseHashesFromLocal) {
    const isSent = (entry: StoredEntry) => entry.sha256 === base.baseEntryHashes?.[entryKey(entry)];
    const replaced = new Set(entries.filter((entry) => joined.includes(entry) && isSent(entry)).map(entryKey));
    const local = await context.readLocal().catch(() => []);
    const own = local.filter((entry) => replaced.has(entryKey(entry)));
    Object.assign(base.baseEntryHashes ?? {}, Object.fromEntries(own.map((entry) => [entryKey(entry), entry.sha256])));
  }
  return base;
}

async function apply(context: ApplyContext, staging: SyncStaging, meta: SyncMeta | null): Promise<ApplyOutcome> {
  const { store, readLocal, replace, now } = context;
  const { generation, manifest } = staging;
  const failed = (code: SyncErrorCode): ApplyOutcome => ({ kind: 'failed', code, generation });
  try {
    await checkStaged(context, staging);
  } catch (error) {
    if (!hasErrorCode(error, 'SYNC_ENTRY_INVALID', 'SYNC_APP_UPDATE_REQUIRED')) throw error;
    await store.change({ staging: null, journal: null });
    return failed((error as SyncError).code);
  }

  const local = await readLocal();
  const size = [...staging.entries, ...local].reduce((sum, { file }) => sum + file.size, 0);
  const free = await context.freeBytes();
  if (free !== null && free < 2 * size) return failed('SYNC_STORAGE_FULL');

  const base = meta?.baseGeneration ?? 0;
  const before = await keepBefore(context, staging, base, local);
  const { entries, conflicts: conflictCopy } = await joinStaged(context, staging, meta, local);
  if (conflictCopy) await setAside(context, staging, base, before);
  try {
    await replace(await readAll(entries));
  } catch (error) {
    console.warn('[sync apply]', error);
    await takeBack(context, staging, before);
    return failed('SYNC_APPLY_FAILED');
  }
  const version = manifest && {
    meta: {
      ...(meta ?? newSyncMeta({ spaceId: manifest.space_id })),
      ...(await newBase(context, manifest, staging, entries)),
      lastDownloadAt: now(),
      applyFailures: null,
    },
    objects: chunksOf(manifest),
  };
  await store.change({ ...version, staging: null, journal: null });
  if (conflictCopy && staging.conflictId) await store.deleteConflict(staging.conflictId);
  return { kind: 'applied', generation: manifest ? generation : base, conflictCopy };
}

export async function applyStagedSync(context: ApplyContext): Promise<ApplyOutcome> {
  const { store } = context;
  const [staging, journal, meta] = [await store.getStaging(), await store.getJournal(), await store.getMeta()];
  if (!staging) {
    // Its copies stay.
    if (journal) await store.change({ journal: null });
    return journal && journal.generation > (meta?.baseGeneration ?? 0)
      ? { kind: 'failed', code: 'SYNC_APPLY_FAILED', generation: journal.generation }
      : { kind: 'none' };
  }
  if (!staging.approved) return { kind: 'none' };
  const { generation, manifest, manifestDigest } = staging;
  const isStale =
    manifest &&
    meta &&
    (generation < meta.baseGeneration ||
      manifestDigest === meta.baseManifestDigest ||
      manifest.space_id !== meta.spaceId);
  if (isStale) {
    await store.change({ staging: null, journal: null });
    return { kind: 'dropped-stale', generation };
  }
  if (hasGivenUp(meta, staging)) return { kind: 'failed', code: 'SYNC_APPLY_FAILED', generation };
  return apply(context, staging, meta);
}
