import { discardBody } from '../../places';
import {
  listWebDavFiles,
  type WebDavConnection,
  WebDavStatusError,
  webDavCollectionTarget,
  webDavFetch,
} from '../../places/webdav';
import { ENCRYPTED_BACKUP_MIME } from '../archive/sealedFile';
import {
  checkBackupName,
  checkRemoval,
  checkUpload,
  type FileKind,
  IS_NAME_OF,
  PICTURE_FOLDER,
  type PlaceFiles,
  placeTexts,
  readDownload,
} from './placeFiles';

function adviceFor(status: number): string {
  const { login, folder, full, later } = placeTexts().webDav.advice;
  if (status === 401 || status === 403) return login;
  if (status === 404 || status === 409) return folder;
  return status === 507 ? full : later;
}

/** On a NAS a file's name is its id. Pictures lie in a folder of their own. */
export function webDavFiles(connection: WebDavConnection, kind: FileKind): PlaceFiles {
  const { url, authorization } = webDavCollectionTarget(connection);
  const folder = kind === 'picture' ? new URL(`${PICTURE_FOLDER}/`, url) : url;
  const texts = placeTexts().webDav;

  async function ask(name: string, init: RequestInit, expected: number[], failure: string): Promise<Response> {
    const headers = { Authorization: authorization, ...init.headers };
    const response = await webDavFetch(connection, new URL(name, folder), { ...init, headers });
    const isExpected = expected.includes(response.status);
    if (!isExpected || init.method) discardBody(response);
    if (!isExpected) throw new WebDavStatusError(response.status, `${failure} ${adviceFor(response.status)}`);
    return response;
  }

  return {
    async list(options) {
      const files = await listWebDavFiles({ ...connection, collectionUrl: folder.href }, options).catch((error) => {
        if (kind === 'picture' && error instanceof WebDavStatusError && error.status === 404) return [];
        throw error;
      });
      return files
        .filter(({ name }) => IS_NAME_OF[kind](name))
        .map(({ name, modifiedAt }) => ({ id: name, name, storedAt: modifiedAt }));
    },

    async get({ name }, { signal } = {}) {
      return readDownload(kind, name, await ask(checkBackupName(kind, name), { signal }, [200], texts[kind].get), {
        signal,
      });
    },

    async put(name, body, { signal } = {}) {
      await checkUpload(kind, name, body);
      // 405: it is there already.
      if (kind === 'picture') await ask('', { method: 'MKCOL', signal }, [201, 405], texts.folder);
      const headers = { 'Content-Type': ENCRYPTED_BACKUP_MIME, 'If-None-Match': '*' };
      await ask(name, { method: 'PUT', headers, body, signal }, [201, 204], texts[kind].put);
      return { id: name, name };
    },

    async remove({ name }, { signal } = {}) {
      checkRemoval(kind, name);
      await ask(
        name,
        { method: 'DELETE', signal },
        [200, 204, 404],
        texts[kind === 'keyFile' ? 'removeKeyFile' : 'removeBackup'],
      );
    },
  };
}
