/*
 * Offers a WebDAV collection as a change folder, with one HTTP request for each read, creation and
 * removal. Names pass a check before they become part of a URL. Reading throws on failure, while
 * creating and removing turn a lost connection into a result, so that the caller can decide
 * whether to try again.
 */
import { discardBody, readBoundedResponse } from '../../places';
import {
  listWebDavFiles,
  type WebDavConnection,
  WebDavNetworkError,
  webDavCollectionTarget,
  webDavFetch,
} from '../../places/webdav';
import {
  type ChangeFileKind,
  type ChangeFolder,
  checkChangeName,
  checkCount,
  readError,
  refusedCreation,
} from './changeFolder';

const PLACE = 'WebDAV';

/** On a NAS a file's name is its id. */
export function webDavFolder(connection: WebDavConnection, kind: ChangeFileKind): ChangeFolder {
  const { url, authorization } = webDavCollectionTarget(connection);
  const ask = (name: string, init: RequestInit) =>
    webDavFetch(connection, new URL(checkChangeName(kind, name), url), {
      ...init,
      headers: { Authorization: authorization, ...init.headers },
    });
  /** Null when the request got no answer. */
  const tryTo = (name: string, init: RequestInit) =>
    ask(name, init).catch((error) => {
      // An abort by the caller is thrown on; otherwise a cancelled request would look like a lost
      // connection and be tried again.
      if (error instanceof WebDavNetworkError && !init.signal?.aborted) return null;
      throw error;
    });

  return {
    provider: 'webdav',
    async list(options) {
      // Filtered first, so that unrelated files in the collection don't add to the count.
      const files = (await listWebDavFiles(connection, options)).filter(({ name }) => kind.pattern.test(name));
      return checkCount(PLACE, kind, files).map(({ name }) => ({ id: name, name }));
    },
    // Asks nothing of the server: a result here doesn't prove that the file exists, which shows
    // when it is read.
    find: async (name) => [{ id: name, name }],
    async read({ name }, mostBytes, { signal } = {}) {
      const response = await ask(name, { signal });
      if (response.status === 200) return new Blob(await readBoundedResponse(response, mostBytes, { signal }));
      discardBody(response);
      throw readError(PLACE, response.status);
    },
    async create(name, body, { signal } = {}) {
      // `If-None-Match: *` lets the PUT succeed only where no file has that name; else the server
      // answers 412.
      const headers = { 'Content-Type': 'application/octet-stream', 'If-None-Match': '*' };
      const response = await tryTo(name, { method: 'PUT', headers, body, signal });
      // Without an answer it is unknown whether the file was stored.
      if (!response) return { status: 'retry' };
      discardBody(response);
      if (response.status === 201) return { status: 'stored' };
      // 204: the server wrote over a file of that name, or says so. The caller reads it back.
      return response.status === 412 || response.status === 204 ? { status: 'exists' } : refusedCreation(response);
    },
    async remove({ name }, { signal } = {}) {
      const response = await tryTo(name, { method: 'DELETE', signal });
      if (response) discardBody(response);
      // 404 counts as removed, since the file is gone either way.
      return response !== null && [200, 204, 404].includes(response.status);
    },
  };
}
