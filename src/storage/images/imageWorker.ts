// Handing tens of megabytes to the browser's store, or taking them from it, blocks the page; so a worker does it.
import { hasWorkers, taskQueue, workerCalls, yieldToPage } from '../../platform';
import type { ImageAnswer, ImageTask } from './image.worker';
import type { ImageFile } from './imageFiles';
import { IMAGE_STORES, type ImageStore, putImage, readImage, type StoredImage } from './imageRecords';

export type FileBytes = Pick<ImageFile, 'data' | 'size'>;

const call = workerCalls<ImageTask, ImageAnswer>(
  () => new Worker(new URL('./image.worker.ts', import.meta.url), { type: 'module' }),
);

async function askWorker(task: ImageTask, transfer: Transferable[] = []): Promise<ImageAnswer> {
  // Only the page knows whether the host keeps a copy, so it is the one to create the store.
  await IMAGE_STORES[task.store].connect();
  return call(task, { transfer }).catch((error) => ({ error }));
}

/** The stored file of a database. Where anything is wrong with it, the page looks itself. */
export async function loadImage(key: string, store: ImageStore): Promise<StoredImage> {
  const { bytes, stamp = 0 } = hasWorkers() ? await askWorker({ kind: 'read', key, store }) : {};
  return bytes ? { bytes, stamp } : readImage(key, store);
}

const oneAtATime = taskQueue();
/** Kept between images: fresh memory of this size costs more than the copy. */
let spare = new ArrayBuffer(0);

/** Stores the whole file of an open database. It is asked for when its turn comes, and copied at once. */
export const writeImage = (key: string, store: ImageStore, stamp: number, file: () => FileBytes): Promise<void> =>
  oneAtATime(async () => {
    const { data, size } = file();
    if (!hasWorkers()) return putImage(key, { bytes: data.slice(0, size), stamp }, store);
    const buffer = spare.byteLength >= size ? spare : new ArrayBuffer(Math.ceil(size * 1.2));
    new Uint8Array(buffer).set(data.subarray(0, size));
    const { bytes, error } = await askWorker({ kind: 'write', key, store, buffer, size, stamp }, [buffer]);
    spare = bytes?.buffer ?? new ArrayBuffer(0);
    if (error) throw error;
  });

const BYTES_AT_ONCE = 2 ** 21;

/** The file of a database that nobody changes meanwhile. The page goes on between its parts. */
export async function copyWithPauses({ data, size }: FileBytes): Promise<Uint8Array<ArrayBuffer>> {
  const copy = new Uint8Array(size);
  for (let at = 0; at < size; at += BYTES_AT_ONCE) {
    copy.set(data.subarray(at, Math.min(at + BYTES_AT_ONCE, size)), at);
    await yieldToPage();
  }
  return copy;
}

/** The same for a module, whose file nobody changes meanwhile. Modules are large and seldom written: no buffer is kept. */
export const writeModuleImage = (key: string, { data, size }: FileBytes): Promise<void> =>
  oneAtATime(async () => {
    if (!hasWorkers()) return putImage(key, { bytes: data.slice(0, size), stamp: 0 }, 'modules');
    const { buffer } = await copyWithPauses({ data, size });
    const { error } = await askWorker({ kind: 'write', key, store: 'modules', buffer, size, stamp: 0 }, [buffer]);
    if (error) throw error;
  });
