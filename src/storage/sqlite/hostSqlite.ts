import { errorMessage, wait } from '../../platform';
import { bookDb } from '../book/browserSqliteStore';
import { callHost, hostDatabase } from './hostDatabase';

/** What the host answers when it is asked to open or repair its database. */
interface Readiness {
  ok: boolean;
  error?: string;
}

const ATTEMPTS = 3;
const PAUSE_MS = 150;
const DAMAGED = /malformed|corrupt|disk i\/o|unable to open/i;
const BUSY = /locked|busy/i;

async function repairHostDatabase(): Promise<Readiness> {
  const host = hostDatabase('sqlite');
  return (host && (await callHost<Readiness | null>(host, 'repairDb'))) ?? { ok: false };
}

export async function ensureIpcHostSqliteReady(): Promise<void> {
  const host = hostDatabase('sqlite');
  if (!host) return;
  const ready = await callHost<Readiness | null>(host, 'ensureReady');
  if (ready?.ok) return;
  console.warn('[sqliteClient] ensureReady failed, attempting repair:', ready?.error);
  const repaired = await repairHostDatabase();
  if (!repaired.ok) throw new Error(repaired.error || ready?.error || 'SQLite database is not available.');
}

/** Opens the page's own `book.db`, where the host keeps none. */
export async function ensureBrowserSqliteReady(): Promise<void> {
  if (!hostDatabase('sqlite')) await bookDb.open();
}

/** Another process has the file: waits while it is busy, and has a damaged one repaired. */
async function withSqliteRetry<T>(task: () => Promise<T>): Promise<T> {
  for (let attempt = 1; ; attempt++)
    try {
      await ensureIpcHostSqliteReady();
      return await task();
    } catch (error) {
      const text = errorMessage(error);
      if (DAMAGED.test(text) && (await repairHostDatabase()).ok) return task();
      if (attempt === ATTEMPTS || !BUSY.test(text)) throw error;
      await wait(PAUSE_MS * attempt);
    }
}

/**
 * An operation on `book.db`, wherever it is kept. Most are tried again when the host's file is busy; `once` is for those
 * that the host answers at once or that are too long to repeat.
 */
export function served<Args extends unknown[], Answer>(
  operation: string,
  inPage: (...args: Args) => Answer | Promise<Answer>,
  { once = false } = {},
): (...args: Args) => Promise<Answer> {
  return async (...args) => {
    const host = hostDatabase('sqlite');
    if (!host) {
      await bookDb.open();
      return inPage(...args);
    }
    const ask = () => callHost<Answer>(host, operation, args);
    return once ? ask() : withSqliteRetry(ask);
  };
}
