import { type DBSchema, type IDBPDatabase, openDB } from 'idb';
import { runOnce } from '../async';

interface RecordDbOptions<Schema extends DBSchema> {
  name: string;
  version: number;
  /** Creates what is missing; runs for every older version, so it only adds. */
  upgrade(db: IDBPDatabase<Schema>, oldVersion: number): void;
}

/** A record database of the browser, opened at the first use. Inside a transaction await nothing but its requests. */
export function recordDb<Schema extends DBSchema>(
  options: RecordDbOptions<Schema>,
): () => Promise<IDBPDatabase<Schema>> {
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
