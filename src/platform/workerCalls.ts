interface CallOptions {
  transfer?: Transferable[];
  /** A worker that hasn't answered by then is ended, and all its calls fail. */
  giveUpMs?: number;
}

/** A resting worker keeps tens of megabytes. This is longer than the pauses of someone who writes. */
const REST_MS = 10_000;

/**
 * Asks a worker, which answers each call on the port that comes with it. It is started when it is needed and ended when
 * nobody has called for a while, so it must keep nothing; and a call must bear that its script can't be loaded again.
 */
export function workerCalls<Task, Answer>(start: () => Worker) {
  let worker: Worker | undefined;
  let resting: ReturnType<typeof setTimeout> | undefined;
  const open = new Set<MessagePort>();
  const endWorker = () => {
    worker?.terminate();
    worker = undefined;
  };
  return (task: Task, { transfer = [], giveUpMs }: CallOptions = {}): Promise<Answer> => {
    clearTimeout(resting);
    worker ??= start();
    const asked = worker;
    const { port1, port2 } = new MessageChannel();
    open.add(port1);
    return new Promise((resolve, reject) => {
      const giveUp = () => asked.dispatchEvent(new ErrorEvent('error', { message: 'The worker does not answer' }));
      const timer = giveUpMs && setTimeout(giveUp, giveUpMs);
      const end = () => {
        clearTimeout(timer);
        asked.removeEventListener('error', fail);
        port1.close();
        if (open.delete(port1) && !open.size) resting = setTimeout(endWorker, REST_MS);
      };
      const fail = ({ message }: ErrorEvent) => {
        end();
        // The next task starts a new one, which may be there already when the other calls of this one fail.
        if (worker === asked) endWorker();
        reject(new Error(message || 'The worker could not run'));
      };
      asked.addEventListener('error', fail);
      port1.onmessage = ({ data }: MessageEvent<Answer>) => {
        end();
        resolve(data);
      };
      asked.postMessage(task, [port2, ...transfer]);
    });
  };
}
