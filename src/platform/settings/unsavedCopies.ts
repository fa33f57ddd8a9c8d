import type { DBSchema } from 'idb';
import { announce } from '../events';
import { recordDb } from './recordDb';

interface Schema<Copy> extends DBSchema {
  copies: { key: string; value: Copy };
  notes: { key: string; value: Copy };
}

interface Options {
  store?: 'copies' | 'notes';
  keyPath?: string;
}

/** What was typed but not saved yet, kept where it outlives a closed window or a crash. The save that holds it forgets it. */
export function unsavedCopies<Copy>(name: string, { store = 'copies', keyPath = 'id' }: Options = {}) {
  const database = recordDb<Schema<Copy>>({
    name,
    holds: 'work',
    version: 1,
    upgrade: (db) => db.createObjectStore(store, { keyPath }),
  });
  return {
    async keep(copy: Copy): Promise<void> {
      announce('halvenmoor:work-typed');
      const writing = (await database()).transaction(store, 'readwrite');
      const put = writing.store.put(copy);
      // Left to itself the transaction waits for the page's next turn, which a closing page doesn't have.
      writing.commit();
      await Promise.all([put, writing.done]);
    },
    forget: async (id: string): Promise<void> => (await database()).delete(store, id),
    all: async (): Promise<Copy[]> => (await database()).getAll(store),
  };
}
