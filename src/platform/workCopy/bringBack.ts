import { deleteDB, type IDBPDatabase, openDB } from 'idb';
import { checksumKey, fitsChecksum, isChecksumKey } from '../settings/checkedValues';
import { type Change, hasWorkCopy, LOG, SENT } from './changeLog';
import { type CopiedDatabase, type CopyHead, type CopyState, type Entries, piecesOf, SETTINGS } from './copyFormat';
import { forEachAFewAtOnce, valueOfEntry } from './entries';
import type { HostCopy } from './hostCopy';
import { entryName, goesWith, partGroup, placeOfEntry } from './packedValues';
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
  const damaged: string[] = [];
  await forEachAFewAtOnce(entries, async ([name, entry]) => {
    const [store, key] = placeOfEntry(name);
    const fetched = await valueOfEntry(host, entry);
    if (!fetched.isWhole) damaged.push(name);
    if (fetched.value !== undefined) values.push({ store, key, value: fetched.value });
  });
  return { values, damaged, isWhole: !damaged.length };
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

async function findDamaged(host: HostCopy, entries: Entries): Promise<string[]> {
  const damaged: string[] = [];
  for (const batch of batchesOf(entries)) {
    const digests = batch.flatMap(([, entry]) => piecesOf(entry));
    const lost = new Set(digests.length ? await host.damaged(digests) : []);
    for (const [name, entry] of batch) if (piecesOf(entry).some((digest) => lost.has(digest))) damaged.push(name);
  }
  return damaged;
}

async function namesIn(db: IDBPDatabase): Promise<string[]> {
  const names: string[] = [];
  for (const store of db.objectStoreNames)
    if (store !== LOG) for (const key of await db.getAllKeys(store)) names.push(entryName(store, key));
  return names;
}

/** The browser may have lost it, too. What the copy has left of it is better then. */
async function isSoundIn(db: IDBPDatabase, name: string): Promise<boolean> {
  const [store, key] = placeOfEntry(name);
  const reading = Promise.all([db.get(store, key), db.get(store, checksumKey(String(key)))]);
  const [value, checksum] = await reading.catch(() => []);
  return value !== undefined && fitsChecksum(value, checksum);
}

/** A checksum whose value is whole: an older one would call that value damaged. */
const isLoneChecksum = (name: string, damaged: readonly string[]) =>
  isChecksumKey(String(placeOfEntry(name)[1])) && !damaged.some((each) => each !== name && goesWith(name, each));

/**
 * What the browser still has of the values that the disk has damaged in the copy, each with what goes with it. A file or
 * list that stays as it was needs its own blocks and pictures, which the copy may have no more.
 */
async function readSpares(
  host: HostCopy,
  head: CopyHead,
  databases: readonly IDBPDatabase[],
): Promise<Map<string, StoredValue[]>> {
  const spares = new Map<string, StoredValue[]>();
  const copied: { db: IDBPDatabase; entries: Entries; damaged: string[] }[] = [];
  for (const db of databases) {
    const entries = await host.entries(db.name);
    copied.push({ db, entries, damaged: await findDamaged(host, entries) });
  }
  // The database of the files may be one that the copy has lost as a whole.
  if (!head.isDamaged && copied.every(({ damaged }) => !damaged.length)) return spares;
  for (const { db, entries, damaged } of copied) {
    const lost = new Set(damaged.map(partGroup));
    const whole = new Set(entries.map(([name]) => partGroup(name)).filter((group) => !lost.has(group)));
    const replaceable: string[] = [];
    for (const name of damaged)
      if (!isLoneChecksum(name, damaged) && (await isSoundIn(db, name))) replaceable.push(name);
    const values: StoredValue[] = [];
    for (const name of await namesIn(db)) {
      const group = partGroup(name);
      if (group ? whole.has(group) : !replaceable.some((each) => goesWith(name, each))) continue;
      const [store, key] = placeOfEntry(name);
      const value = await db.get(store, key).catch(() => undefined);
      if (value !== undefined) values.push({ store, key, value });
    }
    spares.set(db.name, values);
  }
  return spares;
}

const SPARES = 'halvenmoor-spare-values';

/** On the disk, until all is back: when that is cut off, the databases that had them are gone. */
async function keepSpares({ id, count }: CopyHead, found: Map<string, StoredValue[]>) {
  const db = await openDB(SPARES, 1, { upgrade: (db) => void db.createObjectStore('spares') });
  try {
    for (const name of await db.getAllKeys('spares')) {
      const kept = await db.get('spares', name);
      if (kept.id === id && kept.count === count) found.set(String(name), kept.values);
    }
    const { store, done } = db.transaction('spares', 'readwrite', { durability: 'strict' });
    const clearing = store.clear();
    const puts = [...found].map(([name, values]) => store.put({ id, count, values }, name));
    await Promise.all([clearing, ...puts, done]);
  } catch (error) {
    // On a full disk only a kill could still lose them.
    console.warn('[work copy]', error);
  } finally {
    db.close();
  }
  return found;
}

