import { CodedError, jsonReader, pickLocaleText, storedValue } from '../platform';
import { type BackupPlace, getGoogleDriveDesktopSession, readSavedWebDavSettings, resolveBackupPlace } from '../sync';

export type UnlockedKeys =
  { ok: true; keys: readonly string[] } | { ok: false; reason: 'wrong-password' | 'no-wrap' | 'unreadable' };

/** The backup keys at one place, in a file that the user's backup password opens. */
export interface KeyWrapStore {
  unlock(password: string): Promise<UnlockedKeys>;
}

export function openKeyWrapStore(_place: BackupPlace): KeyWrapStore {
  throw new CodedError(
    'NOT_AVAILABLE_YET',
    pickLocaleText('백업 비밀번호는 아직 준비되지 않은 기능입니다.', 'Backup passwords are not available yet.'),
  );
}

const PLACES: readonly BackupPlace[] = ['nas', 'drive', 'local'];

const chosenPlace = storedValue<BackupPlace | null>({
  key: 'halvenmoor:backup-ux:home:v1',
  read: jsonReader((value) => PLACES.find((place) => place === (value as { choice?: unknown } | null)?.choice)),
  fallback: null,
});

/** Where the key file lies that belongs to the user's backups. */
export function resolveKeyWrapPlace(): BackupPlace {
  const hasDrive = getGoogleDriveDesktopSession() !== null;
  const nasConfigured = Boolean(readSavedWebDavSettings()?.serverAddress.trim());
  const facts = { choice: chosenPlace.get(), nasConfigured, driveAvailable: hasDrive, driveConnected: hasDrive };
  return resolveBackupPlace(facts) ?? 'local';
}
