import { deleteDB, type IDBPDatabase, openDB } from 'idb';
import { type Change, LOG, SENT } from './changeLog';
import { type CopiedDatabase, type CopyHead, type CopyState, type Entries, piecesOf, SETTINGS } from './copyFormat';
import { forEachAFewAtOnce, valueOfEntry } from './entries';
import type { HostCopy } from './hostCopy';
import { entryName, goesWith, placeOfEntry } from './packedValues';
import { anyStands, openExistingDb, withWorkDatabases } from './standing';
import type { Settings } from './watchedSettings';

/** So many pieces, or small values, are fetched and stored at a time. */
const BATCH = 250;

interface StoredValue {
  store: string;
  key: IDBValidKey;
  value: unknown;
}

async function fetchValues(host: HostCopy, entries: Entries) {
  const values: StoredValue[] = [];
  let isWhole = true;
  await forEachAFewAtOnce(entries, async ([name, entry]) => {
    const [store, key] = placeOfEntry(name);
    const fetched = await valueOfEntry(host, entry);
    isWhole &&= fetched.isWhole;
    if (fetched.value !== undefined) values.push({ store, key, value: fetched.value });
  });
  return { values, isWhole };
}

/** Not through `recordDb`: what comes from the copy is no change to send to it. */
async function putValues(db: IDBPDatabase, values: readonly StoredValue[]): Promise<void> {
  const transaction = db.transaction([...db.objectStoreNames], 'readwrite', { durability: 'strict' });
  const writes = values
    .filter(({ store }) => db.objectStoreNames.contains(store))
    .map(({ store, key, value }) => {
      const target = transaction.objectStore(store);
      return target.put(value, target.keyPath === null ? key : undefined);
    });
  await Promise.all([...writes, transaction.done]);
}

function* batchesOf(entries: Entries): Generator<Entries> {
  let batch: Entries = [];
  let size = 0;
  for (const each of entries) {
    batch.push(each);
    size += each[1].flat().length;
    if (size < BATCH) continue;
    yield batch;
    [batch, size] = [[], 0];
  }
  yield batch;
}

const createDatabase = (name: string, { version, stores }: CopiedDatabase) =>
  openDB(name, version, {
    upgrade(db) {
      db.createObjectStore(LOG, { autoIncrement: true });
      for (const { name, indexes, ...options } of stores) {
        const store = db.createObjectStore(name, options);
        for (const { name, keyPath, ...options } of indexes) store.createIndex(name, keyPath, options);
      }
    },
  });

/** What the browser still has of the values that the disk has damaged in the copy, each with what goes with it. */
async function readSpares(host: HostCopy, db: IDBPDatabase): Promise<StoredValue[]> {
  const entries = await host.entries(db.name);
  const damaged = new Set<string>();
  await forEachAFewAtOnce(entries, async ([name, entry]) => {
    for (const digest of piecesOf(entry)) if (!(await host.piece(digest))) return damaged.add(name);
  });
  const spares: StoredValue[] = [];
  for (const [name] of damaged.size ? entries : []) {
    if (![...damaged].some((each) => goesWith(name, each))) continue;
    const [store, key] = placeOfEntry(name);
    // The browser may have lost it, too.
    const value = db.objectStoreNames.contains(store) ? await db.get(store, key).catch(() => undefined) : undefined;
    if (value !== undefined) spares.push({ store, key, value });
  }
  return spares;
}

interface Replaced {
  name: string;
  copied: CopiedDatabase;
  spares: readonly StoredValue[];
}

async function fillDatabase(host: HostCopy, head: CopyHead, { name, copied, spares }: Replaced): Promise<boolean> {
  const db = await createDatabase(name, copied);
  try {
    let isWhole = true;
    for (const batch of batchesOf(await host.entries(name))) {
      const fetched = await fetchValues(host, batch);
      isWhole &&= fetched.isWhole;
      await putValues(db, fetched.values);
    }
    await putValues(db, spares);
    // Last of all: until its log has the mark, the next start takes the database for lost and begins again.
    await putValues(db, [
      { store: LOG, key: copied.mark.number, value: { word: copied.mark.word, store: '' } satisfies Change },
      { store: LOG, key: SENT, value: { id: head.id, count: head.count } satisfies CopyState },
    ]);
    return isWhole;
  } finally {
    db.close();
  }
}

const textOf = ({ key, value }: { key: IDBValidKey; value: unknown }): [string, string] => [String(key), String(value)];

export interface BroughtBack {
  settings: Settings['values'];
  /** The settings as this browser had sent them last. */
  settingsBefore: Settings['values'];
  /** False when the disk has damaged the copy too. */
  isWhole: boolean;
}

/** Where the browser has lost work, makes all its databases what the copy says. The settings are for the page to store. */
export async function bringBack(host: HostCopy, browser: string): Promise<BroughtBack> {
  const head = await host.head();
  const replaced = await withWorkDatabases(head, async (found) => {
    const databases: Replaced[] = [];
    if (!anyStands(found, 'behind') && !anyStands(found, 'apart')) return databases;
    for (const { name, db, standing } of found) {
      const copied = head.databases[name];
      if (copied && standing !== 'same') databases.push({ name, copied, spares: db ? await readSpares(host, db) : [] });
    }
    return databases;
  });
  // All go first, so that a start after a kill finds no mixture that looks whole.
  for (const { name } of replaced) await deleteDB(name);
  const settings = await fetchValues(host, await host.entries(SETTINGS));
  const before = await fetchValues(host, await host.entries(SETTINGS, browser));
  let isWhole = settings.isWhole && !head.isDamaged;
  for (const each of replaced) if (!(await fillDatabase(host, head, each))) isWhole = false;
  // An expert may still read more of it.
  if (!isWhole) await host.setAside();
  return { settings: settings.values.map(textOf), settingsBefore: before.values.map(textOf), isWhole };
}

/** Puts back one damaged value with what goes with it. Gives the copy's time; null when the copy doesn't have it. */
export async function bringBackValue(host: HostCopy, database: string, store: string, key: string) {
  const [head, entries] = await Promise.all([host.head(), host.entries(database)]);
  const wanted = entryName(store, key);
  if (!entries.some(([name]) => name === wanted)) return null;
  const { values, isWhole } = await fetchValues(
    host,
    entries.filter(([name]) => goesWith(name, wanted)),
  );
  const db = isWhole ? await openExistingDb(database) : null;
  if (!db) return null;
  await putValues(db, values).finally(() => db.close());
  return head.time;
}
