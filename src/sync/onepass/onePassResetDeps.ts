import { version } from '../../../package.json';
import {
  autoBackupKeyFingerprint,
  createDefaultAutoBackupKeyStore,
  createSyncKeyStore,
  loadAutoBackupKey,
} from '../../backup';
import { RESET_MARKER_KEY } from '../../places';
import { cancelGoogleDriveDesktopRestore, setGoogleDriveDesktopSession } from '../../places/gdrive';
import { getCommandHostInvoke, hasErrorCode, isCommandHostApp, loadPhonePlugin, phonePlatform } from '../../platform';
import { getSyncStore } from '../engine/versions/syncStore';

/** Everything that the one-time reset reads and clears. */
export interface OnePassResetDeps {
  /** How long one step may take. */
  timeoutMs?: number;
  storage: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;
  secure: {
    hasNasPassword(): Promise<boolean | null>;
    hasDriveRefresh(): Promise<boolean | null>;
    clearNasPassword(): Promise<unknown>;
    clearNasAccount(): Promise<unknown>;
    clearDriveRefresh(): Promise<unknown>;
  };
  /** The key of this device's backups, and the sync key that earlier releases kept beside it. */
  keys: {
    dataKeyStoreAvailable(): Promise<boolean>;
    deviceKeyFp(): Promise<string | null>;
    syncKeyFp(): Promise<string | null>;
    /** Makes the sync key this device's key; true when it did. */
    adoptSyncKey(): Promise<boolean>;
    clearSyncKey(): Promise<unknown>;
  };
  sync: {
    hasJournal(): Promise<boolean>;
    clearMetaObjectsStaging(): Promise<unknown>;
  };
  driveSession: { reset(): void };
  now(): string;
  appVersion: string;
}

/** Where no host or phone keeps secrets, there is nothing to clear. */
const clearOnHost = async (command: string): Promise<unknown> => getCommandHostInvoke()?.(command);

async function clearOnPhone(name: string): Promise<unknown> {
  const store = !isCommandHostApp() && phonePlatform() === 'android' ? loadPhonePlugin('SecureStore') : null;
  return store?.remove({ name });
}

export function createOnePassResetDeps(): OnePassResetDeps {
  const deviceKeys = createDefaultAutoBackupKeyStore();
  const syncKeys = createSyncKeyStore();
  const fingerprint = async (key: string | null) => key && (await autoBackupKeyFingerprint(key));
  /** A damaged one counts as none. */
  const loadSyncKey = () =>
    syncKeys.load().catch((error) => {
      if (hasErrorCode(error, 'SYNC_KEY_INVALID')) return null;
      throw error;
    });
  return {
    storage: localStorage,
    secure: {
      // Only clearing is sure to leave nothing behind.
      hasNasPassword: async () => null,
      hasDriveRefresh: async () => null,
      clearNasPassword: async () => [await clearOnHost('clear_webdav_password'), await clearOnPhone('webdav-password')],
      clearNasAccount: () => clearOnPhone('webdav-account'),
      clearDriveRefresh: () => clearOnHost('clear_google_drive_refresh'),
    },
    keys: {
      dataKeyStoreAvailable: deviceKeys.isAvailable,
      deviceKeyFp: async () => fingerprint(await loadAutoBackupKey()),
      syncKeyFp: async () => fingerprint(await loadSyncKey()),
      async adoptSyncKey() {
        const key = await loadSyncKey();
        if (!key || (await loadAutoBackupKey())) return false;
        await deviceKeys.save(key);
        // Storing a key tells later starts to leave it alone; this reset isn't over yet.
        localStorage.removeItem(RESET_MARKER_KEY);
        return true;
      },
      clearSyncKey: syncKeys.clear,
    },
    sync: {
      hasJournal: async () => (await getSyncStore().getJournal()) !== null,
      clearMetaObjectsStaging: () => getSyncStore().change({ meta: null, objects: [], staging: null }),
    },
    driveSession: {
      reset() {
        cancelGoogleDriveDesktopRestore();
        setGoogleDriveDesktopSession(null);
      },
    },
    now: () => new Date().toISOString(),
    appVersion: version,
  };
}
