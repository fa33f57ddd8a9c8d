// A browser that has changes which the copy never got, while another one has written to the copy: its work is set aside in
// a folder of its own, the copy takes its place, and what only this browser had is joined to it.
import { type IDBPDatabase, type IDBPTransaction, unwrap, wrap } from 'idb';
import { getWorkCopyHost } from '../runtime/hosts';
import { checksumKey, putChecked } from '../settings/checkedValues';
import { allChanges, type Change, hasWorkCopy, LOG, SENT, workTransaction } from './changeLog';
import { type CopyState, type Entries, SETTINGS } from './copyFormat';
import { tellNotJoined, tellWhatWasJoined } from './copyNotices';
import { entryOf, type Pieces, sendPieces, valueOfEntry } from './entries';
import { type HostCopy, hostCopy } from './hostCopy';
import { joinedValue } from './joinedRecords';
import { entryName, placeOfEntry } from './packedValues';
import { sendTo } from './sendChanges';
import { openExistingDb, withWorkDatabases } from './standing';
import type { Settings } from './watchedSettings';

/** In the folder, by database, what the copy may never have got. */
const UNSENT = 'unsent entries';
const AFTER_LOSS = 'after a loss';

interface Unsent {
  names: string[];
  /** When both were the same. */
  since: number;
}

async function unsentIn(db: IDBPDatabase): Promise<Unsent> {
  const transaction = db.transaction([...db.objectStoreNames]);
  const log = transaction.objectStore(LOG);
  const [changes, sent]: [Change[], CopyState | undefined] = await Promise.all([
    log.getAll(allChanges()),
    log.get(SENT),
  ]);
  const names = new Set<string>();
  // The first one was sent, unless nothing ever was.
  for (const { store, key } of sent?.id ? changes.slice(1) : changes) {
    if (!db.objectStoreNames.contains(store)) continue;
    const keys = key === undefined ? await transaction.objectStore(store).getAllKeys() : [key];
    for (const each of keys) names.add(entryName(store, each));
  }
  return { names: [...names], since: sent?.sentAt ?? 0 };
}

/**
 * All that this browser holds goes to a folder of its own. Nothing in the browser changes. `isAfterLoss` when it had lost
 * its stores, and the running app has stored something in new ones.
 */
export async function setApart(host: HostCopy, settings: Settings, token: string, isAfterLoss: boolean): Promise<void> {
  const folder = hostCopy(token, await host.beginToJoin());
  const head = await folder.head();
  await withWorkDatabases(head, async (found) => {
    const all = found.flatMap(({ db }) => (db && hasWorkCopy(db) ? [db] : []));
    const unsent = await Promise.all(all.map(async (db) => [db.name, await unsentIn(db)] as const));
    const pieces: Pieces = new Map();
    const entries: Entries = [];
    for (const [name, found] of unsent) entries.push([name, await entryOf(found, pieces)]);
    await sendPieces(folder, pieces);
    const mark = { number: 0, word: isAfterLoss ? AFTER_LOSS : '' };
    const more = { [UNSENT]: { mark, version: 1, stores: [], entries } };
    await sendTo(folder, head, all, settings, more);
  });
}

export interface WorkToJoin {
  /** When the database was the same in both. */
  since(database: string): number;
  /** What this browser had in the database; with `onlyUnsent`, of it only what the copy may never have got. */
  values(
    database: string,
    options?: { onlyUnsent?: boolean },
  ): AsyncGenerator<{ store: string; key: IDBValidKey; value: unknown }>;
}

async function openFolder(folder: HostCopy) {
  const { databases } = await folder.head();
  const { number = 0, word = '' } = databases[UNSENT]?.mark ?? {};
  const unsent = new Map<string, Unsent>();
  for (const [name, entry] of await folder.entries(UNSENT)) {
    const found = (await valueOfEntry(folder, entry)).value as Unsent | string[];
    // Older releases kept one time for all.
    unsent.set(name, Array.isArray(found) ? { names: found, since: number } : found);
  }
  async function* values(database: string, { onlyUnsent = false } = {}) {
    const names = unsent.get(database)?.names;
    const wanted = onlyUnsent && names ? new Set(names) : null;
    for (const [name, entry] of await folder.entries(database)) {
      if (wanted && !wanted.has(name)) continue;
      const [store, key] = placeOfEntry(name);
      yield { store, key, value: (await valueOfEntry(folder, entry)).value };
    }
  }
  const names = Object.keys(databases).filter((name) => name !== UNSENT && name !== SETTINGS);
  const work: WorkToJoin = { since: (database) => unsent.get(database)?.since ?? 0, values };
  return { work, databases: names, isAfterLoss: word === AFTER_LOSS };
}

async function joinDatabase(work: WorkToJoin, name: string): Promise<number> {
  const db = await openExistingDb(name);
  if (!db) return 0;
  let joined = 0;
  try {
    for await (const { store, key, value } of work.values(name, { onlyUnsent: true })) {
      if (value === undefined || !db.objectStoreNames.contains(store)) continue;
      const next = joinedValue(value, await db.get(store, key), work.since(name));
      if (next === undefined) continue;
      const isChecked = typeof key === 'string' && (await db.getKey(store, checksumKey(key))) !== undefined;
      const begun = wrap(workTransaction(unwrap(db), [store]));
      const transaction = begun as unknown as IDBPTransaction<unknown, string[], 'readwrite'>;
      const target = transaction.objectStore(store);
      const put = isChecked
        ? putChecked(target, key, next)
        : target.put(next, target.keyPath === null ? key : undefined);
      await Promise.all([put, transaction.done]);
      joined++;
    }
  } finally {
    db.close();
  }
  return joined;
}

/**
 * Joins what stood apart, before any store is read. `joinFiles` does it for databases that only their owner can read, and
 * gives how many records it added and the databases that it has seen to.
 */
export async function joinWorkApart(
  joinFiles: (work: WorkToJoin) => Promise<{ joined: number; databases: readonly string[] }>,
  onBegin: () => void,
): Promise<void> {
  const token = getWorkCopyHost()?.token();
  if (!token) return;
  async function joinFolder(folder: HostCopy): Promise<void> {
    const { work, databases, isAfterLoss } = await openFolder(folder);
    if (databases.length) {
      onBegin();
      const files = await joinFiles(work);
      let count = files.joined;
      for (const database of databases)
        if (!files.databases.includes(database)) count += await joinDatabase(work, database);
      // The user knows of the loss, and has worked in no other browser.
      if (!isAfterLoss) joined += count;
    }
    await folder.joined();
  }
  let joined = 0;
  for (const name of await hostCopy(token).toJoin())
    await joinFolder(hostCopy(token, name)).catch(async (error) => {
      console.warn('[work to join]', error);
      // Another browser may have joined it at the same time. Else it stays, and the next start tries again.
      if ((await hostCopy(token).toJoin()).includes(name)) tellNotJoined(name);
    });
  tellWhatWasJoined(joined);
}
