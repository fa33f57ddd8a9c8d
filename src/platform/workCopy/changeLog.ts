// Where the host keeps a copy, a database of work has one more object store, in which every transaction notes the keys
// that it writes. So the log is as true as the data, whenever the browser ends, and no store has to think of it.
import type { CopyState } from './copyFormat';

export const LOG = 'changes for the copy';
/** Under this key the log knows which copy has its changes; the changes themselves have numbers. */
export const SENT = 'sent';
/** Work from before any copy. */
export const NEVER_SENT: CopyState = { id: '', count: 0 };
export const allChanges = () => IDBKeyRange.bound(0, Number.POSITIVE_INFINITY);
/** Adding the log takes a new version. Counting on from here leaves the numbers below to each database. */
export const LOGGED_VERSIONS = 1000;

export interface Change {
  word: string;
  store: string;
  /** Absent where keys came or went that aren't known one by one. */
  key?: IDBValidKey;
}

export const hasWorkCopy = (db: { objectStoreNames: DOMStringList }): boolean => db.objectStoreNames.contains(LOG);

const changeOf = (store: string, key?: IDBValidKey): Change => ({ word: Math.random().toString(36), store, key });

/** In an upgrade: gives the database its log, and notes that any store may be new. */
export function prepareLog(upgrade: IDBTransaction, heldWork: boolean): void {
  const { db } = upgrade;
  const stores = [...db.objectStoreNames].filter((name) => name !== LOG);
  if (!hasWorkCopy(db)) {
    const log = db.createObjectStore(LOG, { autoIncrement: true });
    // It must not give way to the copy of another browser.
    if (heldWork) log.put(NEVER_SENT, SENT);
  }
  for (const store of stores) upgrade.objectStore(LOG).add(changeOf(store));
  upgrade.addEventListener('complete', tellWorkChanged);
}

const CHANNEL = 'halvenmoor-work-changed';
let news: BroadcastChannel | undefined;

export function tellWorkChanged(): void {
  news ??= new BroadcastChannel(CHANNEL);
  news.postMessage(null);
}

/** Hears of changes by this page, its workers and other windows. */
export function onWorkChanged(listener: () => void): void {
  new BroadcastChannel(CHANNEL).onmessage = listener;
}

const logged = new WeakSet<IDBTransaction>();

function note({ name, transaction }: IDBObjectStore, key: unknown): void {
  if (name === LOG || !logged.has(transaction)) return;
  const known = key instanceof IDBKeyRange ? undefined : (key as IDBValidKey | undefined);
  transaction.objectStore(LOG).add(changeOf(name, known));
  transaction.addEventListener('complete', tellWorkChanged);
}

const fieldAt = (value: unknown, path: string): unknown =>
  path.split('.').reduce((part, field) => (field ? Object(part)[field] : part), value);

const keyIn = (value: unknown, { keyPath }: IDBObjectStore): unknown => {
  if (keyPath === null) return undefined;
  return Array.isArray(keyPath) ? keyPath.map((path) => fieldAt(value, path)) : fieldAt(value, keyPath);
};

/** Runs `then` after each call of a method of the browser. */
export function afterEachCall<T>(prototype: T, method: keyof T, then: (target: T, args: unknown[]) => void): void {
  const original = prototype[method] as (...args: unknown[]) => unknown;
  prototype[method] = function (this: T, ...args: unknown[]) {
    const result = original.apply(this, args);
    then(this, args);
    return result;
  } as T[keyof T];
}

let isWatching = false;

/** These six are all the ways to write, whichever library or cursor they are reached through. */
function watchWrites(): void {
  if (isWatching) return;
  isWatching = true;
  for (const method of ['put', 'add'] as const)
    afterEachCall(IDBObjectStore.prototype, method, (store, [value, key]) => note(store, key ?? keyIn(value, store)));
  for (const method of ['delete', 'clear'] as const)
    afterEachCall(IDBObjectStore.prototype, method, (store, [key]) => note(store, key));
  for (const method of ['update', 'delete'] as const)
    afterEachCall(IDBCursor.prototype, method, ({ source, primaryKey }) =>
      note(source instanceof IDBIndex ? source.objectStore : source, primaryKey),
    );
}

/** A transaction that writes work: it is on the disk when it ends, and in the log where there is one. */
export function workTransaction(db: IDBDatabase, stores: readonly string[]): IDBTransaction {
  const scope = hasWorkCopy(db) ? [...stores, LOG] : [...stores];
  const transaction: IDBTransaction = Object.getPrototypeOf(db).transaction.call(db, scope, 'readwrite', {
    durability: 'strict',
  });
  if (!hasWorkCopy(db)) return transaction;
  watchWrites();
  logged.add(transaction);
  // `idb` offers `transaction.store` only where there is one store.
  const value = Object.assign([...stores], { contains: (name: string) => stores.includes(name) });
  return Object.defineProperty(transaction, 'objectStoreNames', { value });
}
