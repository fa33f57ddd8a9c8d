import { type Cancelable, hasWorkers } from './async';
import { CodedError, ownErrorWords } from './codedError';
import { type AppLocale, adoptLocaleOfPage, getAppLocale } from './language/appLocale';
import { isPlainObject } from './values';

type Work<Input, Answer, Progress> = (input: Input, report: (progress: Progress) => void) => Promise<Answer>;

/** Work for a worker of its own, whose script is `serveInWorker(work)`. */
export interface WorkerJob<Input, Answer, Progress = never> {
  start(): Worker;
  /** The same work on the page, where no worker can start. */
  onPage: Work<Input, Answer, Progress>;
}

export interface JobOptions<Progress> extends Cancelable {
  /** Handed over instead of copied. */
  transfer?: Transferable[];
  onProgress?(progress: Progress): void;
}

type Message<Answer, Progress> =
  | { kind: 'ready' }
  | { kind: 'progress'; progress: Progress }
  | { kind: 'done'; answer: Answer }
  | { kind: 'failed'; code: string; message: string };

/** Resolves when its script runs; until then nothing is handed over, so that the page can still do the work. */
function started(start: () => Worker): Promise<Worker | null> {
  return new Promise<Worker | null>((resolve) => {
    const worker = start();
    worker.onmessage = () => resolve(worker);
    worker.onerror = () => {
      worker.terminate();
      resolve(null);
    };
  }).catch(() => null);
}

/** Runs one job in a new worker, in the user's language. Cancelling ends the worker at once. */
export async function inWorker<Input, Answer, Progress>(
  { start, onPage }: WorkerJob<Input, Answer, Progress>,
  input: Input,
  { transfer = [], onProgress = () => {}, signal }: JobOptions<Progress> = {},
): Promise<Answer> {
  const worker = hasWorkers() ? await started(start) : null;
  const listeners = new AbortController();
  try {
    signal?.throwIfAborted();
    if (!worker) return await onPage(input, onProgress);
    return await new Promise<Answer>((resolve, reject) => {
      signal?.addEventListener('abort', () => reject(signal.reason), listeners);
      worker.onerror = ({ message }) => reject(new CodedError('WORKER_FAILED', message));
      worker.onmessage = ({ data }: MessageEvent<Message<Answer, Progress>>) => {
        if (data.kind === 'progress') onProgress(data.progress);
        else if (data.kind === 'done') resolve(data.answer);
        else if (data.kind === 'failed') reject(new CodedError(data.code, data.message));
      };
      worker.postMessage({ input, locale: getAppLocale() }, transfer);
    });
  } finally {
    listeners.abort();
    worker?.terminate();
  }
}

/** The bytes that an answer is, or holds as one of its fields. */
const buffersOf = (answer: unknown): Transferable[] =>
  [answer, ...(answer instanceof Uint8Array || !isPlainObject(answer) ? [] : Object.values(answer))].flatMap((value) =>
    value instanceof Uint8Array && value.buffer instanceof ArrayBuffer ? [value.buffer] : [],
  );

/** The whole script of a worker for `inWorker`. */
export function serveInWorker<Input, Answer, Progress>(work: Work<Input, Answer, Progress>): void {
  const send = (message: Message<Answer, Progress>, transfer: Transferable[] = []) =>
    self.postMessage(message, { transfer });
  self.onmessage = async ({ data }: MessageEvent<{ input: Input; locale: AppLocale }>) => {
    adoptLocaleOfPage(data.locale);
    try {
      const answer = await work(data.input, (progress) => send({ kind: 'progress', progress }));
      send({ kind: 'done', answer }, buffersOf(answer));
    } catch (error) {
      send({
        kind: 'failed',
        code: error instanceof CodedError ? error.code : 'JOB_FAILED',
        message: ownErrorWords(error),
      });
    }
  };
  send({ kind: 'ready' });
}
