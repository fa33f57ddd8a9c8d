import { announce, isPlainObject, jsonReader, storedValue } from '../platform';
import type { BackupPlace } from './backupPlace';
import { spareFromOnePassReset } from './resetMarker';
import { markForVault } from './vaultMarks';

export const BACKUP_HOME_KEY = 'halvenmoor:backup-ux:home:v1';
export const BACKUP_HOME_EVENT = 'halvenmoor:backup-home-changed';

/** Where the user keeps backups, and when the last one went to Google Drive and into a file. */
export interface BackupHomeRecord {
  choice: BackupPlace | null;
  lastDriveAt: string | null;
  lastFileAt: string | null;
}

const PLACES: readonly BackupPlace[] = ['nas', 'drive', 'local'];

const timeOf = (value: unknown) =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\dT\d\d:\d\d/.test(value) && !Number.isNaN(Date.parse(value))
    ? value
    : null;

const record = storedValue<BackupHomeRecord>({
  key: BACKUP_HOME_KEY,
  read: jsonReader((value) =>
    isPlainObject(value)
      ? {
          choice: PLACES.find((place) => place === value.choice) ?? null,
          lastDriveAt: timeOf(value.lastDriveAt),
          lastFileAt: timeOf(value.lastFileAt),
        }
      : undefined,
  ),
  write: JSON.stringify,
  fallback: { choice: null, lastDriveAt: null, lastFileAt: null },
});

export const readHomeRecord = (): BackupHomeRecord => record.get();

function change(fields: Partial<BackupHomeRecord>): void {
  if (spareFromOnePassReset() && record.set({ ...record.get(), ...fields })) announce(BACKUP_HOME_EVENT);
}

export function writeHomeChoice(choice: BackupPlace | null): void {
  markForVault('place');
  change({ choice });
}

export function recordHomeEvent(kind: 'drive' | 'file', time: string): void {
  if (timeOf(time)) change(kind === 'drive' ? { lastDriveAt: time } : { lastFileAt: time });
}
