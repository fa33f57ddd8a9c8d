import type { DBSchema } from 'idb';
import { recordDb } from '../../platform';
import { type FailureText, recordTransaction, withReason } from './recordTransaction';

interface RecordListOptions {
  database: string;
  key: string;
  failures: Record<'open' | 'read' | 'save', FailureText> &
    Partial<Record<'readInterrupted' | 'saveInterrupted', FailureText>>;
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
      const transaction = (await open()).transaction('data', 'readwrite');
      const { answer, isStored } = await recordTransaction(transaction, async () => {
        const list = records(await transaction.store.get(key));
        const answer = edit(list);
        const isStored = worthStoring(answer);
        if (isStored) await transaction.store.put(list, key);
        return { answer, isStored };
      }).catch((error) => {
        throw withReason(error, failures.save, failures.saveInterrupted);
      });
      if (isStored) onStored?.();
      return answer;
    },
  };
}
