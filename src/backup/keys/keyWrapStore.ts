import { type Cancelable, CodedError, pickLocaleText } from '../../platform';
import { getGoogleDriveDesktopSession } from '../../sync/gdrive';
import { type BackupPlace, readHomeRecord, resolveBackupPlace } from '../../sync/places';
import { readSavedWebDavSettings } from '../../sync/webdav';

export type UnlockedKeys =
  { ok: true; keys: readonly string[] } | { ok: false; reason: 'wrong-password' | 'no-wrap' | 'unreadable' };

/** The backup keys at one place, in a file that the user's backup password opens. */
export interface KeyWrapStore {
  unlock(password: string, options?: Cancelable): Promise<UnlockedKeys>;
}

export function openKeyWrapStore(_place: BackupPlace): KeyWrapStore {
  throw new CodedError(
    'NOT_AVAILABLE_YET',
    pickLocaleText('백업 비밀번호는 아직 준비되지 않은 기능입니다.', 'Backup passwords are not available yet.'),
  );
}

/** Without a NAS or Drive the key file lies on this device. */
export const keyWrapPlaceFor = (place: unknown): BackupPlace =>
  place === 'nas' || place === 'drive' ? place : 'local';

/** Where the key file lies that belongs to the user's backups. */
export function resolveKeyWrapPlace(): BackupPlace {
  const hasDrive = getGoogleDriveDesktopSession() !== null;
  const nasConfigured = Boolean(readSavedWebDavSettings()?.serverAddress.trim());
  const facts = { choice: readHomeRecord().choice, nasConfigured, driveAvailable: hasDrive, driveConnected: hasDrive };
  return resolveBackupPlace(facts) ?? 'local';
}
