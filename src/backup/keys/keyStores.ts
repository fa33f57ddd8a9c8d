import { spareFromOnePassReset } from '../../places';
import { type KeyStoreFailure, keyStoreError } from './keyErrors';
import { isSyncKey, normalizeSyncKey, readKey } from './keyForm';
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

const takenBack = desktopSlot('key_reset_slot', 'key_reset_storage_available', { slot: 'takenBack' });
const readTakenBack = async () =>
  String((await takenBack.get()) ?? '')
    .split(' ')
    .filter(isSyncKey);

/** The new keys of resets that the user took back, the latest first: a backup may need them. They wait for the account's ring. Never fails. */
export const loadTakenBackKeys = (): Promise<string[]> => readTakenBack().catch(() => []);

export async function keepTakenBackKey(key: string): Promise<void> {
  const keys = [...new Set([key, ...(await readTakenBack())])].join(' ');
  await takenBack.set(keys);
  if ((await takenBack.get()) !== keys) throw new Error('The key was not kept');
}

/** For the key of the sync's space. One that another space replaces stays on this device: a backup may need it. */
export function createSpaceKeyStore(): KeyStore {
  const store = createSyncKeyStore();
  return {
    ...store,
    async save(key) {
      const before = await store.load().catch(() => null);
      if (before && ![key, await loadAutoBackupKey()].includes(before))
        await keepTakenBackKey(before).catch((error) => console.warn('[sync key]', error));
      await store.save(key);
    },
  };
}

/** Leaves those that the account has no room for. Never fails. */
export async function dropTakenBackKeys(inAccount: readonly string[]): Promise<void> {
  const keys = await loadTakenBackKeys();
  const left = keys.filter((key) => !inAccount.includes(key));
  if (left.length === keys.length) return;
  await (left.length ? takenBack.set(left.join(' ')) : takenBack.remove()).catch(() => {});
}

/** Never fails. */
export const loadAutoBackupKey = async (): Promise<string | null> =>
  readKey(
    await desktopSlot('auto_backup_key')
      .get()
      .catch(() => null),
  );
