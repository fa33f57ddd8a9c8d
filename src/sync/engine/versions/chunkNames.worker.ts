/*
 * Answers `chunkNamesOf` from a worker by running `syncChunkNames` there.
 */
import { serveInWorker } from '../../../platform';
import { syncChunkNames } from '../../space/sealedObjects';

serveInWorker(syncChunkNames);
