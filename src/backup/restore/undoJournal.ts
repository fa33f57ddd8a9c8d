// What a restore is about to replace. It lies here from before the first write until all is new or all is old again.
import type { DBSchema } from 'idb';
import { recordDb } from '../../platform';

/** By the name of their section. */
export type Snapshots = Record<string, unknown>;

interface Journal extends DBSchema {
  snapshots: { key: string; value: Snapshots };
}

const OPEN = 'open';

const connect = recordDb<Journal>({
  name: 'halvenmoor_restore_undo',
  holds: 'work',
  version: 1,
  upgrade: (db) => db.createObjectStore('snapshots'),
});

export const undoJournal = {
  read: async () => (await connect()).get('snapshots', OPEN),
  write: async (snapshots: Snapshots) => (await connect()).put('snapshots', snapshots, OPEN),
  remove: async () => (await connect()).delete('snapshots', OPEN),
  /** Kept for an expert, but never put back: by then the user has worked on. */
  async setAside(snapshots: Snapshots): Promise<void> {
    const kept = (await connect()).put('snapshots', snapshots, `unfinished ${new Date().toISOString()}`);
    await kept.finally(undoJournal.remove);
  },
};
