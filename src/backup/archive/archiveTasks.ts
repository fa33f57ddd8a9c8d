/*
 * Ties the name of each archive task to the function that does it, so that a worker and the page
 * run the same code.
 */
import { buildBackupArchive } from './buildArchive';
import { openArchive, peekArchive } from './openArchive';
import { encryptLocalBackup } from './sealedFile';
import { writeZip, type ZipFiles } from './writeZip';

const TASKS = {
  build: buildBackupArchive,
  open: openArchive,
  peek: peekArchive,
  seal: async ({ files, key }: { files: ZipFiles; key: string }) => encryptLocalBackup(await writeZip(files), key),
};

export type ArchiveTasks = typeof TASKS;
export type ArchiveTask = { name: keyof ArchiveTasks; order: unknown };

/**
 * The cast drops the tie between name and order; the signature of inArchiveWorker keeps it.
 */
export const runArchiveTask = ({ name, order }: ArchiveTask): Promise<unknown> => TASKS[name](order as never);
