import { refusal } from '../archive/refusal';

let isTaken = false;

/** Fails with `BACKUP_BUSY` while another backup or restore runs. Gives the way to let go. */
export function takeBackupGuard(): () => void {
  if (isTaken) throw refusal('BACKUP_BUSY');
  isTaken = true;
  return () => {
    isTaken = false;
  };
}

export async function runExclusiveBackupTask<T>(task: () => Promise<T>): Promise<T> {
  const release = takeBackupGuard();
  try {
    return await task();
  } finally {
    release();
  }
}
