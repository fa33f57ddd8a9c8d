import { isPlainObject, jsonReader, storedValue } from '../../platform';
import { loadAutoBackupKey } from './keyStores';

/** When the user last proved to know what opens the backups. Each is a time (ISO) or null. */
export interface KeyCheckRecord {
  /** The backup key was first seen on this device. */
  setAt: string | null;
  confirmedAt: string | null;
  promptedAt: string | null;
}

const DAY_MS = 24 * 60 * 60 * 1000;
const CHECK_AFTER_MS = 90 * DAY_MS;
const REMIND_AGAIN_AFTER_MS = 30 * DAY_MS;

const none: KeyCheckRecord = { setAt: null, confirmedAt: null, promptedAt: null };

const isTime = (value: unknown): value is string | null =>
  value === null || (typeof value === 'string' && !Number.isNaN(Date.parse(value)));

const record = storedValue<KeyCheckRecord>({
  key: 'halvenmoor:backup-key:check:v1',
  read: jsonReader((value) => {
    if (!isPlainObject(value)) return undefined;
    const { setAt = null, confirmedAt = null, promptedAt = null } = value;
    return isTime(setAt) && isTime(confirmedAt) && isTime(promptedAt) ? { setAt, confirmedAt, promptedAt } : undefined;
  }),
  write: JSON.stringify,
  fallback: none,
});

const noteNow = (field: keyof KeyCheckRecord, now: Date) => record.set({ ...record.get(), [field]: now.toISOString() });

export function isKeyCheckDue({ setAt, confirmedAt, promptedAt }: KeyCheckRecord, now: Date): boolean {
  const known = [setAt, confirmedAt].flatMap((time) => time ?? []).map(Date.parse);
  if (known.length === 0 || now.getTime() - Math.max(...known) < CHECK_AFTER_MS) return false;
  return promptedAt === null || now.getTime() - Date.parse(promptedAt) >= REMIND_AGAIN_AFTER_MS;
}

/** A key file that a password opens was made or read here. */
const knowsKeyFile = storedValue({
  key: 'halvenmoor:backup-key:wrap-cache:v1',
  read: (text) => text !== '',
  fallback: false,
});

/** True when it is time to remind the user of the backup password; this counts as the reminder. */
export async function takeKeyCheckReminder(now = new Date()): Promise<boolean> {
  if (!(await loadAutoBackupKey()) && !knowsKeyFile.get()) return false;
  const { setAt, confirmedAt } = record.get();
  // The time counts from the first start that finds a key.
  if (!setAt && !confirmedAt) noteNow('setAt', now);
  return isKeyCheckDue(record.get(), now) && noteNow('promptedAt', now);
}

export const confirmKeyCheck = (): boolean => noteNow('confirmedAt', new Date());
