import { taskQueue } from '../platform';
import type { ImageFile } from './imageFiles';
import { type ImageStore, putImage } from './imageRecords';
import type { ImageToWrite, ImageWritten } from './imageWriter.worker';

export type FileBytes = Pick<ImageFile, 'data' | 'size'>;

let worker: Worker | null | undefined;
/** Kept between images: fresh memory of this size costs more than the copy. */
let spare = new ArrayBuffer(0);

function startWorker(): Worker | null {
  // Tests have none.
  if (typeof Worker === 'undefined') return null;
  return new Worker(new URL('./imageWriter.worker.ts', import.meta.url), { type: 'module' });
}

const oneAtATime = taskQueue();

/**
 * Stores the whole file of a database. It is asked for when its turn comes, right before it is copied. A worker stores
 * it, since handing tens of megabytes to the browser's store blocks the page.
 */
export const writeImage = (key: string, file: () => FileBytes, to: ImageStore = 'main'): Promise<void> =>
  oneAtATime(() => write(key, file(), to));

function write(key: string, { data, size }: FileBytes, to: ImageStore): Promise<void> {
  worker ??= startWorker();
  if (!worker) return putImage(key, data.slice(0, size), to);
  const writer = worker;
  // Modules are large and seldom written, so theirs is not kept.
  const buffer = to === 'main' && spare.byteLength >= size ? spare : new ArrayBuffer(Math.ceil(size * 1.2));
  new Uint8Array(buffer).set(data.subarray(0, size));
  return new Promise((resolve, reject) => {
    writer.onmessage = ({ data: written }: MessageEvent<ImageWritten>) => {
      if (to === 'main') spare = written.buffer;
      if (written.error) reject(written.error);
      else resolve();
    };
    writer.onerror = (event) => {
      // The next image starts a new one.
      writer.terminate();
      worker = undefined;
      spare = new ArrayBuffer(0);
      reject(new Error(event.message || 'The image writer could not run'));
    };
    writer.postMessage({ key, buffer, size, to } satisfies ImageToWrite, [buffer]);
  });
}
