import { googleDriveTexts } from '../../i18n';
import { type Cancelable, isPlainObject, pickTexts } from '../../platform';
import { type BackupEntry, discardBody, isBackupFileName, readBoundedText } from '..';
import { type GoogleDriveSession, isBearerToken } from './accessTokens';
import { DRIVE_FILES, requestDrive } from './driveRequests';

const ANSWER_LIMIT = 512 * 1024;
const REQUEST_MS = 5 * 60_000;
const MAX_PAGE_TOKENS = 50;
const INVALID = 'Invalid Google Drive backup inventory';

export interface GoogleDriveBackupEntry extends BackupEntry {
  size: number;
  modifiedAt: string | null;
}

export interface GoogleDriveBackupPage {
  files: GoogleDriveBackupEntry[];
  nextPageToken: string | null;
}

const expired = () => new Error('Google Drive backup session expired');
/** The status tells a token that Drive no longer takes (401) from other failures. */
const requestFailed = (status?: number) =>
  Object.assign(new Error('Google Drive backup inventory request failed'), { status });

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** Null for a file that is no backup. */
function readEntry(file: unknown): GoogleDriveBackupEntry | null {
  if (!isPlainObject(file)) throw new Error(INVALID);
  const { id, name, mimeType, trashed, modifiedTime } = file;
  if (!isText(name) || !isBackupFileName(name) || mimeType !== 'application/octet-stream' || trashed === true)
    return null;
  const size = isText(file.size) && /^\d+$/.test(file.size) ? Number(file.size) : 0;
  const modifiedAt = isText(modifiedTime) && !Number.isNaN(Date.parse(modifiedTime)) ? modifiedTime : null;
  if (!isText(id) || !Number.isSafeInteger(size) || size === 0 || (modifiedTime !== undefined && !modifiedAt))
    throw new Error(INVALID);
  return { id, name, size, modifiedAt };
}

/** Any doubt refuses the whole page: restoring and clearing old backups must never act on a part of the list. */
function readPage(answer: unknown, askedToken: string | undefined): GoogleDriveBackupPage {
  if (!isPlainObject(answer)) throw new Error(INVALID);
  const { incompleteSearch = false, files = [], nextPageToken } = answer;
  if (incompleteSearch === true) throw new Error('Google Drive returned an incomplete backup inventory');
  const next = isText(nextPageToken) && nextPageToken !== askedToken ? nextPageToken : null;
  if (incompleteSearch !== false || !Array.isArray(files) || (nextPageToken !== undefined && !next))
    throw new Error(INVALID);
  const byId = new Map<string, GoogleDriveBackupEntry>();
  for (const entry of files.flatMap((file) => readEntry(file) ?? [])) {
    if (JSON.stringify(byId.get(entry.id) ?? entry) !== JSON.stringify(entry)) throw new Error(INVALID);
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
  const response = await requestDrive(accessToken, DRIVE_FILES, query, { signal }).catch(() => {
    throw signal.aborted ? signal.reason : requestFailed();
  });
  if (!response.ok) {
    discardBody(response);
    throw requestFailed(response.status);
  }
  try {
    return JSON.parse(await readBoundedText(response, ANSWER_LIMIT, { signal, fatal: true }));
  } catch (cause) {
    throw signal.aborted ? signal.reason : new Error(INVALID, { cause });
  }
}

export async function listGoogleDriveBackupPage(
  { accessToken, expiresAt }: GoogleDriveSession,
  { pageToken, signal }: Cancelable & { pageToken?: string } = {},
): Promise<GoogleDriveBackupPage> {
  if (!isBearerToken(accessToken) || !Number.isSafeInteger(expiresAt))
    throw new TypeError('Invalid Google Drive backup session');
  if (expiresAt <= Date.now()) throw expired();
  if (pageToken !== undefined && !isText(pageToken)) throw new TypeError(INVALID);
  signal?.throwIfAborted();
  const late = new AbortController();
  const timer = setTimeout(() => late.abort(expired()), Math.min(expiresAt - Date.now(), REQUEST_MS));
  try {
    const answer = await askForPage(
      accessToken,
      pageToken,
      signal ? AbortSignal.any([signal, late.signal]) : late.signal,
    );
    if (expiresAt <= Date.now()) throw expired();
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
    if (followed.has(nextPageToken) || followed.size === MAX_PAGE_TOKENS)
      throw new Error(pickTexts(googleDriveTexts).errors.listLimit);
    followed.add(nextPageToken);
    pageToken = nextPageToken;
  }
}
