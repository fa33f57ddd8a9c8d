import { fileExchangeTexts } from '../../i18n';
import { type Cancelable, pickTexts, wait, withWindowLock } from '../../platform';
import {
  acknowledgeBrowserSermonTransfer,
  continueUploadedSermonTransfer,
  listPendingBrowserSermonChanges,
  readPendingBrowserSermonTransfer,
  type SermonTransfer,
} from '../../storage';
import {
  type ChangeFile,
  type ChangeFolder,
  type Creation,
  openText,
  openWithAny,
  PassingFailure,
  sealText,
} from './changeFolder';
import {
  applyInboundSermonRevisions,
  decodeRevision,
  encodeRevision,
  type InboundSermonCounts,
  MAX_REVISION_BYTES,
  revisionFileName,
  type SermonRevision,
} from './sermonRevisions';

const MOST_SEALED_BYTES = MAX_REVISION_BYTES + 128;
const MOST_DOWNLOADED_BYTES = 256 * 1024 * 1024;
const MOST_TRIES = 3;
const FIRST_WAIT_MS = 500;
const LONGEST_WAIT_MS = 30_000;

export interface SermonOutboxCounts {
  acknowledged: number;
  /** Changed again meanwhile: the newer change is sent next time. */
  superseded: number;
  deferred: number;
  blocked: number;
}

/** "exists" never comes out: the file there is this revision, or the change is blocked. */
async function upload(
  folder: ChangeFolder,
  revision: SermonRevision,
  recoveryKey: string,
  { signal }: Cancelable,
): Promise<Creation> {
  const text = encodeRevision(revision);
  if (new TextEncoder().encode(text).length > MAX_REVISION_BYTES) return { status: 'blocked' };
  const name = await revisionFileName(revision.recordId, revision.transfer.revision);
  const created = await folder.create(name, await sealText(text, recoveryKey), { signal });
  if (created.status !== 'exists') return created;
  // Deleted for good, a sermon has the revision that it had in the trash, but no parent.
  const isSameDeletion = async (there: string) =>
    revision.transfer.kind === 'tombstone' && (await decodeRevision(there, name)).transfer.kind === 'tombstone';
  try {
    for (const file of await folder.find(name, { signal })) {
      const there = await openText(await folder.read(file, MOST_SEALED_BYTES, { signal }), recoveryKey);
      if (there !== text && !(await isSameDeletion(there))) return { status: 'blocked' };
    }
    return { status: 'stored' };
  } catch (error) {
    signal?.throwIfAborted();
    return { status: error instanceof TypeError || error instanceof PassingFailure ? 'retry' : 'blocked' };
  }
}

/** Sends every queued change of a sermon. What can't go now stays in the queue. */
export function uploadSermonChanges(
  folder: ChangeFolder,
  recoveryKey: string,
  { signal }: Cancelable = {},
): Promise<SermonOutboxCounts> {
  async function send(change: Awaited<ReturnType<typeof listPendingBrowserSermonChanges>>[number]) {
    for (let attempt = 0; ; attempt++) {
      signal?.throwIfAborted();
      const transfer = await readPendingBrowserSermonTransfer(change);
      if (!transfer) return 'superseded';
      const { status, retryAfterMs } = await upload(folder, { recordId: change.record_id, transfer }, recoveryKey, {
        signal,
      });
      signal?.throwIfAborted();
      if (status === 'stored') {
        if (await acknowledgeBrowserSermonTransfer(change)) return 'acknowledged';
        await continueUploadedSermonTransfer(change);
        return 'superseded';
      }
      if (status !== 'retry') return 'blocked';
      const asked = Number.isFinite(retryAfterMs) ? Number(retryAfterMs) : 0;
      if (attempt + 1 >= MOST_TRIES || asked > LONGEST_WAIT_MS) return 'deferred';
      await wait(Math.max(FIRST_WAIT_MS * 2 ** attempt, asked), { signal });
    }
  }
  return withWindowLock(
    'halvenmoor:sermon-outbox',
    async () => {
      const counts: SermonOutboxCounts = { acknowledged: 0, superseded: 0, deferred: 0, blocked: 0 };
      for (const change of await listPendingBrowserSermonChanges()) counts[await send(change)] += 1;
      return counts;
    },
    { signal },
  );
}

/** One refused request must not end the reading of hundreds of files. */
async function readPatiently(folder: ChangeFolder, file: ChangeFile, { signal }: Cancelable): Promise<Blob> {
  for (let attempt = 1; ; attempt++)
    try {
      return await folder.read(file, MOST_SEALED_BYTES, { signal });
    } catch (error) {
      if (!(error instanceof PassingFailure) || attempt === MOST_TRIES) throw error;
      await wait(FIRST_WAIT_MS * 2 ** attempt, { signal });
    }
}

/** `unopened` counts the files that none of the keys opens: they don't keep the others away. */
export async function downloadSermonChanges(
  folder: ChangeFolder,
  keys: readonly string[],
  { signal }: Cancelable = {},
): Promise<InboundSermonCounts & { unopened: number }> {
  const t = pickTexts(fileExchangeTexts).sermons;
  const revisions = new Map<string, SermonTransfer[]>();
  const textsByName = new Map<string, string>();
  let unopened = 0;
  let bytes = 0;
  for (const file of await folder.list({ signal })) {
    signal?.throwIfAborted();
    const sealed = await readPatiently(folder, file, { signal });
    bytes += sealed.size;
    if (bytes > MOST_DOWNLOADED_BYTES) throw new Error(t.tooMuch);
    const text = await openWithAny(sealed, keys);
    if (text === null) {
      unopened += 1;
      continue;
    }
    const known = textsByName.get(file.name);
    if (known !== undefined && known !== text) throw new Error(t.twoContents);
    if (known !== undefined) continue;
    textsByName.set(file.name, text);
    const { recordId, transfer } = await decodeRevision(text, file.name);
    revisions.set(recordId, [...(revisions.get(recordId) ?? []), transfer]);
  }
  return { ...(await applyInboundSermonRevisions(revisions, { signal })), unopened };
}
