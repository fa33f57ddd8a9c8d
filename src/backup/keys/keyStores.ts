import { spareFromOnePassReset } from '../../sync/places';
import { type KeyStoreFailure, keyStoreError } from './keyErrors';
import { normalizeSyncKey, readKey } from './keyForm';
import { androidSlot, desktopSlot, type SecretSlot } from './secretSlots';

export interface KeyStore {
  isAvailable(): Promise<boolean>;
  save(key: string): Promise<void>;
  /** Null when there is none, or no storage. */
  load(): Promise<string | null>;
  clear(): Promise<void>;
}

/** `kind` chooses the texts of its failures. */
export function keyStoreOver(slot: SecretSlot, kind: 'auto' | 'sync' | 'reset'): KeyStore {
  const fail = (why: KeyStoreFailure, code = 'STORAGE_FAILED') =>
    Promise.reject(keyStoreError(why, `${kind.toUpperCase()}_KEY_${code}`));
  return {
    isAvailable: slot.isAvailable,
    async save(text) {
      const key = kind === 'sync' ? normalizeSyncKey(text) : readKey(text);
      if (!key) return fail(`${kind}Form`, 'INVALID');
      if (!(await slot.isAvailable())) return fail(`${kind}Unavailable`, 'STORAGE_UNAVAILABLE');
      if (!spareFromOnePassReset()) return fail(`${kind}Save`);
      await slot.set(key).catch(() => fail(`${kind}Save`));
    },
    async load() {
      if (!(await slot.isAvailable())) return null;
      const stored = await slot.get().catch(() => (kind === 'auto' ? null : fail(`${kind}Read`)));
      return readKey(stored) ?? (kind === 'auto' || !stored ? null : fail(`${kind}Stored`, 'INVALID'));
    },
    async clear() {
      await slot.remove().catch(() => fail(`${kind}Clear`));
    },
  };
}

/** The key that seals this device's backups. Only a desktop keeps one. */
export const createDefaultAutoBackupKeyStore = (): KeyStore => keyStoreOver(desktopSlot('auto_backup_key'), 'auto');

export const createSyncKeyStore = (): KeyStore =>
  keyStoreOver(androidSlot('sync-key') ?? desktopSlot('sync_key'), 'sync');

export const createResetKeyStore = (slot: string): KeyStore =>
  keyStoreOver(desktopSlot('key_reset_slot', 'key_reset_storage_available', { slot }), 'reset');

/** The new key of a reset that the user took back: a backup may need it. It waits for the account's ring. */
export const takenBackKeyStore = createResetKeyStore('takenBack');

/** Never fails. */
export const loadTakenBackKey = (): Promise<string | null> => takenBackKeyStore.load().catch(() => null);

/** Never fails. */
export const loadAutoBackupKey = async (): Promise<string | null> =>
  readKey(
    await desktopSlot('auto_backup_key')
      .get()
      .catch(() => null),
  );
