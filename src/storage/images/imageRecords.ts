import type { DBSchema } from 'idb';
import { recordDb } from '../../platform';
import { bytesOf, getChecked, getWithCopy, putWithCopy } from './imageCopy';
import { noteRefusedWrite } from './storeTrouble';

interface Image {
  key: string;
  value: unknown;
}
interface Images extends DBSchema {
  files: Image;
  module_dbs: Image;
}

function imageStore(name: string, store: 'files' | 'module_dbs') {
  const connect = recordDb<Images>({ name, holds: 'work', version: 1, upgrade: (db) => db.createObjectStore(store) });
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
  const images = (await connect()).transaction(store).store;
  if (from === 'modules') return bytesOf(await images.get(key));
  const { image, isCopy } = await getWithCopy(images, key);
  // At once: the next damage may hit the copy.
  if (isCopy) await putImage(key, image.slice(), from).catch((error) => noteRefusedWrite(key, error));
  return image;
}

/** The same where nothing is wrong with the file, else null. */
export async function readSoundImage(key: string, from: ImageStore): Promise<Uint8Array<ArrayBuffer> | null> {
  const { connect, store } = IMAGE_STORES[from];
  const { image, isSound } = await getChecked((await connect()).transaction(store).store, key);
  return isSound ? image : null;
}

export async function putImage(key: string, bytes: Uint8Array, to: ImageStore = 'main'): Promise<void> {
  const { connect, store } = IMAGE_STORES[to];
  const transaction = (await connect()).transaction(store, 'readwrite', { durability: 'strict' });
  // Modules come from elsewhere and can be installed again, so they need no second place.
  const writes = to === 'modules' ? transaction.store.put(bytes, key) : putWithCopy(transaction.store, key, bytes);
  await Promise.all([writes, transaction.done]);
}
