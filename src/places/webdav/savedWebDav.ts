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

/** Writes the known fields only, so never a password. False when the store refused. */
export const writeWebDavConnectionSettings = (record: WebDavConnectionSettings): boolean =>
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
  save: async (password: string) =>
    spareFromOnePassReset() && markForVault('nas') && succeeds('save_webdav_password', { password }),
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

export interface Login {
  settings: WebDavConnectionSettings;
  password: string;
  remember: boolean;
  secureStorage: boolean;
}

export interface LoginStored {
  settingsStored: boolean;
  credentialStored: boolean;
}

/** After a passed test in the settings form: the record first, and without it no password. */
export async function storeFormLogin({ settings, password, remember, secureStorage }: Login): Promise<LoginStored> {
  const settingsStored = writeWebDavConnectionSettings({
    ...settings,
    rememberAuthentication: remember && secureStorage,
  });
  if (!settingsStored || !secureStorage) return { settingsStored, credentialStored: !secureStorage };
  return { settingsStored, credentialStored: await (remember ? keptPassword.save(password) : keptPassword.clear()) };
}

/** After a passed test in the wizard: the record says "remembered" only once the password is kept. */
export async function storeWebDavLogin(login: Login): Promise<LoginStored> {
  const write = (rememberAuthentication: boolean) =>
    writeWebDavConnectionSettings({ ...login.settings, rememberAuthentication });
  if (!login.secureStorage) return { settingsStored: write(false), credentialStored: true };
  if (!login.remember) return { settingsStored: write(false), credentialStored: await keptPassword.clear() };
  const isKept = await keptPassword.save(login.password);
  const settingsStored = write(isKept);
  if (isKept && settingsStored) return { settingsStored, credentialStored: true };
  await keptPassword.clear();
  return { settingsStored, credentialStored: false };
}

/** The switch of the settings form; an empty password isn't kept yet. False when it had to stay as it was. */
export async function switchRememberLogin({ settings, password, remember, secureStorage }: Login): Promise<boolean> {
  const write = (rememberAuthentication: boolean) =>
    writeWebDavConnectionSettings({ ...settings, rememberAuthentication });
  if (remember) {
    if (!secureStorage || (password && !(await keptPassword.save(password)))) return false;
    if (write(true)) return true;
    if (password) await keptPassword.clear();
    return false;
  }
  if (!write(false)) return false;
  if (!secureStorage || (await keptPassword.clear())) return true;
  write(true);
  return false;
}
