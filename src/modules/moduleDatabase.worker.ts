import { serveInWorker } from '../platform';
import { buildModuleDatabase } from './engine/sqlite/moduleDatabase';
import type { DatabaseJob } from './fillFromDocument';

serveInWorker(({ module, payload }: DatabaseJob) => buildModuleDatabase(module, payload));
