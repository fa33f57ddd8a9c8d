/** Backs up to one place by itself: the user's NAS or Google Drive. */
export interface AutoBackupRunner {
  /** True while changes wait for a backup and one could run now. */
  closeArmed(): boolean;
  /** Called at every change of its state, until the returned function is called. */
  subscribe(listener: () => void): () => void;
  /** Backs up what waits; gives up when the deadline (in milliseconds since 1970) comes too close. */
  flushForClose(deadline: number): Promise<unknown>;
}

/** NOT_AVAILABLE_YET: automatic backups can't be set up yet, so no change ever waits for one. */
const nothingToBackUp: AutoBackupRunner = {
  closeArmed: () => false,
  subscribe: () => () => {},
  flushForClose: async () => {},
};

export const getAutoBackupRunner = (): AutoBackupRunner => nothingToBackUp;
export const getDriveAutoBackupRunner = (): AutoBackupRunner => nothingToBackUp;
