// The one owner of the saved connection. Backups, keys and device sync all rely on it, so whoever wants to change it asks
// here: may it change now, and what follows?
import { hasVellicordSession, type VaultContent } from '../../api';
import { inBackground, storedValue } from '../../platform';
import { isMarkedForVault, unmarkForVault } from '..';
import type { WebDavConnection } from './address';
import { syncSpaceFolder } from './nasFolders';
import { askForListing } from './request';
import {
  keptPassword,
  readSavedWebDavSettings,
  readWebDavSyncConnection,
  type WebDavConnectionSettings,
  writeRecord,
} from './savedWebDav';

/**
 * The address of the folder that holds the sync space. The sync keeps it here, so that it is known from the first moment
 * of a start. Empty while sync is off or in Google Drive.
 */
const syncFolder = storedValue({ key: 'halvenmoor.sync.folder', read: String, fallback: '' });

/** The space in that folder. */
const syncSpace = storedValue({ key: 'halvenmoor.sync.space', read: String, fallback: '' });

/** Null: no folder is needed any more. */
export function keepSyncFolder(address: string | null, spaceId = ''): void {
  for (const [stored, value] of [
    [syncFolder, address ?? ''],
    [syncSpace, address ? spaceId : ''],
  ] as const) {
    if (stored.get() === value) continue;
    if (value) stored.set(value);
    else stored.remove();
  }
}

/** That address, once the folder wasn't found: the user has moved it, or named a server that has it elsewhere. */
const lostFolder = storedValue({ key: 'halvenmoor.sync.lostFolder', read: String, fallback: '' });

/**
 * While sync is on, its folder stays. The server may go by another name: the sync looks for its space there. Where the
 * folder isn't found, the user says where it is now.
 */
export function folderBond(): 'none' | 'fixed' | 'lost' {
  if (!syncFolder.get()) return 'none';
  return lostFolder.get() === syncFolder.get() ? 'lost' : 'fixed';
}
export const isFolderFixed = (): boolean => folderBond() === 'fixed';

const syncFolderPath = () => decodeURIComponent(new URL(syncFolder.get()).pathname).replace(/^\/|\/$/g, '') || '/';

/** What a test of a connection has found out. Another server may have a folder of the same name. */
export function noteFolder({ collectionUrl }: WebDavConnection, isThere: boolean): void {
  if (folderBond() === 'none') return;
  if (!isThere) lostFolder.set(syncFolder.get());
  else if (collectionUrl === syncFolder.get()) lostFolder.remove();
}

export function withSyncFolder<Settings extends { folderPath: string }>(settings: Settings): Settings {
  return isFolderFixed() ? { ...settings, folderPath: syncFolderPath() } : settings;
}

/** What the user has typed. False when the store refused. */
export const writeWebDavConnectionSettings = (settings: WebDavConnectionSettings): boolean =>
  writeRecord(withSyncFolder(settings));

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
  // The one that was kept until now may be another server's.
  const isCleared = !secureStorage || (await keptPassword.clear());
  const settingsStored = writeWebDavConnectionSettings({
    ...settings,
    rememberAuthentication: remember && secureStorage,
  });
  if (!settingsStored || !secureStorage) return { settingsStored, credentialStored: !secureStorage };
  return { settingsStored, credentialStored: remember ? await keptPassword.save(password) : isCleared };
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
  const before = readSavedWebDavSettings();
  const write = (rememberAuthentication: boolean) =>
    writeWebDavConnectionSettings({ ...settings, rememberAuthentication });
  if (remember) {
    if (!secureStorage || (password && !(await keptPassword.save(password)))) return false;
    if (write(password !== '')) return true;
    if (password) await keptPassword.clear();
    return false;
  }
  if (!write(false)) return false;
  if (!secureStorage || (await keptPassword.clear())) return true;
  if (before) writeRecord(before);
  return false;
}

const answers = (connection: WebDavConnection, folder = ''): Promise<boolean> =>
  askForListing(connection, new URL(folder, connection.collectionUrl)).then(
    ({ status }) => status === 207,
    () => false,
  );

/** Whether this device's backups and its sync can go on there. */
const serves = (connection: WebDavConnection): Promise<boolean> =>
  answers(connection, folderBond() !== 'none' && syncSpace.get() ? syncSpaceFolder(syncSpace.get()) : '');

/** One that is too busy to answer, or has a fault for the moment, is still there. */
const isStillThere = (connection: WebDavConnection): Promise<boolean> =>
  askForListing(connection, new URL(connection.collectionUrl)).then(
    ({ status }) => status === 207 || status === 429 || status >= 500,
    () => false,
  );

/** The port only goes into the field of its own: also in the address, it would bar every other one that the user types. */
function serverFields(address: string) {
  const { protocol, hostname, port } = new URL(address);
  return { serverAddress: `${protocol}//${hostname}`, port: port || (protocol === 'http:' ? '80' : '443') };
}

type AccountConnection = NonNullable<VaultContent['nas']>;

async function replaceBy({ url, folder, user, password }: AccountConnection): Promise<void> {
  writeRecord({
    ...serverFields(url),
    folderPath: folder,
    username: user,
    skipCertificateVerification: false,
    rememberAuthentication: true,
  });
  await keptPassword.save(password);
  unmarkForVault('nas');
}

const connectionTo = ({ url, user, password }: AccountConnection): WebDavConnection => ({
  collectionUrl: url,
  username: user,
  password,
  skipCertificateVerification: false,
});

let offer: AccountConnection | null = null;

/** Where the account's other computers keep their data, while signed in. What the user has chosen here since then holds. */
export const accountConnection = (): WebDavConnection | null =>
  offer && hasVellicordSession() && !isMarkedForVault('nas') ? connectionTo(offer) : null;

/** The sync space was found there, and the user joins it. */
export const moveToAccountConnection = async (): Promise<void> => void (offer && (await replaceBy(offer)));

/**
 * What another computer has left in the account. It fills a device without a connection, and takes the place of one that
 * has stopped working, but never of one that works or that the user has just changed.
 */
export async function takeAccountConnection(offered: AccountConnection): Promise<void> {
  if (!URL.canParse(offered.url)) return;
  offer = offered;
  if (isMarkedForVault('nas')) return;
  const own = await readWebDavSyncConnection();
  if (!own) return replaceBy(offered);
  const isSame =
    own.collectionUrl === offered.url && own.username === offered.user && own.password === offered.password;
  // A server that doesn't answer may take half a minute to say so, and the sign-in waits.
  if (!isSame)
    inBackground('NAS of the account', async () => {
      if ((await isStillThere(own)) || !(await serves(connectionTo(offered))) || isMarkedForVault('nas')) return;
      await replaceBy(offered);
    });
}

/** Back to where the sync space lies, if the kept login still opens it there. */
export async function returnToSyncFolder(): Promise<boolean> {
  const [saved, own, home] = [readSavedWebDavSettings(), await readWebDavSyncConnection(), syncFolder.get()];
  if (!saved || !own || !home || !(await answers({ ...own, collectionUrl: home }))) return false;
  lostFolder.remove();
  return writeWebDavConnectionSettings({ ...saved, ...serverFields(home) });
}
