/*
 * Serves `joinDataSets` in the worker that `joinInWorker` starts by path.
 */
import { serveInWorker } from '../../platform';
import { joinDataSets } from './joinDataSets';

serveInWorker(joinDataSets);
