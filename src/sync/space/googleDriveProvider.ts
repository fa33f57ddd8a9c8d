import { syncPlaceTexts } from '../../i18n';
import { discardBody, readBoundedResponse, readBoundedText, SyncError } from '../../places';
import {
  DRIVE_FILES,
  driveRefusal,
  driveUpload,
  type GoogleDriveSyncTokens,
  isBearerToken,
  isDriveFileId,
  requestDrive,
  sharedGoogleDriveIdCache,
} from '../../places/gdrive';
import { hasErrorCode, isPlainObject, pickTexts, wait } from '../../platform';
import { checkedName, isSameFile, type Stored, SYNC_FILE_LIMIT, type SyncProvider } from './contracts';
import { askPatiently } from './patience';

const LISTING_LIMIT = 64 * 1024;
const ANSWER_LIMIT = 16 * 1024;
/** Drive may list a file only a little after it was made. */
const LISTING_TRIES = 3;
const LISTING_PAUSE_MS = 1500;
/** So many refusals in a row, for reasons that we don't know, mean that the user has to act. */
const FORBIDDEN_LIMIT = 3;

type DriveCode = 'SYNC_PROVIDER_AUTH' | 'SYNC_PROVIDER_UNAVAILABLE' | 'SYNC_PROVIDER_FULL';
/** `cause` is for us; the user reads what to do. */
const driveError = (code: DriveCode, cause?: unknown) =>
  new SyncError(code, pickTexts(syncPlaceTexts).gdrive[code], { cause });

/** The request itself was wrong, so that trying again is no use. */
class GoogleDriveRequestRejected extends Error {
  override name = 'GoogleDriveRequestRejected';
}

const unreadable = (error: unknown) =>
  hasErrorCode(error, 'RESPONSE_TOO_LARGE')
    ? new SyncError('SYNC_TOO_LARGE')
    : driveError('SYNC_PROVIDER_UNAVAILABLE', error);

const fileNames = {
  space: (spaceId: string) => `hvs1-${checkedName('space id', spaceId)}-space.hvsync`,
  obj: (spaceId: string, name: string) =>
    `hvs1-${checkedName('space id', spaceId)}-o-${checkedName('object name', name)}`,
  man: (spaceId: string, name: string) =>
    `hvs1-${checkedName('space id', spaceId)}-${checkedName('manifest name', name)}`,
};
type FileKind = keyof typeof fileNames;

export interface DriveProviderParts {
  tokens: GoogleDriveSyncTokens;
  fetch?: typeof fetch;
  /** Drive's ids by the names of the files, for the whole run of the app. */
  idCache?: Map<string, string>;
  sleep?(ms: number): Promise<void>;
}

let forbiddenInARow = 0;

/**
 * Keeps spaces in the app's own hidden folder of Google Drive. It has no folders inside, and may hold two files of one
 * name: the oldest that can be read counts.
 */
