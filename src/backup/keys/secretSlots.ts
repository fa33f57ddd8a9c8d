import { getCommandHostInvoke, loadPhonePlugin, phonePlatform } from '../../platform';
import { keyStoreError } from './keyErrors';

/** One place for a key in the system's secure storage. */
export interface SecretSlot {
  /** Never fails. */
  isAvailable(): Promise<boolean>;
  get(): Promise<unknown>;
  set(keyHex: string): Promise<unknown>;
  /** Does nothing where there is no such storage. */
  remove(): Promise<unknown>;
}

/** `name` follows `save_`, `load_` and `clear_` in the host's commands. */
export function desktopSlot(name: string, available = `${name}_storage_available`, where = {}): SecretSlot {
  const ask = async (command: string, args = {}) => getCommandHostInvoke()?.(command, args);
  return {
    isAvailable: async () => (await ask(available).catch(() => false)) === true,
    get: () => ask(`load_${name}`, where),
    set: (keyHex) => ask(`save_${name}`, { ...where, keyHex }),
    remove: () => ask(`clear_${name}`, where),
  };
}

/** Null on any other device. */
export function androidSlot(name: string): SecretSlot | null {
  const store = phonePlatform() === 'android' && loadPhonePlugin('SecureStore');
  if (!store) return null;
  const failed = () => Promise.reject(keyStoreError('secureStore', 'SECURE_STORE_FAILED'));
  return {
    isAvailable: async () => (await store.isAvailable().catch(() => null))?.available === true,
    get: async () => (await store.get({ name }).catch(failed)).value,
    set: (value) => store.set({ name, value }).catch(failed),
    remove: () => store.remove({ name }).catch(failed),
  };
}
