import { adoptModuleDatabase } from '../../import/engine';
import { serveInWorker } from '../../platform';
import type { AdoptionJob } from './importModule';

serveInWorker(({ bytes, ...module }: AdoptionJob) => adoptModuleDatabase(bytes, module));
