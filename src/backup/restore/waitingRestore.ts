// A restore runs right after the page has loaded, before the first screen: whatever the app does by itself could
// otherwise write between its first and its last change. Until then the checked content waits here.
import type { DBSchema } from 'idb';
import { recordDb, storedValue } from '../../platform';
import type { RestorePayload } from '../archive/content';

export interface WaitingRestore {
  payload: RestorePayload;
  /** Stands under the message of success. */
  note: string;
}

interface Waiting extends DBSchema {
  /** Null from the moment in which it begins until its undo journal is written. */
  restores: { key: string; value: WaitingRestore | null };
}

const NEXT = 'next';

const connect = recordDb<Waiting>({
  name: 'halvenmoor_restore_waiting',
  holds: 'cache',
  version: 1,
  upgrade: (db) => db.createObjectStore('restores'),
});

/**
 * What the next page tells: 'whole' when the restore was cut off and everything is as before, 'partly' when not all of it
 * could be put back, 'unguarded' when all went well but no backups are made here yet, else the message itself.
 */
export const restoreOutcome = storedValue({ key: 'halvenmoor:restore-undone:v1', read: String, fallback: '' });

export const waitingRestore = {
  put: async (restore: WaitingRestore) => (await connect()).put('restores', restore, NEXT),
  /** Gives it once: one that the page doesn't survive must not come back at every start. Null when that has happened. */
  async take(): Promise<WaitingRestore | null | undefined> {
    const db = await connect();
    const restore = await db.get('restores', NEXT);
    if (restore) await db.put('restores', null, NEXT);
    return restore;
  },
  remove: async () => (await connect()).delete('restores', NEXT),
};
