import { syncPlaceTexts } from '../../i18n';
import { SyncError } from '../../places';
import {
  bodyFields,
  entriesIn,
  hostFailureReason,
  parseMultistatus,
  pathBelow,
  syncSpaceFolder,
  type WebDavTarget,
} from '../../places/webdav';
import { bytesFromBase64, type HostInvoke, isPlainObject, pickTexts } from '../../platform';
import { checkedName, isSameFile, type Stored, SYNC_FILE_LIMIT, type SyncProvider } from './contracts';
import { askPatiently } from './patience';

const texts = () => pickTexts(syncPlaceTexts).webdav;
/** `cause` is for us; the user reads what to do. */
const unavailable = (cause: unknown) =>
  new SyncError('SYNC_PROVIDER_UNAVAILABLE', texts().SYNC_PROVIDER_UNAVAILABLE, { cause });

/** A 404 gets here only from writes: some servers refuse so while the folder can't be written to, which may pass. */
function statusError(status: number): SyncError {
  if (status === 401 || status === 403) return new SyncError('SYNC_PROVIDER_AUTH', texts().SYNC_PROVIDER_AUTH);
  if (status === 413) return new SyncError('SYNC_TOO_LARGE');
  if (status === 507) return new SyncError('SYNC_PROVIDER_FULL', texts().SYNC_PROVIDER_FULL);
  return unavailable(status);
}

interface Answer {
  status: number;
  body: Uint8Array;
}

