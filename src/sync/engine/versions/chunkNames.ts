import { inWorker, startWorker } from '../../../platform';
import { type SyncKeys, syncChunkNames } from '../../space';

/** Reads the whole file, and somebody may be typing. */
export const chunkNamesOf = (keys: SyncKeys, file: Blob): Promise<string[]> =>
  inWorker(
    {
      start: () => startWorker('sync/engine/versions/chunkNames'),
      onPage: syncChunkNames,
    },
    { keys, file },
  );
