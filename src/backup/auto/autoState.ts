// What a runner keeps in the settings store.

import { isAutoBackupFileName } from '../../places';
import { fieldsOf, jsonReader, storedValue } from '../../platform';
import { readLeftOut } from '../archive/content';

export const INTERVAL_HOURS = [6, 12, 24, 72, 168] as const;

const ERROR_CODES = [
  'AUTO_NETWORK',
  'AUTO_PLACE_BUSY',
  'AUTO_CERTIFICATE',
  'AUTO_BUSY',
  'AUTO_WEBDAV_AUTH',
  'AUTO_WEBDAV_STATUS',
  'AUTO_DRIVE_AUTH',
  'AUTO_DRIVE_QUOTA',
  'AUTO_NO_SPACE',
  'AUTO_TOO_LARGE',
  'AUTO_KEY',
  'AUTO_FAILED',
] as const;
export type AutoBackupErrorCode = (typeof ERROR_CODES)[number];

const textOf = (value: unknown, form = /./) => (typeof value === 'string' && form.test(value) ? value : null);
const timeOf = (value: unknown) => (typeof value === 'string' && !Number.isNaN(Date.parse(value)) ? value : null);
const namesOf = (value: unknown[]) => [...new Set(value.map(String))].filter(isAutoBackupFileName).sort().slice(-200);

export function readConfig(value: unknown) {
  const { enabled, intervalHours, keep, keyFingerprint } = fieldsOf(value);
  return {
    enabled: enabled === true,
    intervalHours: (INTERVAL_HOURS.find((hours) => hours === intervalHours) ?? 24) as number,
    keep: Number.isInteger(keep) && Number(keep) >= 3 && Number(keep) <= 50 ? Number(keep) : 10,
    keyFingerprint: textOf(keyFingerprint, /^[\da-f]{8}$/) ?? undefined,
  };
}

export function readState(value: unknown) {
  const given = fieldsOf(value);
  return {
    /** Which folder and user this state belongs to. */
    connectionTag: textOf(given.connectionTag),
    lastSuccessAt: timeOf(given.lastSuccessAt),
    lastSuccessName: textOf(given.lastSuccessName),
    lastAttemptAt: timeOf(given.lastAttemptAt),
    failureCount: Number.isInteger(given.failureCount) ? Math.max(0, Number(given.failureCount)) : 0,
    nextRetryAt: timeOf(given.nextRetryAt),
    lastError: ERROR_CODES.find((code) => code === given.lastError) ?? null,
    pruneWarning: given.pruneWarning === true,
    /** The last run that found nothing to upload, and why. */
    lastCheckAt: timeOf(given.lastCheckAt),
    lastSkip: (['empty', 'unchanged'] as const).find((why) => why === given.lastSkip) ?? null,
    lastContentMac: textOf(given.lastContentMac, /^[\da-f]{32}$/),
    ownNames: namesOf(Array.isArray(given.ownNames) ? given.ownNames : [given.lastSuccessName]),
    /** Uploads that were never confirmed; what lies under these names may be half a file. */
    unconfirmedNames: namesOf(Array.isArray(given.unconfirmedNames) ? given.unconfirmedNames : []),
    /** The first change that no backup holds. */
    dirtyAt: timeOf(given.dirtyAt),
    leftOut: readLeftOut(given.leftOut),
  };
}

export type AutoBackupConfig = ReturnType<typeof readConfig>;
export type AutoBackupState = ReturnType<typeof readState>;

export function storedRecords(place: 'webdav' | 'gdrive') {
  const stored = <T>(name: string, read: (value: unknown) => T) =>
    storedValue<T | null>({
      key: `halvenmoor:${place}:auto-backup:${name}:v1`,
      read: jsonReader(read),
      write: JSON.stringify,
      fallback: null,
    });
  return { config: stored('config', readConfig), state: stored('state', readState) };
}

export const isAutoBackupOn = (): boolean =>
  (['webdav', 'gdrive'] as const).some((place) => storedRecords(place).config.get()?.enabled);
