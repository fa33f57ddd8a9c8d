import { inWorker } from '../../../platform';
import { type SyncKeys, syncChunkNames } from '../../space';

/** Reads the whole file, and somebody may be typing. */
export const chunkNamesOf = (keys: SyncKeys, file: Blob): Promise<string[]> =>
  inWorker(
    {
      start: () => new Worker(new URL('./chunkNames.worker.ts', import.meta.url), { type: 'module' }),
      onPage: syncChunkNames,
    },
    { keys, file },
  );
