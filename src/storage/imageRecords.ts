import type { DBSchema } from 'idb';
import { recordDb } from '../platform';

interface Image {
  key: string;
  value: Uint8Array;
}
interface Images extends DBSchema {
  files: Image;
  module_dbs: Image;
}

function imageStore(name: string, store: 'files' | 'module_dbs') {
  const connect = recordDb<Images>({ name, version: 1, upgrade: (db) => db.createObjectStore(store) });
  return { name, store, connect };
}

/** Where the browser keeps whole SQLite files: the main databases, and one for each installed module. */
export const IMAGE_STORES = {
  main: imageStore('korvane_sqlite_store_v1', 'files'),
  modules: imageStore('korvane_modules_v2', 'module_dbs'),
};
export type ImageStore = keyof typeof IMAGE_STORES;

/** The stored file of a database, empty when there is none yet. */
export async function readImage(key: string, from: ImageStore = 'main'): Promise<Uint8Array> {
  const { connect, store } = IMAGE_STORES[from];
  const bytes = await (await connect()).get(store, key);
  // Older releases stored some as plain buffers.
  return bytes instanceof Uint8Array ? bytes : new Uint8Array(bytes ?? 0);
}

/** The bytes must fill their buffer: the browser stores the whole buffer behind a view. */
export async function putImage(key: string, bytes: Uint8Array, to: ImageStore = 'main'): Promise<void> {
  const { connect, store } = IMAGE_STORES[to];
  const transaction = (await connect()).transaction(store, 'readwrite', { durability: 'strict' });
  await Promise.all([transaction.store.put(bytes, key), transaction.done]);
}
