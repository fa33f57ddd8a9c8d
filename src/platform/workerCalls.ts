interface CallOptions {
  transfer?: Transferable[];
  /** A worker that hasn't answered by then is ended, and all its calls fail. */
  giveUpMs?: number;
}

/** Asks a worker that stays: it is started at the first call, and answers each on the port that comes with it. */
export function workerCalls<Task, Answer>(start: () => Worker) {
  let worker: Worker | undefined;
  return (task: Task, { transfer = [], giveUpMs }: CallOptions = {}): Promise<Answer> => {
    worker ??= start();
    const asked = worker;
    const { port1, port2 } = new MessageChannel();
    return new Promise((resolve, reject) => {
      const giveUp = () => asked.dispatchEvent(new ErrorEvent('error', { message: 'The worker does not answer' }));
      const timer = giveUpMs && setTimeout(giveUp, giveUpMs);
      const end = () => {
        clearTimeout(timer);
        asked.removeEventListener('error', fail);
        port1.close();
      };
      const fail = ({ message }: ErrorEvent) => {
        end();
        // The next task starts a new one.
        asked.terminate();
        worker = undefined;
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
