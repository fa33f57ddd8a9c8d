// Handing tens of megabytes to the browser's store, or taking them from it, blocks the page; so a worker does it.
import { hasWorkers, taskQueue, yieldToPage } from '../../platform';
import type { ImageAnswer, ImageTask } from './image.worker';
import type { ImageFile } from './imageFiles';
import { type ImageStore, putImage, readImage } from './imageRecords';

export type FileBytes = Pick<ImageFile, 'data' | 'size'>;

let worker: Worker | undefined;

function askWorker(task: ImageTask, transfer: Transferable[] = []): Promise<ImageAnswer> {
  worker ??= new Worker(new URL('./image.worker.ts', import.meta.url), { type: 'module' });
  const asked = worker;
  const { port1, port2 } = new MessageChannel();
  return new Promise((resolve) => {
    const end = (answer: ImageAnswer) => {
      asked.removeEventListener('error', fail);
      port1.close();
      resolve(answer);
    };
    const fail = ({ message }: ErrorEvent) => {
      // The next task starts a new one.
      asked.terminate();
      worker = undefined;
      end({ bytes: null, error: new Error(message || 'The image worker could not run') });
    };
    asked.addEventListener('error', fail);
    port1.onmessage = ({ data }: MessageEvent<ImageAnswer>) => end(data);
    asked.postMessage(task, [port2, ...transfer]);
  });
}

/** The stored file of a database, empty when there is none. Where anything is wrong with it, the page looks itself. */
export async function loadImage(key: string, store: ImageStore = 'main'): Promise<Uint8Array> {
  const answer = hasWorkers() ? await askWorker({ kind: 'read', key, store }) : null;
  return answer?.bytes ?? readImage(key, store);
}

const oneAtATime = taskQueue();
/** Kept between images: fresh memory of this size costs more than the copy. */
let spare = new ArrayBuffer(0);

/** Stores the whole file of a main database. It is asked for when its turn comes, and copied at once. */
export const writeImage = (key: string, file: () => FileBytes): Promise<void> =>
  oneAtATime(async () => {
    const { data, size } = file();
    if (!hasWorkers()) return putImage(key, data.slice(0, size));
    const buffer = spare.byteLength >= size ? spare : new ArrayBuffer(Math.ceil(size * 1.2));
    new Uint8Array(buffer).set(data.subarray(0, size));
    const { bytes, error } = await askWorker({ kind: 'write', key, store: 'main', buffer, size }, [buffer]);
    spare = bytes?.buffer ?? new ArrayBuffer(0);
    if (error) throw error;
  });

const BYTES_AT_ONCE = 2 ** 21;

/** The same for a module, whose file nobody changes meanwhile. Modules are large and seldom written: no buffer is kept. */
export const writeModuleImage = (key: string, { data, size }: FileBytes): Promise<void> =>
  oneAtATime(async () => {
    if (!hasWorkers()) return putImage(key, data.slice(0, size), 'modules');
    const buffer = new ArrayBuffer(size);
    for (let at = 0; at < size; at += BYTES_AT_ONCE) {
      new Uint8Array(buffer).set(data.subarray(at, Math.min(at + BYTES_AT_ONCE, size)), at);
      await yieldToPage();
    }
    const { error } = await askWorker({ kind: 'write', key, store: 'modules', buffer, size }, [buffer]);
    if (error) throw error;
  });
