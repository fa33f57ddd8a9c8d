// A restore writes everything several times over. On a full disk it could neither end nor be taken back.
import { freeBytes, isAbortError, isFullDisk } from '../../platform';
import type { RestorePayload } from '../archive/content';
import { refusal } from '../archive/refusal';

/** For what the databases write beside the data itself. */
const RESERVE = 16 * 2 ** 20;

/** What the value takes in a browser's store, at most. */
export function sizeOf(value: unknown): number {
  if (typeof value === 'string') return 2 * value.length;
  if (typeof value !== 'object' || value === null) return 8;
  if (value instanceof Blob) return value.size;
  if (ArrayBuffer.isView(value)) return value.byteLength;
  let size = 8;
  const parts = value instanceof Map ? value : Array.isArray(value) ? value.entries() : Object.entries(value);
  for (const [name, part] of parts) size += sizeOf(name) + sizeOf(part);
  return size;
}

/** It waits for the next page, is written there, and goes into the program's copy. */
export const restoreRoom = (payload: RestorePayload): number => 3 * sizeOf(payload);

const inMegabytes = (bytes: number) => Math.ceil(bytes / 2 ** 20);

/** Says how much room is missing; null when there is enough, or nobody knows. */
export async function missingRoom(bytes: number) {
  const [needed, free] = [bytes + RESERVE, await freeBytes()];
  return free === null || free >= needed
    ? null
    : refusal('DISK_FULL', { needed: inMegabytes(needed), free: inMegabytes(free) });
}

export async function requireRoom(bytes: number): Promise<void> {
  const missing = await missingRoom(bytes);
  if (missing) throw missing;
}

/** For a disk that was full although `missingRoom` finds none: the browser may keep its data on another one. */
export const browserDiskIsFull = (bytes: number, cause?: unknown) =>
  refusal('BROWSER_DISK_FULL', { needed: inMegabytes(bytes + RESERVE) }, cause);

/** Something else may have taken the room meanwhile, and some failures don't tell that it was the reason. */
export const isForWantOfRoom = async (error: unknown): Promise<boolean> =>
  isFullDisk(error) || Boolean(await missingRoom(0));

/** Why a write of so many bytes failed, with the room that it wants where that was the reason. */
export async function whyNotWritten(error: unknown, bytes: number, isFull?: boolean): Promise<unknown> {
  if (isFull ?? (await isForWantOfRoom(error))) return (await missingRoom(bytes)) ?? browserDiskIsFull(bytes, error);
  // Nobody cancels such a write: the browser has closed its store.
  return isAbortError(error) ? refusal('WRITE_STOPPED', {}, error) : error;
}
