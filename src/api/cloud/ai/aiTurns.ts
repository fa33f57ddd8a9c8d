import { withVellicordAbort } from '../session';

/** A browser opens six connections to an address. Answers take minutes, and saving a file must not wait for them. */
const MOST_AT_ONCE = 4;

let running = 0;
const waiting = new Set<() => void>();

function takeTurn(signal: AbortSignal): Promise<void> {
  signal.throwIfAborted();
  return new Promise((resolve, reject) => {
    function begin() {
      waiting.delete(begin);
      running += 1;
      resolve();
    }
    if (running < MOST_AT_ONCE) return begin();
    waiting.add(begin);
    signal.addEventListener('abort', () => waiting.delete(begin) && reject(signal.reason), { once: true });
  });
}

/** Runs an AI request when its turn has come. Cancelling or signing out ends it, also while it waits. */
export const inAiTurn = <T>(request: (signal: AbortSignal) => Promise<T>, cancel?: AbortSignal): Promise<T> =>
  withVellicordAbort(async (signal) => {
    await takeTurn(signal);
    try {
      signal.throwIfAborted();
      return await request(signal);
    } finally {
      running -= 1;
      const [next] = waiting;
      next?.();
    }
  }, cancel);