export function createGoogleDriveSyncProvider({
  tokens,
  fetch: send = (...request) => fetch(...request),
  idCache = sharedGoogleDriveIdCache,
  sleep = wait,
}: DriveProviderParts): SyncProvider {
  async function token(): Promise<string> {
    const given = await tokens.get().catch((error) => {
      throw error instanceof SyncError ? error : driveError('SYNC_PROVIDER_UNAVAILABLE', error);
    });
    if (!isBearerToken(given)) throw driveError('SYNC_PROVIDER_AUTH');
    return given;
  }

  async function refusal(response: Response): Promise<SyncError> {
    const { problem } = await driveRefusal(response);
    if (problem === 'full') return driveError('SYNC_PROVIDER_FULL');
    if (problem === 'busy' || (problem === 'refused' && ++forbiddenInARow < FORBIDDEN_LIMIT))
      return driveError('SYNC_PROVIDER_UNAVAILABLE', 403);
    if (problem === 'refused') forbiddenInARow = 0;
    return driveError('SYNC_PROVIDER_AUTH');
  }

  async function ask(
    path: string,
    query: Record<string, string>,
    init: RequestInit = {},
    maybeMissing = false,
  ): Promise<Response> {
    for (let attempt = 0; attempt < 2; attempt++) {
      const accessToken = await token();
      const request = () => requestDrive(accessToken, path, query, init, send);
      const response = await askPatiently(request, sleep).catch((error) => {
        throw driveError('SYNC_PROVIDER_UNAVAILABLE', error);
      });
      const { status, ok } = response;
      if (ok || (status === 404 && maybeMissing)) {
        forbiddenInARow = 0;
        return response;
      }
      if (status === 403) throw await refusal(response);
      if (status >= 400 && status < 500 && ![401, 408, 429].includes(status))
        throw new GoogleDriveRequestRejected((await driveRefusal(response)).message);
      discardBody(response);
      if (status !== 401) throw driveError('SYNC_PROVIDER_UNAVAILABLE', status);
      tokens.invalidate();
    }
    throw driveError('SYNC_PROVIDER_AUTH');
  }

  async function bodyOf(response: Response): Promise<Uint8Array> {
    if (!response.body) return new Uint8Array();
    const parts = await readBoundedResponse(response, SYNC_FILE_LIMIT).catch((error) => {
      throw unreadable(error);
    });
    return new Uint8Array(await new Blob(parts).arrayBuffer());
  }

  async function recordOf(response: Response, limit: number): Promise<Record<string, unknown>> {
    const answer: unknown = await readBoundedText(response, limit, { fatal: true })
      .then(JSON.parse)
      .catch((error) => {
        throw unreadable(error);
      });
    if (!isPlainObject(answer)) throw driveError('SYNC_PROVIDER_UNAVAILABLE', 'not an answer');
    return answer;
  }

  /** Oldest first. */
  async function listOnce(name: string): Promise<string[]> {
    const query = {
      spaces: 'appDataFolder',
      q: `name='${name}' and 'appDataFolder' in parents and trashed=false`,
      fields: 'files(id,createdTime)',
      orderBy: 'createdTime',
      pageSize: '10',
    };
    const { files } = await recordOf(await ask(DRIVE_FILES, query), LISTING_LIMIT);
    if (!Array.isArray(files)) throw driveError('SYNC_PROVIDER_UNAVAILABLE', 'not a list');
    const found = files.filter((file) => isPlainObject(file) && isDriveFileId(file.id));
    const time = ({ createdTime }: { createdTime?: unknown }) => String(createdTime ?? '');
    return found.sort((a, b) => (time(a) < time(b) ? -1 : time(a) > time(b) ? 1 : 0)).map(({ id }) => id);
  }

  async function list(name: string): Promise<string[]> {
    for (let tries = 1; ; tries++) {
      const ids = await listOnce(name);
      if (ids.length || tries === LISTING_TRIES) return ids;
      await sleep(LISTING_PAUSE_MS);
    }
  }

  async function create(kind: FileKind, spaceId: string, name: string, bytes: Uint8Array): Promise<void> {
    const metadata = {
      name,
      parents: ['appDataFolder'],
      mimeType: 'application/octet-stream',
      appProperties: { hvs: '1', space: spaceId, kind },
    };
    const upload = driveUpload(metadata, new Blob([bytes as Uint8Array<ArrayBuffer>]));
    const query = { uploadType: 'multipart', fields: 'id,name' };
    const answer = await recordOf(await ask(`/upload${DRIVE_FILES}`, query, upload), ANSWER_LIMIT);
    if (answer.name !== name || !isDriveFileId(answer.id))
      throw driveError('SYNC_PROVIDER_UNAVAILABLE', 'not an answer');
    idCache.set(name, answer.id);
  }

  async function download(id: string): Promise<Uint8Array | null> {
    const response = await ask(`${DRIVE_FILES}/${encodeURIComponent(id)}`, { alt: 'media' }, {}, true);
    if (response.status !== 404) return bodyOf(response);
    discardBody(response);
    return null;
  }

  async function read(name: string): Promise<Uint8Array | null> {
    const known = idCache.get(name);
    const cached = known && (await download(known));
    if (cached) return cached;
    idCache.delete(name);
    for (const id of await list(name)) {
      const bytes = await download(id);
      if (!bytes) continue;
      idCache.set(name, id);
      return bytes;
    }
    return null;
  }

  async function isKnown(name: string): Promise<boolean> {
    if (idCache.has(name)) return true;
    const [id] = await listOnce(name);
    if (id) idCache.set(name, id);
    return id !== undefined;
  }

  async function put(kind: FileKind, spaceId: string, name: string, bytes: Uint8Array): Promise<Stored> {
    if (bytes.length > SYNC_FILE_LIMIT) throw new SyncError('SYNC_TOO_LARGE');
    if (await isKnown(name)) return 'exists';
    await create(kind, spaceId, name, bytes);
    return 'created';
  }

  return {
    kind: 'gdrive',
    ensureSpaceFolders: async (spaceId) => void checkedName('space id', spaceId),
    async ensureObjectPrefix(spaceId, prefix) {
      checkedName('space id', spaceId);
      checkedName('object prefix', prefix);
    },
    putSpaceFile: async (spaceId, bytes) => put('space', spaceId, fileNames.space(spaceId), bytes),
    getSpaceFile: async (spaceId) => read(fileNames.space(spaceId)),
    putObject: async (spaceId, name, bytes) => put('obj', spaceId, fileNames.obj(spaceId, name), bytes),
    getObject: async (spaceId, name) => read(fileNames.obj(spaceId, name)),
    async putManifest(spaceId, manifestName, bytes) {
      const name = fileNames.man(spaceId, manifestName);
      if ((await put('man', spaceId, name, bytes)) === 'created') return;
      const stored = await read(name);
      if (!stored) await create('man', spaceId, name, bytes);
      else if (!isSameFile(stored, bytes))
        throw new SyncError('SYNC_MANIFEST_INVALID', pickTexts(syncPlaceTexts).otherManifest);
    },
    getManifest: async (spaceId, name) => read(fileNames.man(spaceId, name)),
    async manifestExists(spaceId, manifestName) {
      const name = fileNames.man(spaceId, manifestName);
      const [id] = await listOnce(name);
      if (id) idCache.set(name, id);
      // Whoever emptied the folder took the other files too.
      else idCache.clear();
      return id !== undefined;
    },
    // Drive stores a file whole or not at all, so only another file of that name can be meant.
    async removeDamaged(spaceId, objectName) {
      const name = objectName ? fileNames.obj(spaceId, objectName) : fileNames.space(spaceId);
      idCache.delete(name);
      for (const id of await listOnce(name))
        discardBody(await ask(`${DRIVE_FILES}/${encodeURIComponent(id)}`, {}, { method: 'DELETE' }, true));
    },
  };
}
