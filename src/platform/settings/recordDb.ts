import { type DBSchema, type IDBPDatabase, openDB } from 'idb';
import { runOnce } from '../async';

interface RecordDbOptions<Schema extends DBSchema> {
  name: string;
  /**
   * Work is what the user made or brought, and never a secret: it is stored for good before a save is reported, and the
   * desktop host keeps a copy. Empty it with `clear`; a deleted database counts as lost. A cache can be made again.
   */
  holds: 'work' | 'cache';
  version: number;
  /** Creates what is missing; runs for every older version, so it only adds. */
  upgrade(db: IDBPDatabase<Schema>, oldVersion: number): void;
}

export type RecordDb<Schema extends DBSchema> = () => Promise<IDBPDatabase<Schema>>;

/** A record database of the browser, opened at the first use. Inside a transaction await nothing but its requests. */
export function recordDb<Schema extends DBSchema>(options: RecordDbOptions<Schema>): RecordDb<Schema> {
  const { name, version, upgrade } = options;
  let reopen: () => Promise<IDBPDatabase<Schema>>;
  const open = () =>
    runOnce(() =>
      openDB<Schema>(name, version, {
        upgrade,
        // A newer page wants to upgrade or delete the database: make way, and open again when asked.
        blocking: (_old, _new, event) => {
          (event.target as IDBDatabase).close();
          reopen = open();
        },
        terminated: () => {
          reopen = open();
        },
      }),
    );
  reopen = open();
  return () => reopen();
}
