// Handing tens of megabytes to the browser's store, or taking them from it, blocks the page; so a worker does it.
import { hasWorkers, startWorker, taskQueue, workerCalls, yieldToPage } from '../../platform';
import type { ImageAnswer, ImageTask } from './image.worker';
import { BLOCK_BYTES, type ImageFile } from './imageFiles';
import { IMAGE_STORES, type ImageStore, putImage, readImage, type StoredImage } from './imageRecords';

export type FileBytes = Pick<ImageFile, 'data' | 'size'>;

const call = workerCalls<ImageTask, ImageAnswer>(() => startWorker('storage/images/image'));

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

const BYTES_AT_ONCE = 2 ** 20;

async function copyInPieces({ data, size }: FileBytes, into: ArrayBuffer): Promise<void> {
  for (let at = 0; at < size; at += BYTES_AT_ONCE) {
    new Uint8Array(into).set(data.subarray(at, Math.min(at + BYTES_AT_ONCE, size)), at);
    await yieldToPage();
  }
}

interface Copy {
  buffer: ArrayBuffer;
  size: number;
}

/** Copies a file that may change meanwhile: what did is copied again, at once, and `onCopied` called at that moment. */
async function copyOf(file: ImageFile, onCopied: () => void): Promise<Copy> {
  const before = file.size;
  const buffer = spare.byteLength >= before ? spare : new ArrayBuffer(Math.ceil(before * 1.2));
  spare = buffer;
  const changed = new Set<number>();
  file.changedInCopy = changed;
  await copyInPieces(file, buffer);
  file.changedInCopy = undefined;
  const { data, size } = file;
  if (size > buffer.byteLength) return copyOf(file, onCopied);
  const copy = new Uint8Array(buffer);
  for (const block of changed) {
    const start = block * BLOCK_BYTES;
    if (start < size) copy.set(data.subarray(start, Math.min(start + BLOCK_BYTES, size)), start);
  }
  if (size > before) copy.set(data.subarray(before, size), before);
  onCopied();
  return { buffer, size };
}

/** Below this, a file is moved to a larger place faster than anybody notices. */
const LARGE = 2 ** 23;

/**
 * A file fills its memory when it is opened, and the first change that makes it grow would stop the page until all of it
 * is copied. This copies a large one before, piece by piece, to where it has room.
 */
export const makeRoomAhead = (file: ImageFile): Promise<void> =>
  oneAtATime(async () => {
    if (file.size < LARGE || file.data.length > file.size) return;
    spare = new ArrayBuffer(0);
    await copyOf(file, () => {
      file.data = new Uint8Array(spare);
      spare = new ArrayBuffer(0);
    });
  });

/**
 * Stores the copy of a file, and gives its buffer back. The worker takes the copy with it. Where it doesn't answer, as
 * when its script is out of reach by now, the page stores another.
 */
async function storeCopy(key: string, store: ImageStore, stamp: number, copy: () => Promise<Copy>) {
  if (hasWorkers()) {
    const { buffer, size } = await copy();
    const { bytes, error } = await askWorker({ kind: 'write', key, store, buffer, size, stamp }, [buffer]);
    if (bytes) return { buffer: bytes.buffer, error };
  }
  const { buffer, size } = await copy();
  await putImage(key, { bytes: new Uint8Array(buffer.slice(0, size)), stamp }, store);
  return { buffer };
}

/** Stores the whole file of an open database as it is when `onCopied` is called last. */
export const writeImage = (
  key: string,
  store: ImageStore,
  stamp: number,
  file: ImageFile,
  onCopied = () => {},
): Promise<void> =>
  oneAtATime(async () => {
    const { buffer, error } = await storeCopy(key, store, stamp, () => copyOf(file, onCopied));
    spare = buffer;
    if (error) throw error;
  });

/** The whole file, which nobody may change meanwhile. */
export async function copyWithPauses(file: FileBytes): Promise<Uint8Array<ArrayBuffer>> {
  const buffer = new ArrayBuffer(file.size);
  await copyInPieces(file, buffer);
  return new Uint8Array(buffer);
}

/** Stores the file of a module, which nobody changes meanwhile. Modules are large and seldom written: no buffer is kept. */
export const writeModuleImage = (key: string, file: FileBytes): Promise<void> =>
  oneAtATime(async () => {
    const copy = async () => ({ buffer: (await copyWithPauses(file)).buffer, size: file.size });
    const { error } = await storeCopy(key, 'modules', 0, copy);
    if (error) throw error;
  });
