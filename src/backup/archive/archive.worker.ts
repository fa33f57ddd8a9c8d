/*
 * Answers the tasks sent to this worker with runArchiveTask.
 */
import { serveInWorker } from '../../platform';
import { runArchiveTask } from './archiveTasks';

serveInWorker(runArchiveTask);
