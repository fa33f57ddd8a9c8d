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

/** In the folder, the names of the entries that the copy may never have got, by database. Its mark is the time since when. */
const UNSENT = 'unsent entries';

async function unsentNames(db: IDBPDatabase): Promise<{ names: string[]; sentAt: number }> {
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
  return { names: [...names], sentAt: sent?.sentAt ?? 0 };
}

/** All that this browser holds goes to a folder of its own. Nothing in the browser changes. */
export async function setApart(host: HostCopy, settings: Settings, token: string): Promise<void> {
  const folder = hostCopy(token, await host.beginToJoin());
  const head = await folder.head();
  await withWorkDatabases(head, async (found) => {
    const all = found.flatMap(({ db }) => (db && hasWorkCopy(db) ? [db] : []));
    const unsent = await Promise.all(all.map(async (db) => [db.name, await unsentNames(db)] as const));
    const pieces: Pieces = new Map();
    const entries: Entries = [];
    for (const [name, { names }] of unsent) entries.push([name, await entryOf(names, pieces)]);
    await sendPieces(folder, pieces);
    const number = Math.max(0, ...unsent.map(([, { sentAt }]) => sentAt));
    const more = { [UNSENT]: { mark: { number, word: '' }, version: 1, stores: [], entries } };
    await sendTo(folder, head, all, settings, more);
  });
}

export interface WorkToJoin {
  /** When both were the same. */
  since: number;
  /** What this browser had in the database; with `onlyUnsent`, of it only what the copy may never have got. */
  values(
    database: string,
    options?: { onlyUnsent?: boolean },
  ): AsyncGenerator<{ store: string; key: IDBValidKey; value: unknown }>;
}

async function openFolder(folder: HostCopy): Promise<{ work: WorkToJoin; databases: string[] }> {
  const { databases } = await folder.head();
  const unsent = new Map(await folder.entries(UNSENT));
  async function* values(database: string, { onlyUnsent = false } = {}) {
    const names = unsent.get(database);
    const wanted = onlyUnsent && names ? new Set((await valueOfEntry(folder, names)).value as string[]) : null;
    for (const [name, entry] of await folder.entries(database)) {
      if (wanted && !wanted.has(name)) continue;
      const [store, key] = placeOfEntry(name);
      yield { store, key, value: (await valueOfEntry(folder, entry)).value };
    }
  }
  const names = Object.keys(databases).filter((name) => name !== UNSENT && name !== SETTINGS);
  return { work: { since: databases[UNSENT]?.mark.number ?? 0, values }, databases: names };
}

async function joinDatabase(work: WorkToJoin, name: string): Promise<number> {
  const db = await openExistingDb(name);
  if (!db) return 0;
  let joined = 0;
  try {
    for await (const { store, key, value } of work.values(name, { onlyUnsent: true })) {
      if (value === undefined || !db.objectStoreNames.contains(store)) continue;
      const next = joinedValue(value, await db.get(store, key), work.since);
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
    const { work, databases } = await openFolder(folder);
    if (databases.length) {
      onBegin();
      const files = await joinFiles(work);
      joined += files.joined;
      for (const database of databases)
        if (!files.databases.includes(database)) joined += await joinDatabase(work, database);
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
