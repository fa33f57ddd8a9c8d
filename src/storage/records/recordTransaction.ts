import { errorMessage, isAbortError, pickLocaleText } from '../../platform';

/** What the user reads when the browser names no reason. */
export type FailureText = readonly [korean: string, english: string];

interface Transaction {
  done: Promise<unknown>;
  abort(): void;
}

/** Runs the steps and waits until the browser has stored them. A failing step undoes them all. */
export async function recordTransaction<T>(transaction: Transaction, steps: () => Promise<T>): Promise<T> {
  try {
    // Together: a transaction that was given up ends without answering its steps.
    const [result] = await Promise.all([steps(), transaction.done]);
    return result;
  } catch (error) {
    try {
      transaction.abort();
    } catch {
      // It has ended already.
    }
    throw error;
  }
}

/** The browser reports a transaction that it aborted without a reason as if the user had cancelled it. */
export function withReason(error: unknown, failure: FailureText, interrupted = failure): unknown {
  if (isAbortError(error)) return new Error(pickLocaleText(...interrupted), { cause: error });
  return errorMessage(error) ? error : new Error(pickLocaleText(...failure), { cause: error });
}
