import type { DBSchema } from 'idb';
import { errorMessage, isAbortError, pickLocaleText, recordDb } from '../platform';

type Text = readonly [korean: string, english: string];

interface RecordListOptions {
  database: string;
  key: string;
  /** What the user reads when the browser names no reason. */
  failures: { open: Text; read: Text; save: Text; readInterrupted?: Text; saveInterrupted?: Text };
  /** Runs when a changed list is stored. */
  onStored?(): void;
}

/** A list of records that the browser keeps as one value, as backups and the device sync read it. */
export interface RecordList<T> {
  read(): Promise<T[]>;
  /**
   * Changes the list in place and stores it, in one step for all windows. `edit` must not wait for anything.
   * Nothing is stored when it throws, or when `worthStoring` says no to its answer.
   */
  change<Answer>(edit: (records: T[]) => Answer, worthStoring?: (answer: Answer) => boolean): Promise<Answer>;
}

interface ListSchema extends DBSchema {
  data: { key: string; value: unknown };
}

export function recordList<T>({ database, key, failures, onStored }: RecordListOptions): RecordList<T> {
  const connect = recordDb<ListSchema>({
    name: database,
    version: 1,
    upgrade: (db) => {
      if (!db.objectStoreNames.contains('data')) db.createObjectStore('data');
    },
  });
  const open = () => connect().catch((error) => Promise.reject(withReason(error, failures.open)));
  const records = (stored: unknown) => (Array.isArray(stored) ? (stored as T[]) : []);

  return {
    async read() {
      const db = await open();
      try {
        return records(await db.get('data', key));
      } catch (error) {
        throw withReason(error, failures.read, failures.readInterrupted);
      }
    },
    async change(edit, worthStoring = () => true) {
      const db = await open();
      const transaction = db.transaction('data', 'readwrite');
      transaction.done.catch(() => {}); // Awaited below, unless `edit` fails first.
      let answer: ReturnType<typeof edit>;
      try {
        const list = records(await transaction.store.get(key));
        answer = edit(list);
        if (!worthStoring(answer)) return answer;
        await Promise.all([transaction.store.put(list, key), transaction.done]);
      } catch (error) {
        abort(transaction);
        throw withReason(error, failures.save, failures.saveInterrupted);
      }
      onStored?.();
      return answer;
    },
  };
}

function abort(transaction: { abort(): void }) {
  try {
    transaction.abort();
  } catch {
    // It has ended already.
  }
}

/** The browser reports an aborted transaction without a reason as if the user had cancelled it. */
function withReason(error: unknown, failure: Text, interrupted: Text = failure): unknown {
  if (isAbortError(error)) return new Error(pickLocaleText(...interrupted), { cause: error });
  return errorMessage(error) ? error : new Error(pickLocaleText(...failure), { cause: error });
}
