import type { DBSchema, IDBPObjectStore } from 'idb';
import {
  CodedError,
  deleteChecked,
  fitsChecksum,
  getChecked,
  hasWorkCopy,
  isLostValueError,
  mendFromWorkCopy,
  putChecked,
  recordDb,
} from '../../platform';
import { recordTransaction } from '../records/recordTransaction';
import { noteRefusedWrite, noteRepaired } from './storeTrouble';

interface Image {
  key: string;
  value: unknown;
}
interface Images extends DBSchema {
  files: Image;
  module_dbs: Image;
}
type StoreName = 'files' | 'module_dbs';

function imageStore(name: string, store: StoreName) {
  const connect = recordDb<Images>({
    name,
    holds: 'work',
    neverFrozen: true,
    version: 1,
    upgrade: (db) => db.createObjectStore(store),
  });
  return { name, store, connect };
}

/** Where the browser keeps whole SQLite files: the main databases, those of what the user writes, one for each module. */
export const IMAGE_STORES = {
  main: imageStore('korvane_sqlite_store_v1', 'files'),
  domains: imageStore('halvenmoor_domain_sqlite_v1', 'files'),
  modules: imageStore('korvane_modules_v2', 'module_dbs'),
};
export type ImageStore = keyof typeof IMAGE_STORES;

export interface StoredImage {
  /** Empty when there is no file. They must fill their buffer: the browser stores the whole buffer behind a view. */
  bytes: Uint8Array<ArrayBuffer>;
  /** Ties the blocks that changed later to this image. 0: it has none. */
  stamp: number;
}

export const newStamp = (): number => 1 + Math.floor(Math.random() * 0x7ffffffe);

export const stampKey = (key: string) => `${key} stamp`;
const secondKey = (key: string) => `${key} copy`;

/** Older releases stored some files as plain buffers. */
export const bytesOf = (stored: unknown): Uint8Array<ArrayBuffer> =>
  stored instanceof Uint8Array
    ? (stored as Uint8Array<ArrayBuffer>)
    : new Uint8Array((stored as ArrayBuffer | undefined) ?? []);

/** Older releases kept the stamp in the file's own header. */
export const stampInHeader = (bytes: Uint8Array) =>
  bytes.length < 100 ? 0 : new DataView(bytes.buffer, bytes.byteOffset).getUint32(60);

async function getImage(key: string, from: ImageStore) {
  const { connect, store } = IMAGE_STORES[from];
  const images = (await connect()).transaction(store);
  const [{ value, checksum, isSound }, stamp] = await recordTransaction(images, () =>
    Promise.all([getChecked(images.store, key), images.store.get(stampKey(key))]),
  );
  const bytes = bytesOf(value);
  return { image: { bytes, stamp: typeof stamp === 'number' ? stamp : stampInHeader(bytes) }, checksum, isSound };
}

/** The stored file of a database; null when the disk has damaged it. */
export async function readSoundImage(key: string, from: ImageStore): Promise<StoredImage | null> {
  try {
    const { image, isSound } = await getImage(key, from);
    return isSound ? image : null;
  } catch (error) {
    if (isLostValueError(error)) return null;
    throw error;
  }
}

/** The same, from a copy where the disk has damaged it. */
export async function readImage(key: string, from: ImageStore = 'main'): Promise<StoredImage> {
  const { name, connect, store } = IMAGE_STORES[from];
  const sound = await readSoundImage(key, from);
  if (sound) return sound;
  await mendFromWorkCopy(name, store, key);
  const { image, checksum, isSound } = await getImage(key, from);
  if (isSound) return image;

  const second = await (await connect()).get(store, secondKey(key));
  if (second && fitsChecksum(second, checksum)) {
    noteRepaired(key);
    const mended = { ...image, bytes: bytesOf(second) };
    // At once: the next damage may hit the second one.
    await putImage(key, mended, from).catch((error) => noteRefusedWrite(key, error));
    return mended;
  }
  // An empty file would pass for a new one. What is left of the user's own writing is for the engine to judge.
  if (!image.bytes.length || from === 'modules')
    throw new CodedError('SQLITE_CORRUPT', `${key} can't be read from the disk`);
  return image;
}

type Writing = IDBPObjectStore<Images, [StoreName], StoreName, 'readwrite'>;

const deleteImageIn = (images: Writing, key: string) =>
  Promise.all([deleteChecked(images, key), images.delete(stampKey(key)), images.delete(secondKey(key))]);

/** Stores these files, all or none; null deletes one. */
export async function putImages(files: readonly (readonly [key: string, StoredImage | null])[], to: ImageStore) {
  const { connect, store } = IMAGE_STORES[to];
  const db = await connect();
  // Without the host's copy a file lies here twice. Modules come from elsewhere and can be installed again.
  const needsSecond = to !== 'modules' && !hasWorkCopy(db);
  const transaction = db.transaction(store, 'readwrite');
  const images = transaction.store;
  await recordTransaction(transaction, async () => {
    for (const [key, image] of files) {
      await deleteImageIn(images, key);
      if (!image) continue;
      await putChecked(images, key, image.bytes);
      if (to !== 'modules') await images.put(image.stamp, stampKey(key));
      if (needsSecond) await images.put(image.bytes, secondKey(key));
    }
  });
}

export const putImage = (key: string, image: StoredImage, to: ImageStore = 'main'): Promise<void> =>
  putImages([[key, image]], to);
