import { type IDBPDatabase, type IDBPTransaction, unwrap } from 'idb';
import { checksumKey, fitsChecksum, isLostValueError } from '../settings/checkedValues';
import { type Change, LOG } from './changeLog';
import type { CopiedDatabase, DatabaseChanges, Entry, Mark, StoreShape } from './copyFormat';
import { entryOf, type Pieces, sendPieces } from './entries';
import type { HostCopy } from './hostCopy';
import { entryName, goesWith, partGroup, placeOfEntry } from './packedValues';

/** Nobody can write while a database is read, and what was read lies in memory: so much at most in one go. */
const MOST_VALUES = 2000;
const MOST_BYTES = 2 ** 27;
const VALUES_AT_ONCE = 8;

const DAMAGED = Symbol('damaged');
type Reading = IDBPTransaction<unknown, string[]>;

/** A value that can't be read must not end the transaction. */
const getOrDamaged = (store: IDBObjectStore, key: IDBValidKey) =>
  new Promise<unknown>((resolve, reject) => {
    const request = store.get(key);
    request.onsuccess = () => resolve(request.result);
    request.onerror = (event) => {
      if (!isLostValueError(request.error)) return reject(request.error);
      event.preventDefault();
      event.stopPropagation();
      resolve(DAMAGED);
    };
  });

async function readEntry(transaction: Reading, name: string) {
  const [storeName, key] = placeOfEntry(name);
  const store = unwrap(transaction).objectStore(storeName);
  const [value, checksum] = await Promise.all([
    getOrDamaged(store, key),
    typeof key === 'string' ? getOrDamaged(store, checksumKey(key)) : undefined,
  ]);
  return { name, value, checksum };
}

function shapeOf(store: IDBObjectStore): StoreShape {
  const indexes = Array.from(store.indexNames, (name) => {
    const { keyPath, unique, multiEntry } = store.index(name);
    return { name, keyPath, unique, multiEntry };
  });
  return { name: store.name, keyPath: store.keyPath, autoIncrement: store.autoIncrement, indexes };
}

/** What one database has that the copy lacks. Read and send in turns, until nothing is left of what was read last. */
export class UnsentChanges {
  readonly #unread = new Set<string>();
  readonly #ready = new Map<string, Entry | null>();
  readonly #damaged = new Set<string>();
  #values: Awaited<ReturnType<typeof readEntry>>[] = [];
  /** All names that a store holds, where the log doesn't tell which came and went. */
  #namesOfStores = new Map<string, Set<string>>();
  #mark: Mark | undefined;
  #stores: StoreShape[] = [];

  constructor(
    private readonly db: IDBPDatabase,
    private readonly host: HostCopy,
    private readonly copied: CopiedDatabase | undefined,
  ) {
    this.#mark = copied?.mark;
  }

  get isAllRead(): boolean {
    return this.#unread.size === 0;
  }

  /** Its transaction begins at the call, so that several databases can be read at one moment. */
  async read(): Promise<void> {
    const transaction = this.db.transaction([...this.db.objectStoreNames]);
    transaction.done.catch(() => {});
    const stores = [...this.db.objectStoreNames].filter((name) => name !== LOG);
    this.#stores = stores.map((name) => shapeOf(unwrap(transaction).objectStore(name)));

    const toList = new Set(this.#mark ? [] : stores);
    for (const { store, key } of await this.#readLog(transaction)) {
      if (!stores.includes(store)) continue;
      if (key === undefined) toList.add(store);
      else this.#unread.add(entryName(store, key));
    }
    for (const store of toList) {
      const keys = await transaction.objectStore(store).getAllKeys();
      this.#namesOfStores.set(store, new Set(keys.map((key) => entryName(store, key))));
    }

    const names = [...this.#unread].slice(0, MOST_VALUES);
    for (let at = 0, bytes = 0; at < names.length && bytes < MOST_BYTES; at += VALUES_AT_ONCE) {
      const some = await Promise.all(names.slice(at, at + VALUES_AT_ONCE).map((name) => readEntry(transaction, name)));
      for (const { name, value } of some) {
        this.#unread.delete(name);
        bytes += Object(value).byteLength ?? 0;
      }
      this.#values.push(...some);
    }
  }

  async #readLog(transaction: Reading): Promise<Change[]> {
    const log = transaction.objectStore(LOG);
    const later = IDBKeyRange.bound(this.#mark?.number ?? 0, Number.POSITIVE_INFINITY, true);
    const [changes, last] = await Promise.all([log.getAll(later), log.openCursor(later, 'prev')]);
    if (last) this.#mark = { number: Number(last.key), word: last.value.word };
    return changes;
  }

  /** Gives the host the pieces of what was read. */
  async send(): Promise<void> {
    const pieces: Pieces = new Map();
    for (const { name, value, checksum } of this.#values.splice(0)) {
      this.#damaged.delete(name);
      try {
        if (value === DAMAGED || (checksum && !fitsChecksum(value, checksum))) this.#damaged.add(name);
        else this.#ready.set(name, value === undefined ? null : await entryOf(value, pieces));
      } catch (error) {
        // The file of a blob is gone or has changed.
        if (!(error instanceof DOMException)) throw error;
        this.#damaged.add(name);
      }
    }
    await sendPieces(this.host, pieces);
    if (this.#namesOfStores.size) await this.#compareNames();
  }

  async #compareNames(): Promise<void> {
    const copied = this.copied ? (await this.host.entries(this.db.name)).map(([name]) => name) : [];
    const known = new Set([...copied, ...this.#ready.keys(), ...this.#damaged]);
    for (const name of known)
      if (this.#namesOfStores.get(placeOfEntry(name)[0])?.has(name) === false) this.#ready.set(name, null);
    for (const names of this.#namesOfStores.values())
      for (const name of names) if (!known.has(name)) this.#unread.add(name);
    this.#namesOfStores = new Map();
  }

  get hasDamage(): boolean {
    return this.#damaged.size > 0;
  }

  /** Null when nothing has changed. Of a damaged value the copy keeps what it has. */
  changes(keepsParts: boolean): DatabaseChanges | null {
    if (!this.#mark || this.#mark === this.copied?.mark) return null;
    const damaged = [...this.#damaged];
    const entries = [...this.#ready].filter(
      ([name, entry]) =>
        !damaged.some((each) => goesWith(name, each)) && !(keepsParts && entry === null && partGroup(name)),
    );
    return { mark: this.#mark, version: this.db.version, stores: this.#stores, entries };
  }
}
