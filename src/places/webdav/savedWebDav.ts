import {
  CodedError,
  getCommandHostInvoke,
  type HostInvoke,
  isPlainObject,
  jsonReader,
  loadPhonePlugin,
  onSettingStored,
  phonePlatform,
  pickLocaleText,
  storedValue,
} from '../../platform';
import { isSyncSupportedPlatform, markForVault, spareFromOnePassReset } from '..';
import { buildWebDavCollectionUrl, type WebDavConnection } from './address';

/** The saved connection to a NAS or WebDAV server, as it was typed. Its password lies in the key store. */
export interface WebDavConnectionSettings {
  serverAddress: string;
  port: string;
  folderPath: string;
  username: string;
  skipCertificateVerification: boolean;
  /** Background work may use the kept password. Records of earlier releases don't say. */
  rememberAuthentication?: boolean;
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

function readSettings(record: unknown): WebDavConnectionSettings | undefined {
  if (!isPlainObject(record)) return undefined;
  const { port, rememberAuthentication: remember } = record;
  return {
    serverAddress: textOf(record.serverAddress),
    port: typeof port === 'string' || typeof port === 'number' ? String(port) : '443',
    folderPath: textOf(record.folderPath),
    username: textOf(record.username),
    skipCertificateVerification: record.skipCertificateVerification === true,
    rememberAuthentication: typeof remember === 'boolean' ? remember : undefined,
  };
}

const saved = storedValue<WebDavConnectionSettings | null>({
  key: 'halvenmoor:webdav:connection:v1',
  read: jsonReader(readSettings),
  write: JSON.stringify,
  fallback: null,
});

/** The user has switched "remember login" off, so the wizard doesn't start with it on. */
export const rememberOptOut = storedValue({
  key: 'halvenmoor.webdav.rememberOptOut',
  read: (text) => text === '1',
  write: () => '1',
  fallback: false,
});

export const readSavedWebDavSettings = (): WebDavConnectionSettings | null => saved.get();
export const onWebDavSettingsSaved = (listener: () => void) =>
  onSettingStored((key) => key === saved.key && listener());
export const isCertificateSkipSaved = (): boolean => saved.get()?.skipCertificateVerification === true;

/** For the connection's owner alone. Writes the known fields only, so never a password. False when the store refused. */
export const writeRecord = (record: WebDavConnectionSettings): boolean =>
  spareFromOnePassReset() &&
  markForVault('nas') &&
  saved.set(readSettings({ ...record, rememberAuthentication: record.rememberAuthentication === true }) ?? null);

/** The four commands that keep the password; null where nothing can keep it. */
export function getWebDavCredentialInvoke(): HostInvoke | null {
  const host = getCommandHostInvoke();
  const store = phonePlatform() === 'android' ? loadPhonePlugin('SecureStore') : null;
  if (host || !store) return host;
  const slot = { name: 'webdav-password' };
  function failed(cause: unknown): never {
    throw new CodedError(
      'SECURE_STORE_FAILED',
      pickLocaleText('보안 저장소 작업에 실패했습니다.', 'The secure storage operation failed.'),
      { cause },
    );
  }
  return async (command, { password } = {}) => {
    switch (command) {
      case 'webdav_secure_storage_available':
        return (await store.isAvailable().catch(() => null))?.available === true;
      case 'load_webdav_password':
        return textOf((await store.get(slot).catch(failed)).value) || null;
      case 'save_webdav_password':
        if (!textOf(password)) throw new Error('password required');
        return store.set({ ...slot, value: textOf(password) }).catch(failed);
      case 'clear_webdav_password':
        return store.remove(slot).catch(failed);
      default:
        throw new Error('unsupported credential command');
    }
  };
}

const ask = (command: string) => getWebDavCredentialInvoke()?.(command).catch(() => null);

async function succeeds(command: string, args?: Record<string, unknown>): Promise<boolean> {
  const done = getWebDavCredentialInvoke()?.(command, args).then(() => true);
  return (await done?.catch(() => false)) ?? false;
}

/** The password in the key store. Nothing here throws: a change answers whether it was made. */
export const keptPassword = {
  canKeep: async () => (await ask('webdav_secure_storage_available')) === true,
  load: async () => textOf(await ask('load_webdav_password')),
  async save(password: string): Promise<boolean> {
    const isKept =
      spareFromOnePassReset() && markForVault('nas') && (await succeeds('save_webdav_password', { password }));
    // Whoever follows the record can use it only now.
    if (isKept && saved.get()) saved.set(saved.get());
    return isKept;
  },
  clear: () => succeeds('clear_webdav_password'),
};

/** The connection for work without a user at hand: only one that is remembered and checks certificates. */
export async function readWebDavSyncConnection(): Promise<WebDavConnection | null> {
  const settings = isSyncSupportedPlatform() ? saved.get() : null;
  if (!settings?.username || settings.skipCertificateVerification || settings.rememberAuthentication === false)
    return null;
  const { serverAddress, port, folderPath, username } = settings;
  try {
    const collectionUrl = buildWebDavCollectionUrl(serverAddress, port, folderPath);
    const password = await keptPassword.load();
    return password ? { collectionUrl, username, password, skipCertificateVerification: false } : null;
  } catch {
    return null;
  }
}

interface RememberFacts {
  secureStore: boolean;
  /** In the wizard. */
  draft: boolean;
  optOut: boolean;
  savedRemember: boolean | undefined;
  /** A password is kept for a record that doesn't say whether to remember. */
  legacySavedCredential: boolean;
}

export function defaultRememberLogin({
  secureStore,
  draft,
  optOut,
  savedRemember,
  legacySavedCredential,
}: RememberFacts): boolean {
  return secureStore && (draft ? !optOut : (savedRemember ?? legacySavedCredential));
}
