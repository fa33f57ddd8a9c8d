import { type Cancelable, isPlainObject } from '../../platform';
import { type BackupEntry, isBackupFileName, readBoundedText } from '..';
import { type GoogleDriveSession, isBearerToken } from './accessTokens';
import { DriveNetworkError, driveError } from './driveFailure';
import { askDrive, DRIVE_FILES } from './driveRequests';

const ANSWER_LIMIT = 512 * 1024;
const REQUEST_MS = 5 * 60_000;
const MAX_PAGE_TOKENS = 50;

export interface GoogleDriveBackupEntry extends BackupEntry {
  size: number;
  modifiedAt: string | null;
}

export interface GoogleDriveBackupPage {
  files: GoogleDriveBackupEntry[];
  nextPageToken: string | null;
}

const signedOut = () => driveError('signedOut');
const unreadable = (cause?: unknown) => driveError('unreadable', cause);

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** Null for a file that is no backup. */
function readEntry(file: unknown): GoogleDriveBackupEntry | null {
  if (!isPlainObject(file)) throw unreadable();
  const { id, name, mimeType, trashed, modifiedTime } = file;
  if (!isText(name) || !isBackupFileName(name) || mimeType !== 'application/octet-stream' || trashed === true)
    return null;
  const size = isText(file.size) && /^\d+$/.test(file.size) ? Number(file.size) : 0;
  const modifiedAt = isText(modifiedTime) && !Number.isNaN(Date.parse(modifiedTime)) ? modifiedTime : null;
  if (!isText(id) || !Number.isSafeInteger(size) || size === 0 || (modifiedTime !== undefined && !modifiedAt))
    throw unreadable();
  return { id, name, size, modifiedAt };
}

/** Any doubt refuses the whole page: restoring and clearing old backups must never act on a part of the list. */
function readPage(answer: unknown, askedToken: string | undefined): GoogleDriveBackupPage {
  if (!isPlainObject(answer)) throw unreadable();
  const { incompleteSearch = false, files = [], nextPageToken } = answer;
  if (incompleteSearch === true) throw unreadable('incomplete');
  const next = isText(nextPageToken) && nextPageToken !== askedToken ? nextPageToken : null;
  if (incompleteSearch !== false || !Array.isArray(files) || (nextPageToken !== undefined && !next)) throw unreadable();
  const byId = new Map<string, GoogleDriveBackupEntry>();
  for (const entry of files.flatMap((file) => readEntry(file) ?? [])) {
    if (JSON.stringify(byId.get(entry.id) ?? entry) !== JSON.stringify(entry)) throw unreadable();
    byId.set(entry.id, entry);
  }
  return { files: [...byId.values()], nextPageToken: next };
}

async function askForPage(accessToken: string, pageToken: string | undefined, signal: AbortSignal): Promise<unknown> {
  const query = {
    spaces: 'appDataFolder',
    q: "trashed = false and not name contains 'hvs1-'",
    pageSize: '100',
    fields: 'nextPageToken,incompleteSearch,files(id,name,mimeType,size,modifiedTime,trashed)',
    ...(pageToken && { pageToken }),
  };
  const response = await askDrive(accessToken, DRIVE_FILES, query, { signal });
  try {
    return JSON.parse(await readBoundedText(response, ANSWER_LIMIT, { signal, fatal: true }));
  } catch (cause) {
    throw signal.aborted ? signal.reason : unreadable(cause);
  }
}

export async function listGoogleDriveBackupPage(
  { accessToken, expiresAt }: GoogleDriveSession,
  { pageToken, signal }: Cancelable & { pageToken?: string } = {},
): Promise<GoogleDriveBackupPage> {
  if (!isBearerToken(accessToken) || !(expiresAt > Date.now())) throw signedOut();
  signal?.throwIfAborted();
  const late = new AbortController();
  const timer = setTimeout(() => late.abort(new DriveNetworkError()), Math.min(expiresAt - Date.now(), REQUEST_MS));
  try {
    const answer = await askForPage(
      accessToken,
      pageToken,
      signal ? AbortSignal.any([signal, late.signal]) : late.signal,
    );
    if (expiresAt <= Date.now()) throw signedOut();
    return readPage(answer, pageToken);
  } finally {
    clearTimeout(timer);
  }
}

/** All backups in the app's folder. */
export async function listGoogleDriveBackups(
  session: GoogleDriveSession,
  { signal }: Cancelable = {},
): Promise<GoogleDriveBackupEntry[]> {
  const byId = new Map<string, GoogleDriveBackupEntry>();
  const followed = new Set<string>();
  for (let pageToken: string | undefined; ; ) {
    const { files, nextPageToken } = await listGoogleDriveBackupPage(session, { pageToken, signal });
    for (const file of files) byId.set(file.id, file);
    if (!nextPageToken) return [...byId.values()];
    if (followed.has(nextPageToken) || followed.size === MAX_PAGE_TOKENS) throw driveError('tooMany');
    followed.add(nextPageToken);
    pageToken = nextPageToken;
  }
}
