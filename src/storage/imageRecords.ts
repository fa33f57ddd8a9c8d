import type { DBSchema } from 'idb';
import { recordDb } from '../platform';

interface Images extends DBSchema {
  files: { key: string; value: Uint8Array };
}

const images = recordDb<Images>({
  name: 'korvane_sqlite_store_v1',
  version: 1,
  upgrade: (db) => db.createObjectStore('files'),
});

/** The stored file of a database, empty when there is none yet. */
export const readImage = async (key: string): Promise<Uint8Array> =>
  (await (await images()).get('files', key)) ?? new Uint8Array();

/** The bytes must fill their buffer: the browser stores the whole buffer behind a view. */
export async function putImage(key: string, bytes: Uint8Array): Promise<void> {
  const { store, done } = (await images()).transaction('files', 'readwrite', { durability: 'strict' });
  await Promise.all([store.put(bytes, key), done]);
}
