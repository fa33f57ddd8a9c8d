// Joins the work of a browser that stood apart to what another one has stored since. Hardly any start needs it.
import { type IDBPTransaction, unwrap, wrap } from 'idb';
import { pickLocaleText } from '../language/appLocale';
import { showLastingNotice } from '../lastingNotices';
import { checkedKey, checksumKey, fitsChecksum, isChecksumKey, putChecked } from '../settings/checkedValues';
import { workTransaction } from './changeLog';
import { AFTER_LOSS, beforeName, type Entry, SETTINGS } from './copyFormat';
import { valueOfEntry } from './entries';
import type { HostCopy } from './hostCopy';
import { joinedValue } from './joinedRecords';
import { isPictureKey, picturesNamedIn, placeOfEntry } from './packedValues';
import { openExistingDb } from './standing';

interface StoredEntry {
  store: string;
  key: IDBValidKey;
  value: unknown;
}

export interface WorkToJoin {
  /** What this browser had in the database; with `keys` only that. */
  values(database: string, keys?: ReadonlySet<IDBValidKey>): AsyncGenerator<StoredEntry>;
  /** What it had when the copy got all that it had last. */
  valuesBefore(database: string): AsyncGenerator<StoredEntry>;
  /** Of its values only what it had changed since the copy got it, each with what it was then. */
  changes(database: string): AsyncGenerator<StoredEntry & { before: unknown }>;
}

async function openFolder(folder: HostCopy) {
  const { databases } = await folder.head();
  const read = async (entry?: Entry) => entry && (await valueOfEntry(folder, entry)).value;
  async function* values(database: string, keys?: ReadonlySet<IDBValidKey>) {
    for (const [name, entry] of await folder.entries(database)) {
      const [store, key] = placeOfEntry(name);
      if (!keys || keys.has(key)) yield { store, key, value: await read(entry) };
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

const tellOtherSlides = () =>
  showLastingNotice('other slides', {
    type: 'info',
    title: pickLocaleText(
      '같은 설교의 슬라이드를 양쪽에서 고쳤습니다',
      'Slides of one sermon were changed in both browsers',
    ),
    message: pickLocaleText(
      '다른 브라우저에서 고친 슬라이드가 보입니다. 이 브라우저에서 고친 것은 슬라이드 화면의 ‘이전 구성으로 되돌리기’로 볼 수 있습니다.',
      'You see those of the other browser. In the slide studio, “Undo” beside the AI’s plan brings back those of this one.',
    ),
    onClose() {},
  });

async function joinDatabase(work: WorkToJoin, name: string): Promise<number> {
  const db = await openExistingDb(name);
  if (!db) return 0;
  const put = async ({ store, key, value }: StoredEntry, isChecked = false) => {
    const begun = wrap(workTransaction(unwrap(db), [store]));
    const transaction = begun as unknown as IDBPTransaction<unknown, string[], 'readwrite'>;
    const target = transaction.objectStore(store);
    const putting = isChecked
      ? putChecked(target, String(key), value)
      : target.put(value, target.keyPath === null ? key : undefined);
    await Promise.all([putting, transaction.done]);
  };
  /** The other browser may have dropped them. They come first: after a kill the list would be the same on both sides. */
  const putPicturesOf = async (list: unknown) => {
    const named = new Set<IDBValidKey>(picturesNamedIn(list));
    if (!named.size) return;
    for await (const picture of work.values(name, named))
      if (picture.value !== undefined && (await db.getKey(picture.store, picture.key)) === undefined)
        await put(picture);
  };

  /** A sermon has one deck. Here the studio finds what its way back leads to, which only ever is the last deck replaced. */
  const keepOtherSlides = async ({ store, key, value }: StoredEntry) => {
    const place = String(key).replace('.slides.v3:', '.slides.v3.previous:');
    const isOfUser = place !== key && typeof value === 'string' && value.includes('"edited":true');
    if (!isOfUser) return;
    await put({ store, key: place, value }, true);
    tellOtherSlides();
  };

  let joined = 0;
  const checksums: StoredEntry[] = [];
  try {
    for await (const { before, ...own } of work.changes(name)) {
      const { store, key, value } = own;
      const text = String(key);
      if (value === undefined || !db.objectStoreNames.contains(store) || isPictureKey(text)) continue;
      if (isChecksumKey(text)) {
        checksums.push(own);
        continue;
      }
      const [stored, checksum] = await Promise.all([db.get(store, key), db.get(store, checksumKey(text))]);
      // What is damaged there must not win.
      const next = joinedValue(value, fitsChecksum(stored, checksum) ? stored : undefined, before);
      if (next === undefined) {
        if (value !== stored) await keepOtherSlides(own);
        continue;
      }
      await putPicturesOf(next);
      await put({ store, key, value: next }, checksum !== undefined);
      joined++;
    }
    // A checksum goes with its own value only: beside another one it would call that damaged.
    for (const checksum of checksums) {
      const { store, key, value } = checksum;
      const isThere = (await db.getKey(store, key)) !== undefined;
      if (!isThere && fitsChecksum(await db.get(store, checkedKey(String(key))), value)) await put(checksum);
    }
  } finally {
    db.close();
  }
  return joined;
}

export type JoinFiles = (work: WorkToJoin) => Promise<{ joined: number; databases: readonly string[] }>;

/** Gives how many records it added that the user doesn't know of yet. */
export async function joinFolder(folder: HostCopy, joinFiles: JoinFiles, onBegin: () => void): Promise<number> {
  const { work, databases, isAfterLoss } = await openFolder(folder);
  let joined = 0;
  if (databases.length) {
    onBegin();
    const files = await joinFiles(work);
    joined = files.joined;
    for (const database of databases)
      if (!files.databases.includes(database)) joined += await joinDatabase(work, database);
  }
  await folder.joined();
  // The user knows of the loss, and has worked in no other browser.
  return isAfterLoss ? 0 : joined;
}