/**
 * Without one of its changed blocks a file can't be read. Without all of them it is whole, and somewhat older. And a value
 * does without its checksum.
 */
async function removeHalves(db: IDBPDatabase, damaged: readonly string[]): Promise<void> {
  for (const name of damaged) {
    const [store, key] = placeOfEntry(partGroup(name) ?? name);
    if (Array.isArray(key) && partGroup(name)) await db.delete(store, IDBKeyRange.bound(key, [...key, []]));
    else if (isLoneChecksum(name, damaged)) await db.delete(store, key);
  }
}

interface Replaced {
  name: string;
  copied: CopiedDatabase;
  spares: readonly StoredValue[];
}

async function fillDatabase(host: HostCopy, head: CopyHead, { name, copied, spares }: Replaced): Promise<boolean> {
  const db = await createDatabase(name, copied);
  try {
    const damaged: string[] = [];
    for (const batch of batchesOf(await host.entries(name))) {
      const fetched = await fetchValues(host, batch);
      damaged.push(...fetched.damaged);
      await putValues(db, fetched.values);
    }
    await removeHalves(db, damaged);
    await putValues(db, spares);
    // Last of all: until its log has the mark, the next start takes the database for lost and begins again.
    await putValues(db, [
      { store: LOG, key: copied.mark.number, value: { word: copied.mark.word, store: '' } satisfies Change },
      { store: LOG, key: SENT, value: { id: head.id, count: head.count } satisfies CopyState },
    ]);
    return !damaged.length;
  } finally {
    db.close();
  }
}

const textOf = ({ key, value }: { key: IDBValidKey; value: unknown }): [string, string] => [String(key), String(value)];

export interface BroughtBack {
  settings: Settings['values'];
  /** The settings as this browser had sent them last. */
  settingsBefore: Settings['values'];
  /** False when the disk has damaged some of them in the copy. */
  areSettingsWhole: boolean;
  /** False when the disk has damaged the copy too. */
  isWhole: boolean;
}

/** Where the browser has lost work, makes all its databases what the copy says. The settings are for the page to store. */
export async function bringBack(host: HostCopy, browser: string): Promise<BroughtBack> {
  const head = await host.head();
  const replaced = await withWorkDatabases(head, async (found) => {
    if (!anyStands(found, 'behind') && !anyStands(found, 'apart')) return [];
    const older = found.filter(({ standing }) => standing !== 'same');
    const present = older.flatMap(({ name, db }) => (db && head.databases[name] ? db : []));
    const spares = await keepSpares(head, await readSpares(host, head, present));
    const databases = older.flatMap(({ name, db }): (Replaced & { db: IDBPDatabase | null }) | [] => {
      const copied = head.databases[name];
      return copied ? { name, copied, db, spares: spares.get(name) ?? [] } : [];
    });
    // From now on they count as lost. What a kill leaves of them must not look like newer work.
    for (const { db } of databases) if (db && hasWorkCopy(db)) await db.clear(LOG).catch(() => {});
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
  await deleteDB(SPARES);
  return {
    settings: settings.values.map(textOf),
    settingsBefore: before.values.map(textOf),
    areSettingsWhole: settings.isWhole && SETTINGS in head.databases,
    isWhole,
  };
}

/**
 * The copy's file or list may be older than the one that is lost, and the browser has forgotten the blocks and pictures that
 * belong to it.
 */
async function bringBackParts(host: HostCopy, database: string, owner: string): Promise<void> {
  const parts = (await host.entries(database)).filter(([name]) => {
    const [, key] = placeOfEntry(name);
    const beginning = `record-picture://${database}/${owner}/`;
    return partGroup(name) && (Array.isArray(key) ? key[0] === owner : String(key).startsWith(beginning));
  });
  const db = parts.length ? await openExistingDb(database) : null;
  if (!db) return;
  try {
    const own = new Set((await namesIn(db)).map(partGroup));
    const lacking = parts.filter(([name]) => !own.has(partGroup(name)));
    const { values, damaged } = await fetchValues(host, lacking);
    const lost = new Set(damaged.map(partGroup));
    await putValues(
      db,
      values.filter(({ store, key }) => !lost.has(partGroup(entryName(store, key)))),
    );
  } finally {
    db.close();
  }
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
  try {
    for (const name of Object.keys(head.databases)) await bringBackParts(host, name, key);
    await putValues(db, values);
  } finally {
    db.close();
  }
  return head.time;
}
