// A version of the user's data: which data sets it has, and of which chunks they are made.

import { SyncError } from '../../places';
import { isPlainObject } from '../../platform';
import { SYNC_CHUNK_SIZE, syncChunkCount, toHex } from './sealedObjects';

/** What travels, in one order on all devices. A new one stands last, and raises `READER_VERSION`. */
export const SYNC_ENTRIES = [
  { kind: 'domain-db', name: 'sermons' },
  { kind: 'domain-db', name: 'idea-bank' },
  { kind: 'domain-db', name: 'library' },
  { kind: 'domain-db', name: 'catalog' },
  { kind: 'json', name: 'research-records' },
  { kind: 'json', name: 'illustrations' },
  { kind: 'json', name: 'ostrel-drafts' },
  { kind: 'json', name: 'pellisand-drafts' },
] as const;

/** On a computer nobody writes into these, so a version takes their place whole. The others are joined. */
const WHOLE = ['library', 'catalog'];
export const isJoined = ({ name }: { name: string }): boolean => !WHOLE.includes(name);

export const entryKey = ({ kind, name }: { kind: string; name: string }): string => `${kind}/${name}`;
const keys = (): string[] => SYNC_ENTRIES.map(entryKey);
/** Those of the first release are in every version. What was added later is missing in the versions before. */
const FIRST_ENTRIES = 8;

export interface ManifestEntry {
  kind: string;
  name: string;
  size: number;
  sha256: string;
  chunks: string[];
  sqlite_user_version?: number;
}

export interface SyncManifest {
  format: 'halvenmoor.sync-manifest';
  version: 1;
  min_reader_version: number;
  space_id: string;
  generation: number;
  base_generation: number;
  /** The edit lease under which it was published; it only informs. */
  epoch: number;
  created_at: string;
  app_version: string;
  device: { label: string; platform: string };
  chunk_size: number;
  entries: ManifestEntry[];
  /** Marks of the versions that it goes on from, the newest first. Earlier releases wrote none. */
  ancestors?: string;
  /**
   * From this version on each goes on from the one before: whatever it lacks was deleted by the user. Earlier releases wrote
   * none, and theirs may have gone back to an older state.
   */
  joined_since?: number;
}

/** A version as a device remembers it. */
export interface VersionMark {
  generation: number;
  digest: string | null;
}

const FORMAT = 'halvenmoor.sync-manifest';
const VERSION = 1;
/** Programs that know a lower one ask for their update. */
const READER_VERSION = 1;
const LAST_GENERATION = 999_999_999_999;
const MANIFEST_LIMIT = 4 * 1024 * 1024;
const ENTRY_LIMIT = 512 * 1024 * 1024;
const TOTAL_LIMIT = 1024 * 1024 * 1024;
/** So many digits of a digest tell it from the others. */
const MARK = 8;
const ANCESTORS_KEPT = 4000;
const MANIFEST_NAME = /^m-(\d{12})-[\da-f]{8}\.hvsync$/;

const invalid = (what: string) => new SyncError('SYNC_MANIFEST_INVALID', `bad manifest: ${what}`);
const isWhole = (value: unknown, least: number, most = Number.MAX_SAFE_INTEGER): value is number =>
  Number.isSafeInteger(value) && (value as number) >= least && (value as number) <= most;
const isText = (value: unknown, least: number, most: number): value is string =>
  typeof value === 'string' && value.length >= least && value.length <= most;
const isHex = (value: unknown, digits: number): value is string =>
  typeof value === 'string' && value.length === digits && /^[\da-f]+$/.test(value);

/** What the version after this one says of its ancestors. */
export const ancestorsAfter = (digest: string | null, before = ''): string =>
  digest ? `${digest.slice(0, MARK)}${before}`.slice(0, MARK * ANCESTORS_KEPT) : '';

/**
 * Whether a version goes on from an earlier one: a service that lost its newest records counts others in their place. What
 * is too long ago to tell counts as its ancestor.
 */
export function goesOnFrom(
  { generation, ancestors = '' }: Pick<SyncManifest, 'generation' | 'ancestors'>,
  earlier: VersionMark,
): boolean {
  const at = (generation - earlier.generation - 1) * MARK;
  return at >= 0 && (earlier.digest === null || earlier.digest.startsWith(ancestors.slice(at, at + MARK)));
}

export interface ExpectedManifest {
  spaceId: string;
  generation: number;
}

function validateEntry(value: unknown): ManifestEntry {
  if (!isPlainObject(value) || !keys().includes(`${value.kind}/${value.name}`)) throw invalid('entry');
  const { kind, name, size, sha256, chunks, sqlite_user_version: userVersion } = value;
  if (!isWhole(size, 0)) throw invalid('size');
  if (size > ENTRY_LIMIT) throw new SyncError('SYNC_TOO_LARGE');
  const isSound =
    isHex(sha256, 64) &&
    (userVersion === undefined || isWhole(userVersion, 0, 2 ** 31 - 1)) &&
    Array.isArray(chunks) &&
    chunks.length === syncChunkCount(size) &&
    chunks.every((chunk) => isHex(chunk, 64));
  if (!isSound) throw invalid(`${kind}/${name}`);
  return {
    kind: String(kind),
    name: String(name),
    size,
    sha256,
    chunks: [...chunks],
    ...(userVersion !== undefined && { sqlite_user_version: userVersion }),
  };
}

