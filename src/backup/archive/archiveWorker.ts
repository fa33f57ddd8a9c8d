/*
 * Hands archive tasks to a worker, or runs them on the page through onPage. That import is
 * dynamic, so this module doesn't load the archive code itself. The name of a task decides the
 * types of its order and result.
 */
import { type Cancelable, inWorker, type JobOptions, startWorker } from '../../platform';
import type { ArchiveTask, ArchiveTasks } from './archiveTasks';

const job = {
  start: () => startWorker('backup/archive/archive'),
  onPage: async (task: ArchiveTask) => (await import('./archiveTasks')).runArchiveTask(task),
};

/** Dumping, JSON, checksums and sealing would each stop the page for half a second. */
export const inArchiveWorker = <Name extends keyof ArchiveTasks>(
  name: Name,
  order: Parameters<ArchiveTasks[Name]>[0],
  options?: JobOptions<never>,
) => inWorker(job, { name, order }, options) as ReturnType<ArchiveTasks[Name]>;

export const peekEncryptedBackup = (file: Blob, key: string, options?: Cancelable) =>
  inArchiveWorker('peek', { file, key }, options);
