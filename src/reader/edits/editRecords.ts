import type { DBSchema, IDBPDatabase, IDBPObjectStore } from 'idb';
import { verseEditStoreTexts } from '../../i18n';
import { pickTexts, recordDb, runOnce } from '../../platform';
import { recordTransaction } from '../../storage';
import type { BibleEditRecord } from './bibleEditRecord';
import { validateOverrideRecord } from './checkEditRecord';
import { announceOverrideChange } from './editNews';

/** So many fit into a backup and into the list for other devices. */
export const MAX_BACKUP_RECORDS = 200_000;

/**
 * One record a key, so that saving a verse costs the same however many were saved before. Earlier releases kept all of
 * them as one list under `LIST_KEY`; what this release can't read stays there.
 */
interface Overrides extends DBSchema {
  data: { key: IDBValidKey; value: BibleEditRecord | unknown[] };
}
const LIST_KEY = 'records';

type Mode = 'readonly' | 'readwrite';
type Store<Access extends Mode = Mode> = IDBPObjectStore<Overrides, ['data'], 'data', Access>;

const keyOf = (record: BibleEditRecord): IDBValidKey[] =>
  record.kind === 'version'
    ? [record.versionCode]
    : [record.versionCode, record.book, record.chapter, record.verse, record.kind];

/** The records whose keys begin with these parts: all, or those of a Bible, a chapter, a verse. */
export const recordsUnder = (...parts: (string | number)[]): IDBKeyRange => IDBKeyRange.bound(parts, [...parts, []]);
export const settingsOf = (versionCode: string): IDBKeyRange => IDBKeyRange.only([versionCode]);

/** A Bible can have 31,102 edits: in one piece they would block the page. */
const BATCH = 1000;

async function inBatches<T>(items: readonly T[], run: (item: T) => Promise<unknown>): Promise<void> {
  for (let start = 0; start < items.length; start += BATCH)
    await Promise.all(items.slice(start, start + BATCH).map(run));
}

async function readRange(store: Store, range: IDBKeyRange): Promise<BibleEditRecord[]> {
  const batches: BibleEditRecord[][] = [];
  for (let rest = range; ; ) {
    // Only the list of earlier releases isn't a record, and its key lies outside of every range.
    const batch = (await store.getAll(rest, BATCH)) as BibleEditRecord[];
    batches.push(batch);
    const last = batch.at(-1);
    if (!last || batch.length < BATCH) return batches.flat();
    rest = IDBKeyRange.bound(keyOf(last), range.upper, true);
  }
}

async function readRanges(store: Store, ranges: readonly IDBKeyRange[]): Promise<BibleEditRecord[]> {
  const parts: BibleEditRecord[][] = [];
  for (const range of ranges) parts.push(await readRange(store, range));
  return parts.flat();
}

async function putList(store: Store<'readwrite'>, list: readonly unknown[]): Promise<void> {
  const unreadable = list.filter((entry) => !validateOverrideRecord(entry));
  const records = list.flatMap((entry) => validateOverrideRecord(entry) ?? []);
  await inBatches(records, (record) => store.put(record, keyOf(record)));
  await (unreadable.length ? store.put(unreadable, LIST_KEY) : store.delete(LIST_KEY));
}

const connect = recordDb<Overrides>({
  name: 'halvenmoor_bible_overrides',
  holds: 'work',
  version: 1,
  upgrade: (db) => {
    if (!db.objectStoreNames.contains('data')) db.createObjectStore('data');
  },
});

const splitEarlierList = runOnce(async () => {
  const transaction = (await connect()).transaction('data', 'readwrite');
  await recordTransaction(transaction, async () => {
    const list = await transaction.store.get(LIST_KEY);
    if (list === undefined) return;
    if (!Array.isArray(list)) throw new Error(pickTexts(verseEditStoreTexts).unknownFormat);
    await putList(transaction.store, list);
  });
});

async function openRecords(): Promise<IDBPDatabase<Overrides>> {
  if (!globalThis.indexedDB) throw new Error(pickTexts(verseEditStoreTexts).unavailable);
  await splitEarlierList();
  return connect();
}

export const readRecords = async (...ranges: IDBKeyRange[]): Promise<BibleEditRecord[]> =>
  readRanges((await openRecords()).transaction('data').store, ranges);

export const hasRecords = async (range: IDBKeyRange): Promise<boolean> =>
  (await (await openRecords()).getKey('data', range)) !== undefined;

interface RecordChange {
  remove: readonly BibleEditRecord[];
  add: readonly BibleEditRecord[];
}

// Counting takes as long as reading everything, so it is done once and kept up.
let stored: number | undefined;

/**
 * Changes what `plan` makes of the records in these ranges, in one transaction: no other window can come in between.
 * Growth ends at the limit, except when a restore puts back what was there.
 */
export async function changeRecords(
  ranges: readonly IDBKeyRange[],
  plan: (records: BibleEditRecord[]) => RecordChange,
  limit = MAX_BACKUP_RECORDS,
): Promise<RecordChange> {
  const transaction = (await openRecords()).transaction('data', 'readwrite');
  const { store } = transaction;
  const change = await recordTransaction(transaction, async () => {
    const planned = plan(await readRanges(store, ranges));
    const growth = planned.add.length - planned.remove.length;
    if (growth > 0) {
      stored ??= await store.count();
      if (stored + growth > limit) throw new Error(pickTexts(verseEditStoreTexts).tooMany);
    }
    await inBatches(planned.remove, (record) => store.delete(keyOf(record)));
    await inBatches(planned.add, (record) => store.put(record, keyOf(record)));
    return planned;
  });
  if (stored !== undefined) stored += change.add.length - change.remove.length;
  announceOverrideChange([...change.remove, ...change.add].map(({ versionCode }) => versionCode));
  return change;
}

/** Everything as it is stored, also what this release can't read: the undo copy of a restore. */
export async function readRawOverrideRecordsStrict(): Promise<unknown[]> {
  const { store } = (await openRecords()).transaction('data');
  return [...(await readRange(store, recordsUnder())), ...(((await store.get(LIST_KEY)) as unknown[]) ?? [])];
}

export async function writeRawOverrideRecords(list: readonly unknown[]): Promise<void> {
  if (!Array.isArray(list)) throw new Error(pickTexts(verseEditStoreTexts).badUndoCopy);
  const before = await readRecords(recordsUnder());
  const transaction = (await openRecords()).transaction('data', 'readwrite');
  await recordTransaction(transaction, async () => {
    await transaction.store.clear();
    await putList(transaction.store, list);
  });
  stored = undefined;
  const now = list.flatMap((entry) => validateOverrideRecord(entry) ?? []);
  announceOverrideChange([...before, ...now].map(({ versionCode }) => versionCode));
}
