import { isPlainObject, parseJsonLoose, storedValue } from '../platform';

export const RESET_MARKER_KEY = 'halvenmoor:onepass:reset:v1';

const marker = storedValue({ key: RESET_MARKER_KEY, read: (text) => text, fallback: '' });

/**
 * Call before storing a connection, a sign-in, a key or a backup place: the one-time reset would take them for
 * leftovers of an earlier release and wipe them. False when the store refused; then don't store either.
 */
export const spareFromOnePassReset = (): boolean =>
  marker.get() !== '' || marker.set(JSON.stringify({ v: 1, doneAt: new Date().toISOString() }));

/** Clears the sync key that the reset had to keep, being the only one of its kind. `clear` does nothing unless it may go. */
export async function dropKeptSyncKey(clear: () => Promise<boolean>): Promise<void> {
  const kept = parseJsonLoose(marker.get());
  if (isPlainObject(kept) && kept.syncKeyKept === true && (await clear()))
    marker.set(JSON.stringify({ ...kept, syncKeyKept: false }));
}