/** Keeps spaces in the user's WebDAV folder. All requests go through the host or phone, which check the certificate. */
export function createWebDavSyncProvider(invoke: HostInvoke, target: WebDavTarget): SyncProvider {
  const made = new Set<string>();

  /** Folders end in a slash: without it, some servers answer for an existing one with a redirect. */
  const below = (folder: URL, ...names: string[]) => new URL(`${names.map(encodeURIComponent).join('/')}/`, folder);
  const fileIn = (folder: URL, name: string) => new URL(encodeURIComponent(name), folder);

  const foldersOf = (spaceId: string) => {
    const space = new URL(syncSpaceFolder(checkedName('space id', spaceId)), target.url);
    return {
      root: new URL('..', space),
      space,
      manifests: below(space, 'manifests'),
      objects: below(space, 'objects'),
    };
  };
  const prefixFolder = (spaceId: string, prefix: string) =>
    below(foldersOf(spaceId).objects, checkedName('object prefix', prefix));
  const objectFile = (spaceId: string, name: string) =>
    fileIn(prefixFolder(spaceId, checkedName('object name', name).slice(0, 2)), `${name}.hvsync`);
  const manifestFile = (spaceId: string, name: string) =>
    fileIn(foldersOf(spaceId).manifests, checkedName('manifest name', name));
  const spaceFile = (spaceId: string) => fileIn(foldersOf(spaceId).space, 'space.hvsync');

  const ask = (method: string, url: URL, body?: Uint8Array, depth = '0'): Promise<Answer> =>
    askPatiently(() => askOnce(method, url, body, depth));

  async function askOnce(method: string, url: URL, body: Uint8Array | undefined, depth: string): Promise<Answer> {
    const request = async () =>
      invoke('webdav_sync_request', {
        url: url.href,
        method,
        authorization: target.authorization,
        bodyBase64: null,
        ...(body && (await bodyFields(new Blob([body as Uint8Array<ArrayBuffer>])))),
        depth: method === 'PROPFIND' ? depth : null,
        skipCertificateVerification: false,
      });
    const answer = await request().catch((error) => {
      if (hostFailureReason(error) === 'certificate')
        throw new SyncError('SYNC_PROVIDER_CERTIFICATE', undefined, { cause: error });
      throw unavailable(error);
    });
    const { status, body_base64: text = null } = isPlainObject(answer) ? answer : {};
    if (!Number.isInteger(status) || !(text === null || typeof text === 'string')) throw unavailable('not an answer');
    let bytes: Uint8Array;
    try {
      bytes = bytesFromBase64(text ?? '');
    } catch (error) {
      throw unavailable(error);
    }
    if (bytes.length > SYNC_FILE_LIMIT) throw new SyncError('SYNC_TOO_LARGE');
    return { status: status as number, body: bytes };
  }

  async function makeFolders(folders: readonly URL[], again = false): Promise<void> {
    for (const { href } of folders) {
      if (made.has(href) && !again) continue;
      const { status } = await ask('MKCOL', new URL(href));
      // 405: it is there already.
      if (status !== 201 && status !== 405) {
        // Some servers answer the same for a folder that can't be written to.
        if ((status === 404 || status === 409) && !(await exists(target.url)))
          throw new SyncError('SYNC_FOLDER_MISSING');
        throw statusError(status);
      }
      made.add(href);
    }
  }

  async function read(url: URL): Promise<Uint8Array | null> {
    const { status, body } = await ask('GET', url);
    if (status === 404) return null;
    if (status !== 200) throw statusError(status);
    return body;
  }

  async function list(url: URL, depth?: string) {
    const { status, body } = await ask('PROPFIND', url, undefined, depth);
    if (status === 404) return [];
    if (status !== 207) throw statusError(status);
    return parseMultistatus(new TextDecoder().decode(body));
  }

  const exists = async (url: URL): Promise<boolean> =>
    (await list(url)).some(({ found, href }) => found && pathBelow(url, href)?.length === 0);

  /** A missing folder is made anew once: the user may have emptied the place. */
  async function write(url: URL, bytes: Uint8Array, folders: readonly URL[]): Promise<Stored> {
    if (bytes.length > SYNC_FILE_LIMIT) throw new SyncError('SYNC_TOO_LARGE');
    let { status } = await ask('PUT', url, bytes);
    if (status === 404 || status === 409) {
      await makeFolders(folders, true);
      ({ status } = await ask('PUT', url, bytes));
    }
    if (status === 201 || status === 204) return 'created';
    if (status === 412 || (status === 405 && (await exists(url)))) return 'exists';
    throw statusError(status);
  }

  const spaceFolders = (spaceId: string) => Object.values(foldersOf(spaceId));
  const foldersFor = (spaceId: string, name: string) => [
    ...spaceFolders(spaceId),
    prefixFolder(spaceId, name.slice(0, 2)),
  ];

  return {
    kind: 'webdav',
    ensureSpaceFolders: async (spaceId) => makeFolders(spaceFolders(spaceId)),
    ensureObjectPrefix: async (spaceId, prefix) =>
      makeFolders([...spaceFolders(spaceId), prefixFolder(spaceId, prefix)]),
    putSpaceFile: async (spaceId, bytes) => write(spaceFile(spaceId), bytes, spaceFolders(spaceId)),
    getSpaceFile: async (spaceId) => read(spaceFile(spaceId)),
    putObject: async (spaceId, name, bytes) => write(objectFile(spaceId, name), bytes, foldersFor(spaceId, name)),
    getObject: async (spaceId, name) => read(objectFile(spaceId, name)),
    objectExists: async (spaceId, name) => exists(objectFile(spaceId, name)),
    async putManifest(spaceId, name, bytes) {
      const url = manifestFile(spaceId, name);
      if ((await write(url, bytes, spaceFolders(spaceId))) === 'exists' && !isSameFile(await read(url), bytes))
        throw new SyncError('SYNC_MANIFEST_INVALID', pickTexts(syncPlaceTexts).otherManifest);
    },
    getManifest: async (spaceId, name) => read(manifestFile(spaceId, name)),
    manifestExists: async (spaceId, name) => exists(manifestFile(spaceId, name)),
    async listManifests(spaceId) {
      const { manifests } = foldersOf(spaceId);
      return entriesIn(manifests, await list(manifests, '1')).map(({ name }) => name);
    },
    async removeDamaged(spaceId, name) {
      const { status } = await ask('DELETE', name ? objectFile(spaceId, name) : spaceFile(spaceId));
      if (status !== 404 && (status < 200 || status > 299)) throw statusError(status);
    },
  };
}
