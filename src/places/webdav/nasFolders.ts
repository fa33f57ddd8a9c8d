import { nasFolderTexts } from '../../i18n';
import { type Cancelable, pickTexts } from '../../platform';
import { discardBody } from '..';
import { hasControlCharacter, type WebDavConnection, webDavCollectionTarget } from './address';
import { entriesIn, parseMultistatus } from './multistatus';
import { askForListing, WebDavStatusError, webDavFetch } from './request';

const MAX_FOLDERS = 500;
const MAX_NAME_LENGTH = 64;
/** The NAS's own folders, and ours. */
const HIDDEN = new Set([
  '#recycle',
  '@eadir',
  '#snapshot',
  '@tmp',
  '#archive',
  'halvenmoor-sync',
  'halvenmoor-dictionary-images',
]);

/** Where the sync keeps a space, from the user's folder. */
export const syncSpaceFolder = (spaceId: string): string => `Halvenmoor-Sync/${spaceId}/`;

export type NasFolderRequest = (method: 'PROPFIND' | 'MKCOL', url: URL) => Promise<{ status: number; text: string }>;

export interface NasServer {
  request: NasFolderRequest;
  /** The server's root. */
  origin: URL;
}

export interface NasFolder {
  name: string;
  /** From the server's root, without a slash at either end. */
  path: string;
}

export interface NasFolderListing {
  folders: NasFolder[];
  truncated: boolean;
}

const texts = () => pickTexts(nasFolderTexts);

export const pathSegments = (path: string): string[] => path.split('/').filter(Boolean);
const folderIn = (parent: string, name: string): NasFolder => ({
  name,
  path: [...pathSegments(parent), name].join('/'),
});

export const isListableName = (name: string): boolean =>
  /^[^./\\?#%][^/\\?#%]*$/.test(name) && !hasControlCharacter(name);

export const webDavServerOrigin = (connection: WebDavConnection): URL =>
  new URL('/', webDavCollectionTarget(connection).url);

/** The one that the program makes for whoever has chosen none. */
export const OWN_NAS_FOLDER = 'Halvenmoor';

export const webDavFolderUrl = (origin: URL, path: string): URL =>
  new URL(
    `/${pathSegments(path)
      .map((name) => `${encodeURIComponent(name)}/`)
      .join('')}`,
    origin,
  );

export function createWebDavFolderRequest(connection: WebDavConnection, { signal }: Cancelable = {}): NasFolderRequest {
  const target = webDavCollectionTarget(connection);
  return async (method, url) => {
    if (url.origin !== target.url.origin) throw new TypeError(texts().foreignAddress);
    if (method === 'PROPFIND') return askForListing(connection, url, { signal });
    const response = await webDavFetch(connection, url, {
      method,
      headers: { Authorization: target.authorization },
      signal,
    });
    discardBody(response);
    return { status: response.status, text: '' };
  };
}

const statusError = (status: number, known: Record<number, string>, other: string) =>
  new WebDavStatusError(status, known[status] ?? `${other} (${status})`);

function readListing(text: string) {
  try {
    return parseMultistatus(text);
  } catch (cause) {
    throw new Error(texts().listFormat, { cause });
  }
}

export async function listNasFolders({ request, origin }: NasServer, path: string): Promise<NasFolderListing> {
  const url = webDavFolderUrl(origin, path);
  const { status, text } = await request('PROPFIND', url);
  const t = texts();
  if (status !== 207)
    throw statusError(status, { 401: t.wrongLogin, 403: t.mayNotView, 404: t.notFound }, t.listFailed);
  const names = entriesIn(url, readListing(text))
    .filter(
      ({ found, collection, name }) => found && collection && isListableName(name) && !HIDDEN.has(name.toLowerCase()),
    )
    .map(({ name }) => name);
  const sorted = [...new Set(names)].sort(new Intl.Collator('ko').compare);
  return {
    folders: sorted.slice(0, MAX_FOLDERS).map((name) => folderIn(path, name)),
    truncated: sorted.length > MAX_FOLDERS,
  };
}

/** Where the tree begins: at the root, or where servers of the "own cloud" kind keep a user's files. */
export async function findNasStartFolder({ request, origin }: NasServer, username: string): Promise<string | null> {
  for (const path of ['', `remote.php/dav/files/${username}`, 'remote.php/webdav']) {
    const { status } = await request('PROPFIND', webDavFolderUrl(origin, path));
    if (status === 207) return path;
    if (status === 401) throw new Error(texts().wrongLogin);
  }
  return null;
}

/** Why a name can't be used; null when it can. */
export function checkNewFolderName(typed: string): string | null {
  const name = typed.trim();
  if (!name) return texts().noName;
  if (name.length > MAX_NAME_LENGTH) return texts().longName;
  return isListableName(name) && !/[:*<>|"]/.test(name) ? null : texts().badName;
}

export async function createNasFolder(
  { request, origin }: NasServer,
  parent: string,
  name: string,
): Promise<NasFolder> {
  const complaint = checkNewFolderName(name);
  if (complaint) throw new Error(complaint);
  const folder = folderIn(parent, name.trim());
  const { status } = await request('MKCOL', webDavFolderUrl(origin, folder.path));
  if (status === 201) return folder;
  const t = texts();
  throw statusError(
    status,
    { 401: t.wrongLogin, 403: t.mayNotCreate, 405: t.exists, 409: t.noParent, 507: t.full },
    t.createFailed,
  );
}
