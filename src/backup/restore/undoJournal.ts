// What a restore is about to replace. It lies here from before the first write until all is new or all is old again.
import type { DBSchema } from 'idb';
import { recordDb } from '../../platform';

/** By the name of their section. */
export type Snapshots = Record<string, unknown>;

interface Journal extends DBSchema {
  snapshots: { key: string; value: Snapshots };
}

const [OPEN, GIVEN_UP] = ['open', 'given up'];

const connect = recordDb<Journal>({
  name: 'halvenmoor_restore_undo',
  holds: 'work',
  version: 1,
  upgrade: (db) => db.createObjectStore('snapshots'),
});

export const undoJournal = {
  /** Undefined when no restore was cut off. */
  async read(): Promise<Snapshots | undefined> {
    const db = await connect();
    return (await db.get('snapshots', GIVEN_UP)) ? undefined : db.get('snapshots', OPEN);
  },
  async write(snapshots: Snapshots): Promise<void> {
    const writing = (await connect()).transaction('snapshots', 'readwrite');
    await Promise.all([writing.store.put(snapshots, OPEN), writing.store.delete(GIVEN_UP), writing.done]);
  },
  remove: async () => (await connect()).delete('snapshots', OPEN),
  /** Stays for an expert, but is never put back: by then the user has worked on. A mark needs no room for a second copy. */
  giveUp: async () => (await connect()).put('snapshots', { at: new Date().toISOString() }, GIVEN_UP),
};
