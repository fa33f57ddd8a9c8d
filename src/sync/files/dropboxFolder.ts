import { bearerRequest, type CloudAccessToken, discardBody, readBoundedResponse, readBoundedText } from '../../places';
import { isPlainObject, parseJsonLoose } from '../../platform';
import {
  type ChangeFileKind,
  type ChangeFolder,
  checkChangeName,
  checkCount,
  folderError,
  readError,
  refusedCreation,
} from './changeFolder';

const PLACE = 'Dropbox';
const API = 'https://api.dropboxapi.com/2/files/';
const CONTENT = 'https://content.dropboxapi.com/2/files/';
const MOST_PAGES = 50;
const ANSWER_BYTES = 128 * 1024;

/** The folder of this app in the user's Dropbox. @public */
export function dropboxFolder({ accessToken, expiresAt }: CloudAccessToken, kind: ChangeFileKind): ChangeFolder {
  async function post(url: string, headers: Record<string, string>, body?: BodyInit, signal?: AbortSignal) {
    signal?.throwIfAborted();
    if (!accessToken || !(expiresAt > Date.now())) throw folderError('reconnect', { place: PLACE });
    const request = bearerRequest(accessToken, signal);
    return fetch(url, { ...request, method: 'POST', headers: { ...request.headers, ...headers }, body });
  }
  const call = (operation: string, argument: object, signal?: AbortSignal) =>
    post(API + operation, { 'Content-Type': 'application/json' }, JSON.stringify(argument), signal);
  const jsonOf = async (response: Response) => {
    const answer = parseJsonLoose(await readBoundedText(response, ANSWER_BYTES));
    return isPlainObject(answer) ? answer : {};
  };
  const pathOf = (name: string) => `/${checkChangeName(kind, name)}`;

  return {
    provider: 'dropbox',
    async list({ signal } = {}) {
      const names = new Set<string>();
      const cursors = new Set<string>();
      let response = await call('list_folder', { path: '', recursive: false, limit: 100 }, signal);
      for (;;) {
        if (!response.ok) {
          discardBody(response);
          throw folderError('listFailed', { place: PLACE, status: response.status });
        }
        const { entries, has_more, cursor } = await jsonOf(response);
        if (!Array.isArray(entries) || typeof has_more !== 'boolean') throw folderError('unexpected', { place: PLACE });
        for (const entry of entries)
          if (isPlainObject(entry) && entry['.tag'] === 'file' && kind.pattern.test(String(entry.name)))
            names.add(String(entry.name));
        checkCount(PLACE, kind, [...names]);
        if (!has_more) return [...names].map((name) => ({ id: name, name }));
        if (typeof cursor !== 'string' || !cursor || cursors.has(cursor) || cursors.size + 1 >= MOST_PAGES)
          throw folderError('unexpected', { place: PLACE });
        cursors.add(cursor);
        response = await call('list_folder/continue', { cursor }, signal);
      }
    },
    find: async (name) => [{ id: name, name }],
    async read({ name }, mostBytes, { signal } = {}) {
      const argument = JSON.stringify({ path: pathOf(name) });
      const response = await post(`${CONTENT}download`, { 'Dropbox-API-Arg': argument }, undefined, signal);
      if (response.ok) return new Blob(await readBoundedResponse(response, mostBytes, { signal }));
      discardBody(response);
      throw readError(PLACE, response.status);
    },
    async create(name, file, { signal } = {}) {
      const argument = { path: pathOf(name), mode: 'add', autorename: false, strict_conflict: true };
      const headers = { 'Content-Type': 'application/octet-stream', 'Dropbox-API-Arg': JSON.stringify(argument) };
      const response = await post(`${CONTENT}upload`, headers, file, signal).catch((error) => {
        if (signal?.aborted || !(error instanceof TypeError)) throw error;
        return null;
      });
      if (!response) return { status: 'retry' };
      if (response.ok) {
        const stored = await jsonOf(response);
        return { status: stored.name === name && stored.id ? 'stored' : 'blocked' };
      }
      discardBody(response);
      if (response.status === 401 || response.status === 403) throw folderError('permission', { place: PLACE });
      return response.status === 409 ? { status: 'exists' } : refusedCreation(response);
    },
    async remove({ name }, { signal } = {}) {
      const response = await call('delete_v2', { path: pathOf(name) }, signal);
      discardBody(response);
      return response.ok || response.status === 409;
    },
  };
}
