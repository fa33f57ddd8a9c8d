// One backup, now, with the key of this device.
import { backupTexts } from '../../i18n';
import { type BackupPlace, isManualBackupFileName, recordHomeEvent } from '../../places';
import {
  announce,
  type Cancelable,
  isAbortError,
  isFullDisk,
  jsonReader,
  pickTexts,
  storedValue,
} from '../../platform';
import { type LeftOutOfBackup, rowsOf } from '../archive/content';
import { classifyAutoBackupError } from '../auto/failures';
import { noteBackupMade } from '../keyReset/journal';
import { loadAutoBackupKey } from '../keys/keyStores';
import { connectPlace } from '../places/connectPlace';
import { uploadManualBackup } from '../places/providers';
import { saveBackupFile } from './backupFile';

export type ManualBackupCode = keyof ReturnType<typeof backupTexts>['manualErrors'];
export type ManualBackupResult =
  { ok: true; name: string; leftOut: LeftOutOfBackup } | { ok: false; code: ManualBackupCode };

export const manualBackupErrorText = (code: ManualBackupCode): string => pickTexts(backupTexts).manualErrors[code];

/** The names of backups by hand carry no time. Newest first. */
const log = storedValue<{ name: string; at: string }[]>({
  key: 'halvenmoor:backup-ux:manual-log:v1',
  read: jsonReader((value) =>
    rowsOf(value)
      .map(({ name, at }) => ({ name: String(name), at: String(at) }))
      .filter(({ name, at }) => isManualBackupFileName(name) && !Number.isNaN(Date.parse(at))),
  ),
  write: (entries) => JSON.stringify(entries.slice(0, 50)),
  fallback: [],
});

export const readManualBackupLog = log.get;

export function recordManualBackup(name: string): void {
  if (log.set([{ name, at: new Date().toISOString() }, ...log.get().filter((it) => it.name !== name)]))
    announce('halvenmoor:manual-backup-log-changed');
}

const CODES: Record<string, ManualBackupCode> = {
  AUTO_NETWORK: 'NETWORK',
  AUTO_PLACE_BUSY: 'PLACE_BUSY',
  AUTO_CERTIFICATE: 'CERTIFICATE',
  AUTO_BUSY: 'BUSY',
  AUTO_WEBDAV_AUTH: 'AUTH',
  AUTO_DRIVE_AUTH: 'AUTH',
  AUTO_TOO_LARGE: 'TOO_LARGE',
  AUTO_NO_SPACE: 'NO_SPACE',
  AUTO_DRIVE_QUOTA: 'NO_SPACE',
  SIGNED_OUT: 'SIGNED_OUT',
};

export function manualBackupErrorCode(error: unknown, signal?: AbortSignal): ManualBackupCode {
  if (signal?.aborted || isAbortError(error)) return 'CANCELED';
  if (isFullDisk(error)) return 'NO_SPACE';
  const { name, status } = Object(error);
  if (name === 'WebDavStatusError' && (status === 404 || status === 409)) return 'NO_FOLDER';
  return CODES[classifyAutoBackupError(error)] ?? 'FAILED';
}

interface BackupNowOptions extends Cancelable {
  /** Of a saved file. */
  stem?: string;
  /** Seals where the device has no key. */
  typedKey?: string | null;
  /** Asked once nothing else is missing; false cancels. */
  agrees?(): Promise<boolean>;
}

/** "local" saves a file. Never fails. */
export async function backupNow(
  place: BackupPlace,
  { signal, stem, typedKey, agrees }: BackupNowOptions = {},
): Promise<ManualBackupResult> {
  try {
    const files = place === 'local' ? undefined : await connectPlace(place);
    if (files === null) return { ok: false, code: 'NEEDS_CONNECTION' };
    const key = (await loadAutoBackupKey()) ?? typedKey;
    if (!key) return { ok: false, code: 'NEEDS_KEY' };
    if (agrees && !(await agrees())) return { ok: false, code: 'CANCELED' };
    const made =
      place === 'local' || !files
        ? await saveBackupFile(key, { signal, stem })
        : await uploadManualBackup(place, files, key, { signal });
    if (!made) return { ok: false, code: 'CANCELED' };
    await noteBackupMade();
    if (place === 'nas') recordManualBackup(made.name);
    if (place === 'drive') recordHomeEvent('drive', new Date().toISOString());
    return { ok: true, name: made.name, leftOut: made.leftOut };
  } catch (error) {
    return { ok: false, code: manualBackupErrorCode(error, signal) };
  }
}