/** Gives exactly the known fields, with the data sets in their order. */
export function validateSyncManifest(value: unknown, expected?: ExpectedManifest): SyncManifest {
  if (!isPlainObject(value) || value.format !== FORMAT || !Number.isSafeInteger(value.version)) throw invalid('format');
  const { version, min_reader_version: reader, space_id: spaceId, generation, epoch, device } = value;
  if ((version as number) > VERSION) throw new SyncError('SYNC_APP_UPDATE_REQUIRED');
  if (version !== VERSION || !isWhole(reader, 1)) throw invalid('version');
  if (reader > READER_VERSION) throw new SyncError('SYNC_APP_UPDATE_REQUIRED');
  if (!isHex(spaceId, 32)) throw invalid('space');
  if (expected && expected.spaceId !== spaceId) throw new SyncError('SYNC_SPACE_MISMATCH');
  if (!isWhole(generation, 1, LAST_GENERATION)) throw invalid('generation');
  if (expected && expected.generation !== generation) throw new SyncError('SYNC_GENERATION_MISMATCH');
  const { created_at: createdAt, app_version: appVersion, entries, ancestors, joined_since: joinedSince } = value;
  if (value.base_generation !== generation - 1 || !isWhole(epoch, 0)) throw invalid('base generation or epoch');
  if (!isText(createdAt, 1, 40) || Number.isNaN(Date.parse(createdAt))) throw invalid('time');
  if (!isText(appVersion, 1, 32)) throw invalid('app version');
  if (!isPlainObject(device) || !isText(device.label, 0, 80) || !isText(device.platform, 1, 16))
    throw invalid('device');
  if (value.chunk_size !== SYNC_CHUNK_SIZE) throw invalid('chunk size');
  if (ancestors !== undefined && !(typeof ancestors === 'string' && /^([\da-f]{8})*$/.test(ancestors)))
    throw invalid('ancestors');
  if (joinedSince !== undefined && !isWhole(joinedSince, 1, generation + 1)) throw invalid('joined since');
  if (!Array.isArray(entries)) throw invalid('entries');
  const byKey = new Map(entries.map(validateEntry).map((entry) => [entryKey(entry), entry]));
  const ordered = keys().flatMap((key) => byKey.get(key) ?? []);
  const isWholeSet = keys().every((key, at) => at >= FIRST_ENTRIES || byKey.has(key));
  if (ordered.length !== entries.length || !isWholeSet) throw invalid('an entry is missing or there twice');
  if (ordered.reduce((sum, { size }) => sum + size, 0) > TOTAL_LIMIT) throw new SyncError('SYNC_TOO_LARGE');
  return {
    format: FORMAT,
    version: VERSION,
    min_reader_version: reader,
    space_id: spaceId,
    generation,
    base_generation: generation - 1,
    epoch,
    created_at: createdAt,
    app_version: appVersion,
    device: { label: device.label, platform: device.platform },
    chunk_size: SYNC_CHUNK_SIZE,
    entries: ordered,
    ...(ancestors && { ancestors }),
    ...(joinedSince !== undefined && { joined_since: joinedSince }),
  };
}

interface ManifestFacts extends ExpectedManifest {
  epoch: number;
  createdAt: string;
  appVersion: string;
  device: SyncManifest['device'];
  entries: readonly ManifestEntry[];
  ancestors?: string;
  joinedSince: number;
}

export const buildSyncManifest = (facts: ManifestFacts): SyncManifest =>
  validateSyncManifest({
    format: FORMAT,
    version: VERSION,
    min_reader_version: READER_VERSION,
    space_id: facts.spaceId,
    generation: facts.generation,
    base_generation: facts.generation - 1,
    epoch: facts.epoch,
    created_at: facts.createdAt,
    app_version: facts.appVersion,
    device: facts.device,
    chunk_size: SYNC_CHUNK_SIZE,
    entries: facts.entries,
    ancestors: facts.ancestors,
    joined_since: facts.joinedSince,
  });

export function encodeSyncManifest(manifest: SyncManifest): Uint8Array<ArrayBuffer> {
  const bytes = new TextEncoder().encode(JSON.stringify(validateSyncManifest(manifest)));
  if (bytes.length > MANIFEST_LIMIT) throw new SyncError('SYNC_TOO_LARGE');
  return bytes;
}

export function decodeSyncManifest(bytes: Uint8Array, expected?: ExpectedManifest): SyncManifest {
  if (bytes.length > MANIFEST_LIMIT) throw new SyncError('SYNC_TOO_LARGE');
  let value: unknown;
  try {
    value = JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(bytes));
  } catch {
    throw invalid('not JSON');
  }
  return validateSyncManifest(value, expected);
}

/** The random end keeps two tries for one version apart. */
export function syncManifestFileName(
  generation: number,
  suffix = toHex(crypto.getRandomValues(new Uint8Array(4))),
): string {
  if (!isWhole(generation, 1, LAST_GENERATION)) throw new TypeError('generation out of range');
  if (!isHex(suffix, 8)) throw new TypeError('suffix must be 8 lowercase hex characters');
  return `m-${String(generation).padStart(12, '0')}-${suffix}.hvsync`;
}

/** Null for a name that is none. */
export function generationInName(name: string): number | null {
  const digits = MANIFEST_NAME.exec(name)?.[1];
  return digits ? Number(digits) : null;
}
