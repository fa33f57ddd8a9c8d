import type { DBSchema } from 'idb';
import { recordDb } from '../../platform';
import { recordTransaction } from '../records/recordTransaction';
import { BLOCK_BYTES, type ImageFile } from './imageFiles';
import type { StoredImage } from './imageRecords';

interface ChangedBlocks extends DBSchema {
  blocks: { key: [database: string, stamp: number, block: number]; value: Uint8Array };
}

export const CHANGES_DATABASE = 'halvenmoor_sqlite_changes_v1';
const changes = recordDb<ChangedBlocks>({
  name: CHANGES_DATABASE,
  holds: 'work',
  neverFrozen: true,
  version: 1,
  upgrade: (db) => db.createObjectStore('blocks'),
});

const numberAt = (bytes: Uint8Array, at: number) =>
  bytes.length < 100 ? 0 : new DataView(bytes.buffer, bytes.byteOffset).getUint32(at);

/** More at a time would hold up the page. */
const BLOCKS_AT_A_TIME = 64;

/** Stores the given blocks for each stamp, all or none. A few are on their way when this returns its promise. */
export async function storeBlocks(database: string, stamps: readonly number[], file: ImageFile, blocks: number[]) {
  const copies = blocks
    .map((block) => ({ block, start: block * BLOCK_BYTES }))
    .filter(({ start }) => start < file.size)
    .map(({ block, start }) => ({ block, bytes: file.data.slice(start, Math.min(start + BLOCK_BYTES, file.size)) }));
  const transaction = (await changes()).transaction('blocks', 'readwrite');
  await recordTransaction(transaction, async () => {
    let count = 0;
    for (const stamp of stamps)
      for (const { block, bytes } of copies) {
        const write = transaction.store.put(bytes, [database, stamp, block]);
        if (++count % BLOCKS_AT_A_TIME === 0) await write;
        // A failure ends the transaction, which tells of it.
        else write.catch(() => {});
      }
    // Now, not when the page gets round to it: a page that closes at this moment still gets them stored.
    transaction.commit();
  });
}

interface Latest {
  bytes: Uint8Array;
  /** The blocks that were stored after the image. */
  changed: number[];
}

/** The image with the changes that were stored after it; where they fit, they are laid into its own bytes. */
export async function withStoredBlocks(database: string, { bytes: image, stamp }: StoredImage): Promise<Latest> {
  if (!stamp) return { bytes: image, changed: [] };
  const { store, done } = (await changes()).transaction('blocks');
  const range = IDBKeyRange.bound([database, stamp], [database, stamp, []]);
  const [keys, blocks] = await Promise.all([store.getAllKeys(range), store.getAll(range), done]);
  return { bytes: withBlocks(image, keys, blocks), changed: keys.map(([, , block]) => block) };
}

export function withBlocks(
  image: Uint8Array,
  keys: readonly ChangedBlocks['blocks']['key'][],
  blocks: readonly Uint8Array[],
): Uint8Array {
  if (!blocks.length) return image;
  const start = (i: number) => (keys[i] as ChangedBlocks['blocks']['key'])[2] * BLOCK_BYTES;
  const size = Math.max(...blocks.map((block, i) => start(i) + block.length));
  const whole = size <= image.length ? image : new Uint8Array(size);
  if (whole !== image) whole.set(image);
  blocks.forEach((block, i) => {
    whole.set(block, start(i));
  });
  const pageSize = numberAt(whole, 16) >>> 16;
  // The header knows how many pages there are; the file may have become smaller.
  return whole.subarray(0, numberAt(whole, 28) * (pageSize === 1 ? 65536 : pageSize));
}

/** Removes the changes of all images but the one with this stamp. */
export async function forgetOtherBlocks(database: string, stamp: number): Promise<void> {
  const { store, done } = (await changes()).transaction('blocks', 'readwrite');
  await Promise.all([
    store.delete(IDBKeyRange.bound([database], [database, stamp], false, true)),
    store.delete(IDBKeyRange.bound([database, stamp, []], [database, []])),
    done,
  ]);
}
