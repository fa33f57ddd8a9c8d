import { getWorkCopyHost, WITH_WORK_COPY } from './runtime/hosts';

/** Starts the worker whose script is `src/<name>.worker.ts`. */
export const startWorker = (name: string): Worker =>
  new Worker(new URL('../worker.ts', import.meta.url), {
    type: 'module',
    name: getWorkCopyHost() ? name + WITH_WORK_COPY : name,
  });
