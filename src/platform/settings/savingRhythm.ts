const COPY_AFTER_MS = 300;

interface Tasks {
  /** Puts the work where it outlives a crash. */
  copy(): unknown;
  save(): unknown;
  /** So long may the typing go on without a pause. */
  saveAtLatestMs?: number;
}

type Task = 'copy' | 'save' | 'saveAtLatest';

/** When typed work is copied and saved: the copy comes while the typing goes on, the save in its next pause. */
export function savingRhythm({ copy, save, saveAtLatestMs }: Tasks) {
  const timers = new Map<Task, ReturnType<typeof setTimeout>>();
  function start(task: Task, ms: number, run: () => unknown): void {
    if (timers.has(task)) return;
    const timer = setTimeout(() => {
      timers.delete(task);
      run();
    }, ms);
    timers.set(task, timer);
  }
  function stop(...tasks: Task[]): void {
    for (const task of tasks) {
      clearTimeout(timers.get(task));
      timers.delete(task);
    }
  }
  return {
    isCopyDue: () => timers.has('copy'),
    copySoon: () => start('copy', COPY_AFTER_MS, copy),
    /** Another change puts the save off, but never beyond `saveAtLatestMs`. A refused save is tried again in this way. */
    saveAfter(ms: number): void {
      stop('save');
      start('save', ms, save);
      if (saveAtLatestMs !== undefined) start('saveAtLatest', saveAtLatestMs, save);
    },
    /** For who copies now. */
    stopCopy: () => stop('copy'),
    /** For who saves now, or no longer needs to. */
    stopSave: () => stop('save', 'saveAtLatest'),
  };
}
