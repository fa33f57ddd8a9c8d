import { errorMessage, isAbortError, pickLocaleText, wait } from '../../platform';

/** What the user reads when the browser names no reason. */
export type FailureText = readonly [korean: string, english: string];

const LONGEST_REASON_MS = 1000;

interface Transaction {
  done: Promise<unknown>;
  abort(): void;
}

/** What a step hears whose transaction the browser has ended. */
const isEnded = (error: unknown): boolean =>
  isAbortError(error) || (error instanceof DOMException && error.name === 'TransactionInactiveError');

/** The transaction itself knows why it ended, such as a full disk, though some browsers never tell. */
async function reasonOf({ done }: Transaction, error: unknown): Promise<unknown> {
  const told = done.then(() => error).catch((reason) => reason);
  const reason = await Promise.race([told, wait(LONGEST_REASON_MS).then(() => error)]);
  return isAbortError(reason) ? error : reason;
}

/** Runs the steps and waits until the browser has stored them. A failing step undoes them all. */
export async function recordTransaction<T>(transaction: Transaction, steps: () => Promise<T>): Promise<T> {
  // What throws at once must not leave the end of the transaction without a listener.
  const begin = async () => steps();
  try {
    // Together: a transaction that was given up ends without answering its steps.
    const [result] = await Promise.all([begin(), transaction.done]);
    return result;
  } catch (error) {
    try {
      transaction.abort();
    } catch {
      // It has ended already.
    }
    throw isEnded(error) ? await reasonOf(transaction, error) : error;
  }
}

/** The browser reports a transaction that it aborted without a reason as if the user had cancelled it. */
export function withReason(error: unknown, failure: FailureText, interrupted = failure): unknown {
  if (isAbortError(error)) return new Error(pickLocaleText(...interrupted), { cause: error });
  return errorMessage(error) ? error : new Error(pickLocaleText(...failure), { cause: error });
}
