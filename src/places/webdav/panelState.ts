import { errorMessage } from '../../platform';
import { buildWebDavCollectionUrl, type WebDavConnection } from './address';
import type { WebDavCheckRow } from './connectionTest';
import type { NasServer } from './nasFolders';

/** The connection as it is typed. */
export interface WebDavFields {
  serverAddress: string;
  port: string;
  folderPath: string;
  username: string;
  password: string;
  skipCertificateVerification: boolean;
}

export type WebDavAction = 'test' | 'list' | 'upload' | 'download' | 'sync' | 'receive';

export type FolderPicker =
  { kind: 'searching' } | { kind: 'failed'; text: string } | { kind: 'open'; server: NasServer; startPath: string };

export interface WebDavPanelState {
  fields: WebDavFields;
  rememberAuthentication: boolean;
  secureStorageAvailable: boolean;
  settingsRestored: boolean;
  /** The fields passed the test as they stand. */
  connected: boolean;
  running: WebDavAction | 'remember' | null;
  /** The backups in the folder, and the one to download. */
  files: readonly string[];
  fileName: string;
  status: string;
  picker: FolderPicker | null;
  checkRows: readonly WebDavCheckRow[];
  checkCancelled: boolean;
}

export const UNTESTED = {
  connected: false,
  files: [],
  checkRows: [],
  checkCancelled: false,
} satisfies Partial<WebDavPanelState>;

export const EMPTY_PANEL: WebDavPanelState = {
  ...UNTESTED,
  fields: {
    serverAddress: '',
    port: '443',
    folderPath: '',
    username: '',
    password: '',
    skipCertificateVerification: false,
  },
  rememberAuthentication: false,
  secureStorageAvailable: false,
  settingsRestored: false,
  running: null,
  fileName: '',
  status: '',
  picker: null,
};

/** The folder's address, or why there is none. */
export function addressOf({ serverAddress, port, folderPath }: WebDavFields): {
  collectionUrl: string;
  addressError: string;
} {
  try {
    return { collectionUrl: buildWebDavCollectionUrl(serverAddress, port, folderPath), addressError: '' };
  } catch (error) {
    return { collectionUrl: '', addressError: errorMessage(error) };
  }
}

/** Null while something is missing. */
export function connectionOf(fields: WebDavFields): WebDavConnection | null {
  const { username, password, skipCertificateVerification } = fields;
  const { collectionUrl } = addressOf(fields);
  return collectionUrl && username && password
    ? { collectionUrl, username, password, skipCertificateVerification }
    : null;
}

export const rootConnectionOf = (fields: WebDavFields): WebDavConnection | null =>
  connectionOf({ ...fields, folderPath: '' });

/** A password that was typed for one server and user is not sent to another. */
export const namesAnotherLogin = (before: WebDavFields, after: WebDavFields): boolean =>
  before.serverAddress.trim().toLowerCase() !== after.serverAddress.trim().toLowerCase() ||
  before.username.trim() !== after.username.trim() ||
  before.port.trim() !== after.port.trim();
