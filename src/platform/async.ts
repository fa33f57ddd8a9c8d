import { CodedError } from './codedError';

export interface Cancelable {
  signal?: AbortSignal;
}

export const isAbortError = (error: unknown): boolean => error instanceof Error && error.name === 'AbortError';

/** Runs tasks one at a time, in call order; a failed one doesn't stop the next. */
export function taskQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <T>(task: () => Promise<T> | T): Promise<T> => {
    const run = last.then(task, task);
    last = run.catch(() => {});
    return run;
  };
}

/** Shares one run between all callers and forgets it when it fails, so that the next caller tries again. */
export function runOnce<T>(task: () => Promise<T>): () => Promise<T> {
  let running: Promise<T> | undefined;
  return () => {
    running ??= task().catch((error) => {
      running = undefined;
      throw error;
    });
    return running;
  };
}

/** Runs one at a time across all windows of the app. Pages without locks run it directly. */
export function withWindowLock<T>(name: string, task: () => Promise<T>, { signal }: Cancelable = {}): Promise<T> {
  const locks = globalThis.navigator?.locks;
  return locks ? locks.request(name, signal ? { signal } : {}, task) : task();
}

export const wait = (ms: number, { signal }: Cancelable = {}): Promise<void> =>
  new Promise((resolve, reject) => {
    signal?.throwIfAborted();
    const timer = setTimeout(done, ms);
    signal?.addEventListener('abort', done);
    function done() {
      clearTimeout(timer);
      signal?.removeEventListener('abort', done);
      if (signal?.aborted) reject(signal.reason);
      else resolve();
    }
  });

/** Gives up waiting after `ms`; the task itself goes on. */
export async function withTimeout<T>(promise: Promise<T>, ms: number): Promise<T> {
  const timer = new AbortController();
  try {
    return await Promise.race([
      promise,
      wait(ms, timer).then(() => Promise.reject(new CodedError('TIMEOUT', `No answer after ${ms} ms`))),
    ]);
  } finally {
    timer.abort();
  }
}

/** Stops waiting when the signal is aborted; the task itself goes on. */
export const untilAborted = <T>(promise: Promise<T>, signal?: AbortSignal | null): Promise<T> =>
  new Promise((resolve, reject) => {
    const stop = () => reject(signal?.reason);
    if (signal?.aborted) stop();
    signal?.addEventListener('abort', stop);
    promise.then(resolve, reject).finally(() => signal?.removeEventListener('abort', stop));
  });

/** Tests have none. */
export const hasWorkers = (): boolean => typeof Worker !== 'undefined';

let channel: MessageChannel | undefined;
const resumed: (() => void)[] = [];

/** Lets the page paint and answer input between batches. Timers would cost 4 ms each; a message costs none. */
export function yieldToPage(): Promise<void> {
  if (!channel) {
    channel = new MessageChannel();
    channel.port1.onmessage = () => resumed.shift()?.();
    // In Node an open port keeps the process alive.
    (channel.port1 as { unref?(): void }).unref?.();
  }
  const { port2 } = channel;
  return new Promise((resolve) => {
    resumed.push(resolve);
    port2.postMessage(null);
  });
}

const LONGEST_VISIT_MS = 10;

/** Visits one item after another, and lets the page go on in between. Ends early when the signal is aborted. */
export async function visitWithPauses<Item>(
  items: Iterable<Item>,
  visit: (item: Item) => unknown,
  signal?: AbortSignal,
): Promise<void> {
  let start = performance.now();
  for (const item of items) {
    if (signal?.aborted) return;
    const visited = visit(item);
    if (visited instanceof Promise) await visited;
    if (performance.now() - start < LONGEST_VISIT_MS) continue;
    await yieldToPage();
    start = performance.now();
  }
}

/** What is made of each item, in their order. The page goes on in between. */
export async function mapWithPauses<Item, Result>(
  items: readonly Item[],
  make: (item: Item, index: number) => Result,
): Promise<Result[]> {
  const made: Result[] = [];
  await visitWithPauses(items.entries(), ([index, item]) => made.push(make(item, index)));
  return made;
}

/** Work that nobody waits for: its failure is logged under its name. */
export function inBackground(name: string, task: () => unknown): void {
  Promise.resolve()
    .then(task)
    .catch((error) => {
      if (!isAbortError(error)) console.warn(`[${name}]`, error);
    });
}
