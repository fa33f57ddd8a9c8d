import {
  bearerRequest,
  type CloudAccessToken,
  discardBody,
  PRIVATE_REQUEST,
  readBoundedResponse,
  readBoundedText,
} from '../../places';
import { isPlainObject, parseJsonLoose } from '../../platform';
import {
  type ChangeFileKind,
  type ChangeFolder,
  type Creation,
  checkChangeName,
  checkCount,
  folderError,
  readError,
  refusedCreation,
} from './changeFolder';

const PLACE = 'OneDrive';
const GRAPH = 'https://graph.microsoft.com';
const MOST_PAGES = 50;
const ANSWER_BYTES = 128 * 1024;
const DOWNLOAD_URL = '@microsoft.graph.downloadUrl';

async function jsonOf(response: Response): Promise<Record<string, unknown>> {
  if (!response.ok) {
    discardBody(response);
    throw folderError('listFailed', { place: PLACE, status: response.status });
  }
  const answer = parseJsonLoose(await readBoundedText(response, ANSWER_BYTES));
  return isPlainObject(answer) ? answer : {};
}

/** Files travel by signed addresses, which get no token. */
function signedUrl(value: unknown): URL {
  const url = typeof value === 'string' && URL.canParse(value) ? new URL(value) : null;
  if (url?.protocol !== 'https:' || url.username || url.password || url.hash)
    throw folderError('unexpected', { place: PLACE });
  return url;
}

/** The folder of this app in the user's OneDrive. @public */
export function oneDriveFolder({ accessToken, expiresAt }: CloudAccessToken, kind: ChangeFileKind): ChangeFolder {
  async function graph(path: string, init: RequestInit = {}): Promise<Response> {
    init.signal?.throwIfAborted();
    if (!accessToken || !(expiresAt > Date.now())) throw folderError('reconnect', { place: PLACE });
    const url = new URL(path, GRAPH);
    if (url.origin !== GRAPH || url.username || url.password || url.hash)
      throw folderError('unexpected', { place: PLACE });
    const request = bearerRequest(accessToken, init.signal ?? undefined);
    return fetch(url.href, { ...init, ...request, headers: { ...request.headers, ...init.headers } });
  }

  async function folderPath(signal?: AbortSignal): Promise<string> {
    const { id, folder } = await jsonOf(await graph('/v1.0/me/drive/special/approot?$select=id,folder', { signal }));
    if (!folder || typeof id !== 'string' || !/^[\w!-]{1,300}$/.test(id))
      throw folderError('unexpected', { place: PLACE });
    return `/v1.0/me/drive/items/${encodeURIComponent(id)}`;
  }
  const itemPath = async (name: string, signal?: AbortSignal) =>
    `${await folderPath(signal)}:/${checkChangeName(kind, name)}:`;

  async function send(name: string, file: Blob, address: URL, signal?: AbortSignal): Promise<Creation> {
    const headers = { 'Content-Range': `bytes 0-${file.size - 1}/${file.size}` };
    const response = await fetch(address.href, {
      ...PRIVATE_REQUEST,
      method: 'PUT',
      headers,
      body: file,
      signal,
    }).catch((error) => {
      if (signal?.aborted) throw error;
      return null;
    });
    if (!response) return { status: 'retry' };
    if (response.status === 200 || response.status === 201) {
      const stored = await jsonOf(response);
      return { status: stored.name === name && stored.id ? 'stored' : 'blocked' };
    }
    discardBody(response);
    return [409, 412].includes(response.status) ? { status: 'exists' } : refusedCreation(response);
  }

  return {
    provider: 'onedrive',
    async list({ signal } = {}) {
      const names = new Set<string>();
      const seen = new Set<string>();
      for (let page = `${await folderPath(signal)}/children?$select=name,file&$top=100`; page; ) {
        if (seen.has(page) || seen.size >= MOST_PAGES) throw folderError('unexpected', { place: PLACE });
        seen.add(page);
        const { value, '@odata.nextLink': next = '' } = await jsonOf(await graph(page, { signal }));
        if (!Array.isArray(value) || typeof next !== 'string') throw folderError('unexpected', { place: PLACE });
        for (const item of value)
          if (isPlainObject(item) && item.file && kind.pattern.test(String(item.name))) names.add(String(item.name));
        checkCount(PLACE, kind, [...names]);
        page = next;
      }
      return [...names].map((name) => ({ id: name, name }));
    },
    find: async (name) => [{ id: name, name }],
    async read({ name }, mostBytes, { signal } = {}) {
      const item = await jsonOf(
        await graph(`${await itemPath(name, signal)}?$select=id,name,${DOWNLOAD_URL}`, { signal }),
      );
      const response = await fetch(signedUrl(item[DOWNLOAD_URL]).href, { ...PRIVATE_REQUEST, signal });
      if (response.ok) return new Blob(await readBoundedResponse(response, mostBytes, { signal }));
      discardBody(response);
      throw readError(PLACE, response.status);
    },
    async create(name, file, { signal } = {}) {
      const path = await itemPath(name, signal);
      const known = await graph(`${path}?$select=id`, { signal });
      discardBody(known);
      if (known.ok) return { status: 'exists' };
      if (known.status !== 404) return refusedCreation(known);
      const session = await graph(`${path}/createUploadSession`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify({ item: { '@microsoft.graph.conflictBehavior': 'fail', name } }),
        signal,
      });
      if (!session.ok) {
        discardBody(session);
        return session.status === 409 ? { status: 'exists' } : refusedCreation(session);
      }
      return send(name, file, signedUrl((await jsonOf(session)).uploadUrl), signal);
    },
    async remove({ name }, { signal } = {}) {
      const response = await graph(await itemPath(name, signal), { method: 'DELETE', signal });
      discardBody(response);
      return [200, 204, 404].includes(response.status);
    },
  };
}
