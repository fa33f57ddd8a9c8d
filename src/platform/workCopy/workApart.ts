// A browser that has changes which the copy never got, while another one has written to the copy: its work is set aside in
// a folder of its own, the copy takes its place, and what only this browser had is joined to it.
import { type IDBPTransaction, openDB, unwrap, wrap } from 'idb';
import { getWorkCopyHost } from '../runtime/hosts';
import { checksumKey, isChecksumKey, putChecked } from '../settings/checkedValues';
import { hasWorkCopy, LOGGED_VERSIONS, prepareLog, workTransaction } from './changeLog';
import { beforeName, type Entry, SETTINGS } from './copyFormat';
import { tellNotJoined, tellWhatWasJoined } from './copyNotices';
import { valueOfEntry } from './entries';
import { type HostCopy, hostCopy } from './hostCopy';
import { joinedValue } from './joinedRecords';
import { placeOfEntry } from './packedValues';
import { sendTo } from './sendChanges';
import { openExistingDb, withWorkDatabases } from './standing';
import type { Settings } from './watchedSettings';

/** In the folder, marks the work of an app that had lost its stores. */
const AFTER_LOSS = 'after a loss';

/** Work of a release that kept no copy yet has no log, without which nothing is sent. */
async function addMissingLogs(host: HostCopy): Promise<void> {
  const { databases } = await host.head();
  for (const { name = '', version = 0 } of await indexedDB.databases()) {
    if (!(name in databases) || version > LOGGED_VERSIONS) continue;
    const db = await openDB(name, version + LOGGED_VERSIONS, {
      upgrade: (_db, _old, _new, transaction) => prepareLog(unwrap(transaction), true),
    });
    db.close();
  }
}

/**
 * All that this browser holds goes to a folder of its own. No work in the browser changes. `isAfterLoss` when it had lost
 * its stores, and the running app has stored something in new ones.
 */
export async function setApart(host: HostCopy, settings: Settings, token: string, isAfterLoss: boolean): Promise<void> {
  await addMissingLogs(host);
  // What an app puts into new stores by itself is no change to what the lost ones held.
  const folder = hostCopy(token, await host.beginToJoin(isAfterLoss ? '' : settings.browser));
  const head = await folder.head();
  const mark = { mark: { number: 0, word: '' }, version: 1, stores: [], entries: [] };
  await withWorkDatabases(head, async (found) => {
    const all = found.flatMap(({ db }) => (db && hasWorkCopy(db) ? [db] : []));
    await sendTo(folder, head, all, settings, isAfterLoss ? { [AFTER_LOSS]: mark } : {});
  });
}

interface StoredEntry {
  store: string;
  key: IDBValidKey;
  value: unknown;
}

export interface WorkToJoin {
  /** What this browser had in the database. */
  values(database: string): AsyncGenerator<StoredEntry>;
  /** What it had when the copy got all that it had last. */
  valuesBefore(database: string): AsyncGenerator<StoredEntry>;
  /** Of its values only what it had changed since the copy got it, each with what it was then. */
  changes(database: string): AsyncGenerator<StoredEntry & { before: unknown }>;
}

async function openFolder(folder: HostCopy) {
  const { databases } = await folder.head();
  const read = async (entry?: Entry) => entry && (await valueOfEntry(folder, entry)).value;
  async function* values(database: string) {
    for (const [name, entry] of await folder.entries(database)) {
      const [store, key] = placeOfEntry(name);
      yield { store, key, value: await read(entry) };
    }
  }
  async function* changes(database: string) {
    const before = new Map(await folder.entries(beforeName(database)));
    for (const [name, entry] of await folder.entries(database)) {
      if (JSON.stringify(entry) === JSON.stringify(before.get(name))) continue;
      const [store, key] = placeOfEntry(name);
      yield { store, key, value: await read(entry), before: await read(before.get(name)) };
    }
  }
  const work: WorkToJoin = { values, valuesBefore: (database) => values(beforeName(database)), changes };
  const names = Object.keys(databases).filter(
    (name) => ![SETTINGS, AFTER_LOSS, 'unsent entries'].includes(name) && !name.startsWith(beforeName('')),
  );
  return { work, databases: names, isAfterLoss: AFTER_LOSS in databases };
}

async function joinDatabase(work: WorkToJoin, name: string): Promise<number> {
  const db = await openExistingDb(name);
  if (!db) return 0;
  let joined = 0;
  try {
    for await (const { store, key, value, before } of work.changes(name)) {
      if (value === undefined || !db.objectStoreNames.contains(store)) continue;
      const other = await db.get(store, key);
      // A checksum goes with its value.
      if (other !== undefined && typeof key === 'string' && isChecksumKey(key)) continue;
      const next = joinedValue(value, other, before);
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
