import { sha256Hex } from '../../space/sealedObjects';
import type { StoredEntry } from '../versions/syncStore';

/** The contents as files, each with its check sum. */
export const storedFiles = (contents: readonly (Uint8Array<ArrayBuffer> | Blob)[]) =>
  Promise.all(
    contents.map(async (content): Promise<Pick<StoredEntry, 'file' | 'sha256'>> => {
      const file = new Blob([content]);
      return { file, sha256: await sha256Hex(new Uint8Array(await file.arrayBuffer())) };
    }),
  );
