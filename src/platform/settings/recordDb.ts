import { type DBSchema, type IDBPDatabase, openDB, unwrap, wrap } from 'idb';
import { runOnce } from '../async';
import { isWorkCopied } from '../runtime/hosts';
import { LOGGED_VERSIONS, prepareLog, tellWorkChanged, workTransaction } from '../workCopy/changeLog';
import { checkNotFrozen } from './frozenStores';
import { giveUpWhenSilent, openInTime } from './patience';

interface RecordDbOptions<Schema extends DBSchema> {
  name: string;
  /**
   * Work is what the user made or brought, and never a secret: it is stored for good before a save is reported, and the
   * desktop host keeps a copy. Empty it with `clear`; a deleted database counts as lost. A cache can be made again.
   */
  holds: 'work' | 'cache';
  /** For the files of SQLite databases, which may still be on their way to the store when it is frozen. */
  neverFrozen?: boolean;
  version: number;
  /** Creates what is missing; runs for every older version, so it only adds. */
  upgrade(db: IDBPDatabase<Schema>, oldVersion: number): void;
}

export type RecordDb<Schema extends DBSchema> = () => Promise<IDBPDatabase<Schema>>;

const listeners = new Set<(name: string) => void>();

/** Hears the name of a database of work whenever this page has written to it. */
export function onRecordDbWritten(listener: (name: string) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

function guardTransactions(db: IDBDatabase, forget: () => void, neverFrozen = false): void {
  const begin = db.transaction.bind(db);
  const drop = () => {
    db.close();
    forget();
  };
  db.transaction = (stores, mode, options) => {
    if (mode === 'readwrite' && !neverFrozen) checkNotFrozen();
    try {
      const names = typeof stores === 'string' ? [stores] : [...stores];
      const transaction = mode === 'readwrite' ? workTransaction(db, names) : begin(stores, mode, options);
      giveUpWhenSilent(transaction, drop);
      if (mode === 'readwrite')
        transaction.addEventListener('complete', () => {
          for (const listener of listeners) listener(db.name);
        });
      // A read that is cut off fails by itself; nobody waits for the end of its transaction too.
      else wrap(transaction).done.catch(() => {});
      return transaction;
    } catch (error) {
      // The browser has closed the connection without a word.
      if (error instanceof Error && error.name === 'InvalidStateError') drop();
      throw error;
    }
  };
}

/** A record database of the browser, opened at the first use. Inside a transaction await nothing but its requests. */
export function recordDb<Schema extends DBSchema>(options: RecordDbOptions<Schema>): RecordDb<Schema> {
  const { name, holds, version, upgrade } = options;
  let connection = runOnce(connect);
  const forget = () => {
    connection = runOnce(connect);
  };

  const open = (withLog: boolean) =>
    openDB<Schema>(name, version + (withLog ? LOGGED_VERSIONS : 0), {
      upgrade(db, oldVersion, _newVersion, transaction) {
        if (oldVersion % LOGGED_VERSIONS < version) upgrade(db, oldVersion % LOGGED_VERSIONS);
        if (withLog) prepareLog(unwrap(transaction), oldVersion > 0);
      },
      // A newer page wants to upgrade or delete the database: make way, and open again when asked.
      blocking: (_old, _new, event) => {
        (event.target as IDBDatabase).close();
        forget();
      },
      terminated() {
        forget();
        // The browser may have thrown everything away.
        if (withLog) tellWorkChanged();
      },
    });

  async function connect(): Promise<IDBPDatabase<Schema>> {
    if (holds === 'cache') return open(false);
    const db = await openInTime(open(isWorkCopied())).catch((error) => {
      // A browser that had the host before finds the log that was added then.
      if (error?.name === 'VersionError') return openInTime(open(true));
      throw error;
    });
    guardTransactions(unwrap(db), forget, options.neverFrozen);
    return db;
  }

  return () => connection();
}
