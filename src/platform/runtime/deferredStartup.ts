import { inBackground } from '../async';

const WITHOUT_IDLE_MS = 150;

/** Runs start-up work that can wait once the page is idle, at the latest after the time-out. A failure is only logged. */
export function scheduleDeferredStartup(task: () => unknown, timeoutMs = 2500): void {
  const run = () => inBackground('deferredStartup', task);
  if (typeof globalThis.requestIdleCallback === 'function') requestIdleCallback(run, { timeout: timeoutMs });
  else setTimeout(run, WITHOUT_IDLE_MS);
}
