// How the browser's databases stand to the host's copy.
import { type IDBPDatabase, openDB } from 'idb';
import { allChanges, type Change, hasWorkCopy, LOG, LOGGED_VERSIONS, NEVER_SENT, SENT } from './changeLog';
import { type CopyHead, type CopyState, SETTINGS } from './copyFormat';

/** Null when the browser has none of this name. */
export async function openExistingDb(name: string): Promise<IDBPDatabase | null> {
  let isMissing = false;
  return openDB(name, undefined, {
    // Opening a missing database would create it.
    upgrade(_db, _old, _new, transaction) {
      isMissing = true;
      transaction.done.catch(() => {});
      transaction.abort();
    },
    blocking: (_old, _new, event) => (event.target as IDBDatabase).close(),
  }).catch((error) => {
    // A store that the browser is just closing refuses in the same way.
    if (isMissing) return null;
    throw error;
  });
}

/**
 * - same: it holds what the copy holds.
 * - ahead: it holds that, and changes that the copy doesn't have yet.
 * - behind: it is gone, or lacks changes that the copy has.
 * - apart: it lacks changes that the copy has, and has some that the copy never got. Neither may replace the other.
 */
export type Standing = 'same' | 'ahead' | 'behind' | 'apart';

interface Stand {
  standing: Standing;
  /** What the database remembers of a copy; nothing where the browser has lost it. */
  sent?: CopyState;
}

async function standOf(db: IDBPDatabase | null, head: CopyHead): Promise<Stand> {
  if (!db?.objectStoreNames.length) return { standing: 'behind' };
  const mark = head.databases[db.name]?.mark;
  if (!mark) return { standing: 'ahead' };
  if (!hasWorkCopy(db)) return { standing: 'apart', sent: NEVER_SENT };
  const { store } = db.transaction(LOG);
  const [copied, next, sent, changes]: [Change | undefined, unknown, CopyState | undefined, number] = await Promise.all(
    [
      store.get(mark.number),
      store.getKey(IDBKeyRange.bound(mark.number, Number.POSITIVE_INFINITY, true)),
      store.get(SENT),
      store.count(allChanges()),
    ],
  );
  if (copied?.word === mark.word) return { standing: next === undefined ? 'same' : 'ahead', sent };
  // The last change that was sent stays in the log. A new log without a word of a copy is that of a store that was lost.
  const isApart = sent && (sent.id !== head.id || sent.count > head.count || changes > 1);
  return { standing: isApart ? 'apart' : 'behind', sent };
}

export interface WorkDatabase extends Stand {
  name: string;
  db: IDBPDatabase | null;
}

/** Gives the task every database of work that the browser or the copy has, open until it ends. */
export async function withWorkDatabases<T>(head: CopyHead, task: (found: WorkDatabase[]) => T): Promise<Awaited<T>> {
  const logged = (await indexedDB.databases()).flatMap(({ name = '', version = 0 }) =>
    version > LOGGED_VERSIONS ? [name] : [],
  );
  const names = [...new Set([...logged, ...Object.keys(head.databases)])].filter((name) => name !== SETTINGS);
  const opening = names.map(openExistingDb);
  try {
    const found = names.map(async (name, i) => {
      const db = (await opening[i]) ?? null;
      return { name, db, ...(await standOf(db, head)) };
    });
    return await task(await Promise.all(found));
  } finally {
    for (const each of await Promise.allSettled(opening)) if (each.status === 'fulfilled') each.value?.close();
  }
}

export const anyStands = (found: readonly WorkDatabase[], standing: Standing): boolean =>
  found.some((each) => each.standing === standing);

/** Whether the browser has changes that would be lost if it took the copy's work. One database may lack what another has. */
export const standsApart = (found: readonly WorkDatabase[]): boolean =>
  anyStands(found, 'apart') || (anyStands(found, 'behind') && anyStands(found, 'ahead'));
