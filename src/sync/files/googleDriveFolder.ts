import { discardBody, readBoundedResponse, readBoundedText } from '../../places';
import {
  DRIVE_FILES,
  driveError,
  driveRefusal,
  driveUpload,
  type GoogleDriveSession,
  isBearerToken,
  isDriveFileId,
  requestDrive,
} from '../../places/gdrive';
import { isPlainObject, parseJsonLoose } from '../../platform';
import {
  type ChangeFile,
  type ChangeFileKind,
  type ChangeFolder,
  checkChangeName,
  checkCount,
  folderError,
  readError,
  refusedCreation,
} from './changeFolder';

const PLACE = 'Google Drive';
const MOST_PAGES = 50;
const PAGE_BYTES = 128 * 1024;

/** The hidden folder of this app in the user's Drive. */
export function googleDriveFolder(session: GoogleDriveSession, kind: ChangeFileKind): ChangeFolder {
  async function ask(path: string, query: Record<string, string>, init: RequestInit = {}): Promise<Response> {
    init.signal?.throwIfAborted();
    const { accessToken, expiresAt } = session;
    if (!isBearerToken(accessToken) || !(expiresAt > Date.now())) throw driveError('signedOut');
    const response = await requestDrive(accessToken, path, query, init);
    if (response.status !== 401 && response.status !== 403) return response;
    throw await driveRefusal(response);
  }

  async function search(filter: string, signal?: AbortSignal): Promise<ChangeFile[]> {
    const found = new Map<string, ChangeFile>();
    const seen = new Set<string>();
    const fields = 'nextPageToken,incompleteSearch,files(id,name)';
    for (let pageToken = ''; ; ) {
      const query = { spaces: 'appDataFolder', q: `trashed = false and ${filter}`, pageSize: '100', fields };
      const response = await ask(DRIVE_FILES, pageToken ? { ...query, pageToken } : query, { signal });
      if (!response.ok) throw await driveRefusal(response);
      const answer = parseJsonLoose(await readBoundedText(response, PAGE_BYTES, { signal }));
      const { files, incompleteSearch, nextPageToken } = isPlainObject(answer) ? answer : {};
      if (!Array.isArray(files) || incompleteSearch === true) throw folderError('unexpected', { place: PLACE });
      for (const file of files)
        if (isPlainObject(file) && isDriveFileId(file.id) && kind.pattern.test(String(file.name)))
          found.set(file.id, { id: file.id, name: String(file.name) });
      checkCount(PLACE, kind, [...found]);
      if (typeof nextPageToken !== 'string' || !nextPageToken) return [...found.values()];
      if (seen.has(nextPageToken) || seen.size >= MOST_PAGES) throw folderError('unexpected', { place: PLACE });
      seen.add(nextPageToken);
      pageToken = nextPageToken;
    }
  }
  const find = async (name: string, { signal }: { signal?: AbortSignal } = {}) =>
    (await search(`name = '${checkChangeName(kind, name)}'`, signal)).filter((file) => file.name === name);

  return {
    provider: 'google_drive',
    list: ({ signal } = {}) => search(`name contains '${kind.prefix}'`, signal),
    find,
    async read({ id, name }, mostBytes, { signal } = {}) {
      checkChangeName(kind, name);
      const response = await ask(`${DRIVE_FILES}/${encodeURIComponent(id)}`, { alt: 'media' }, { signal });
      if (response.ok) return new Blob(await readBoundedResponse(response, mostBytes, { signal }));
      discardBody(response);
      throw readError(PLACE, response.status);
    },
    async create(name, file, { signal } = {}) {
      // Drive would keep two files of one name.
      if ((await find(name, { signal })).length > 0) return { status: 'exists' };
      const metadata = { name, parents: ['appDataFolder'], mimeType: 'application/octet-stream' };
      const query = { uploadType: 'multipart', fields: 'id,name' };
      const response = await ask(`/upload${DRIVE_FILES}`, query, { ...driveUpload(metadata, file), signal });
      if (!response.ok) {
        discardBody(response);
        return refusedCreation(response);
      }
      const answer = parseJsonLoose(await readBoundedText(response, PAGE_BYTES, { signal }));
      const isStored = isPlainObject(answer) && answer.name === name && isDriveFileId(answer.id);
      return { status: isStored ? 'stored' : 'blocked' };
    },
    async remove({ id, name }, { signal } = {}) {
      checkChangeName(kind, name);
      const response = await ask(`${DRIVE_FILES}/${encodeURIComponent(id)}`, {}, { method: 'DELETE', signal });
      discardBody(response);
      return [200, 204, 404].includes(response.status);
    },
  };
}
