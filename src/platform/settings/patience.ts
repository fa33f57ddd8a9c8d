// A browser that closes its store, as it does on a full disk, may leave a call without any answer for ever.
import { withTimeout } from '../async';
import { hasErrorCode } from '../codedError';

/** Doubles each time it runs out, so that a slow disk gets its large file stored in the end. */
let patienceMs = 15_000;

/** An opening that has no answer in time fails, and is closed should it come after all. */
export async function openInTime<Db extends { close(): void }>(opening: Promise<Db>): Promise<Db> {
  try {
    return await withTimeout(opening, patienceMs);
  } catch (error) {
    if (hasErrorCode(error, 'TIMEOUT')) {
      patienceMs *= 2;
      opening.then((db) => db.close()).catch(() => {});
    }
    throw error;
  }
}

/** Ends a transaction as aborted when its connection is closed, or none of its requests was answered for a long time. */
export function giveUpWhenSilent(transaction: IDBTransaction, onSilence: () => void): void {
  const allowedMs = patienceMs;
  let hasAnswered = false;

  function giveUp() {
    try {
      transaction.abort();
    } catch {
      // It was being committed, and may still be stored.
    }
    transaction.dispatchEvent(new Event('abort'));
  }
  function noteAnswer() {
    hasAnswered = true;
  }
  const watch = setInterval(() => {
    if (!hasAnswered) {
      console.warn(`[storage] ${transaction.db.name} doesn't answer`);
      patienceMs = Math.max(patienceMs, 2 * allowedMs);
      onSilence();
      giveUp();
    }
    hasAnswered = false;
  }, allowedMs);
  function end() {
    clearInterval(watch);
    transaction.db.removeEventListener('close', giveUp);
  }

  transaction.db.addEventListener('close', giveUp);
  transaction.addEventListener('success', noteAnswer, { capture: true });
  transaction.addEventListener('complete', end);
  transaction.addEventListener('abort', end);
}
