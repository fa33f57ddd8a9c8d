/*
 * Turns the revisions of sermons into JSON files named by a hash, reads such files back under
 * strict checks, and brings incoming ones into local storage. The file name is computed from the
 * record id and the revision, so decoding can compute it again and refuse a file whose content
 * belongs under another name. Decoded transfers are grouped by record id before they are applied;
 * the parent links then put each group in order, and storage gets one transfer after the other.
 */
import { fileExchangeTexts } from '../../i18n';
import { announce, type Cancelable, isPlainObject, parseJsonLoose, pickTexts } from '../../platform';
import { applyBrowserSermonTransfer, type SermonTransfer } from '../../storage';
import { type ChangeFileKind, sha256Text } from './changeFolder';

const FORMAT = 'halvenmoor.sermon-revision.v1';
export const MAX_REVISION_BYTES = 4 * 1024 * 1024;

/** Nothing removes them, so an archive of many years must fit. */
export const SERMON_REVISION_FILES: ChangeFileKind = {
  prefix: 'halvenmoor-revision-',
  pattern: /^halvenmoor-revision-[\da-f]{64}\.hvrev$/,
  most: 5000,
};

export interface SermonRevision {
  recordId: string;
  transfer: SermonTransfer;
}

/**
 * Hashing a JSON array keeps the border between the two parts: ["ab","c"] and ["a","bc"] give
 * different names, while joined text would be "abc" for both.
 */
export const revisionFileName = async (recordId: string, revision: string): Promise<string> =>
  `halvenmoor-revision-${await sha256Text(JSON.stringify([recordId, revision]))}.hvrev`;

export const encodeRevision = ({ recordId, transfer }: SermonRevision): string =>
  JSON.stringify({ format: FORMAT, recordId, transfer });

const isRevision = (value: unknown): value is string => typeof value === 'string' && /^[\da-f]{64}$/.test(value);

/**
 * Accepts just the exact form that `toISOString` writes. "2024-01-01" is a valid date but comes
 * back as "2024-01-01T00:00:00.000Z", so it is refused. The NaN test must come first, because
 * `toISOString` throws on an invalid date.
 */
function isTime(value: unknown): boolean {
  const time = new Date(String(value));
  return !Number.isNaN(time.getTime()) && time.toISOString() === value;
}

export async function decodeRevision(text: string, fileName: string): Promise<SermonRevision> {
  const value = parseJsonLoose(text);
  // Anything but a plain object becomes {}, so its fields are undefined and the check below
  // refuses them.
  const { format, recordId, transfer } = isPlainObject(value) ? value : {};
  const { kind, revision, parentRevision: parent, row, deletedAt } = isPlainObject(transfer) ? transfer : {};
  // The name is compared last, since hashing needs `recordId` and `revision` already proven to be
  // strings. A first revision has no parent, and none may be its own.
  const isSound =
    format === FORMAT &&
    typeof recordId === 'string' &&
    recordId.length > 0 &&
    recordId.length <= 512 &&
    isRevision(revision) &&
    (parent === undefined || (isRevision(parent) && parent !== revision)) &&
    (kind === 'record' ? isPlainObject(row) && row.id === recordId : kind === 'tombstone' && isTime(deletedAt)) &&
    (await revisionFileName(recordId, revision)) === fileName;
  if (!isSound) throw new Error(pickTexts(fileExchangeTexts).sermons.badRevision);
  return { recordId, transfer: transfer as unknown as SermonTransfer };
}

/** The revisions of one sermon from the oldest to the newest; null when they don't form a single chain. */
export function chainOf(transfers: readonly SermonTransfer[]): SermonTransfer[] | null {
  // Keyed by revision, so a transfer that came twice counts once.
  const byRevision = new Map(transfers.map((transfer) => [transfer.revision, transfer]));
  const parents = new Set(transfers.map(({ parentRevision }) => parentRevision));
  // The newest revision is the one that no other names as its parent. Two of them mean a fork;
  // none means a closed circle or empty input.
  const [head, second] = [...byRevision.values()].filter(({ revision }) => !parents.has(revision));
  if (!head || second) return null;
  const chain: SermonTransfer[] = [];
  let next: SermonTransfer | undefined = head;
  // Walks from the newest to its parents: C, B, A becomes [A, B, C]. A parent outside the set ends
  // the walk normally. The length limit stops a circle, which leaves `next` set, and a revision
  // that was not reached leaves the chain too short; both give null.
  for (; next && chain.length < byRevision.size; next = byRevision.get(next.parentRevision ?? '')) chain.unshift(next);
  return chain.length === byRevision.size && !next ? chain : null;
}

export interface InboundSermonCounts {
  applied: number;
  unchanged: number;
  conflicts: number;
}

/** Applies what continues the local state, and leaves a sermon alone that was changed on both sides. */
export async function applyInboundSermonRevisions(
  revisions: ReadonlyMap<string, readonly SermonTransfer[]>,
  { signal }: Cancelable = {},
): Promise<InboundSermonCounts> {
  const counts: InboundSermonCounts = { applied: 0, unchanged: 0, conflicts: 0 };
  try {
    for (const [recordId, transfers] of revisions) {
      // Stays "conflict" when there is no single chain, because the loop below then has no steps.
      let outcome: Awaited<ReturnType<typeof applyBrowserSermonTransfer>> = 'conflict';
      for (const transfer of chainOf(transfers) ?? []) {
        signal?.throwIfAborted();
        outcome = await applyBrowserSermonTransfer(recordId, transfer);
        // Counted per revision, while the other two counts go by a sermon's last outcome:
        // "unchanged", "applied", "applied" adds 2 to `applied` and nothing else.
        if (outcome === 'applied') counts.applied += 1;
      }
      if (outcome === 'conflict') counts.conflicts += 1;
      if (outcome === 'unchanged') counts.unchanged += 1;
    }
  } finally {
    // Also runs after an abort or an error, since the revisions applied until then are already
    // stored.
    if (counts.applied > 0) announce('halvenmoor:sermons-changed');
  }
  return counts;
}
