import { webDavErrorTexts } from '../../i18n';
import {
  base64FromBlob,
  bytesFromBase64,
  type Cancelable,
  errorMessage,
  fillTextPlaceholders,
  getCommandHostInvoke,
  hasErrorCode,
  isCommandHostApp,
  isPlainObject,
  leaveBytesWithHost,
  loadPhonePlugin,
  phonePlatform,
  pickTexts,
  requirePhonePlugin,
  takeBytesFromHost,
  untilAborted,
} from '../../platform';
import { discardBody, isBackupFileName, PRIVATE_REQUEST, readBoundedText } from '..';
import { type WebDavConnection, webDavCollectionTarget } from './address';
import { declaresEntities, entriesIn, parseMultistatus } from './multistatus';

const LISTING_LIMIT = 4 * 1024 * 1024;

export type WebDavNetworkReason = 'host-not-found' | 'certificate' | 'timeout' | 'unknown';

const texts = () => pickTexts(webDavErrorTexts);

/** A `TypeError`, as the failure of a plain `fetch` is. */
export class WebDavNetworkError extends TypeError {
  override name = 'WebDavNetworkError';
  constructor(readonly reason: WebDavNetworkReason) {
    super(texts().connectionFailed);
  }
}

/** The server answered, but not as hoped. `{status}` in the text is filled in. */
export class WebDavStatusError extends Error {
  override name = 'WebDavStatusError';
  constructor(
    readonly status: number,
    text: string,
  ) {
    super(fillTextPlaceholders(text, { status }));
  }
}

const HOST_FAILURES = new Map<string, WebDavNetworkReason>([
  ['WebDAV HTTPS connection failed', 'unknown'],
  ['WebDAV response failed', 'unknown'],
  ['WebDAV host not found', 'host-not-found'],
  ['WebDAV certificate rejected', 'certificate'],
  ['WebDAV timeout', 'timeout'],
]);

/** Why a request of the host did not get through. */
export const hostFailureReason = (error: unknown) => HOST_FAILURES.get(errorMessage(error));

/** How each browser says that its own request did not get through. */
export const isFetchFailure = (error: unknown): boolean =>
  error instanceof TypeError &&
  !(error instanceof WebDavNetworkError) &&
  /failed to fetch|load failed|network/i.test(error.message);

export const webDavOperationErrorText = (error: unknown): string =>
  isFetchFailure(error) ? texts().browserBlocked : errorMessage(error) || texts().failed;

export const canUseAndroidWebDav = (): boolean =>
  phonePlatform() === 'android' && loadPhonePlugin('WebDavHttp') !== null;

/** Whether requests go around the page, so that the server needn't allow it. */
export const hasNativeWebDav = (): boolean => isCommandHostApp() || canUseAndroidWebDav();

/** Resolves with what should be the status and the body. */
async function askNatively(request: Record<string, unknown>, skipCertificateVerification: boolean): Promise<unknown[]> {
  const invoke = getCommandHostInvoke();
  try {
    if (invoke)
      return [await invoke('webdav_request', { bodyBase64: null, ...request, skipCertificateVerification })].flat();
    const answer = await requirePhonePlugin('WebDavHttp').request(request);
    return isPlainObject(answer) ? [answer.status, answer.bodyBase64] : [];
  } catch (error) {
    const reason = hasErrorCode(error, 'NETWORK') ? 'unknown' : hostFailureReason(error);
    throw reason ? new WebDavNetworkError(reason) : new Error(texts().connectionFailed, { cause: error });
  }
}

/** A large body goes ahead as plain bytes: as Base64 in JSON it would hold up the page, while somebody may be typing. */
export async function bodyFields(body: Blob) {
  const bodyId = await leaveBytesWithHost(body);
  return bodyId ? { bodyId } : { bodyBase64: await base64FromBlob(body) };
}

/** One request. Only the method, the login and the blob of a PUT reach the host or phone; they set the other headers. */
export async function webDavFetch(
  connection: WebDavConnection,
  url: URL | string,
  init: RequestInit = {},
): Promise<Response> {
  const skips = connection.skipCertificateVerification === true;
  if (skips && !isCommandHostApp()) throw new Error(texts().cannotSkip);
  if (!hasNativeWebDav()) return fetch(url, { ...init, ...PRIVATE_REQUEST });

  const { method = 'GET', body, signal } = init;
  const upload = method === 'PUT' && body instanceof Blob && (await bodyFields(body));
  const authorization = new Headers(init.headers).get('Authorization') ?? '';
  signal?.throwIfAborted();
  const asking = askNatively({ url: String(url), method, authorization, ...upload }, skips);
  // Nothing stops a request that is under way. A write is waited for, so that the next one can't overtake it.
  const [status, answer, answerId] = await untilAborted(
    asking,
    method === 'GET' || method === 'PROPFIND' ? signal : null,
  );
  signal?.throwIfAborted();
  if (typeof status !== 'number' || status < 200 || status > 599) throw new Error(texts().connectionFailed);
  if (typeof answerId === 'string') return new Response((await takeBytesFromHost(answerId)).body, { status });
  const hasBody = ![204, 205, 304].includes(status);
  return new Response(hasBody ? bytesFromBase64(typeof answer === 'string' ? answer : '') : null, { status });
}

/** Asks what lies in a folder of the connection's server. There is a text only with the status 207. */
export async function askForListing(connection: WebDavConnection, folder: URL, { signal }: Cancelable = {}) {
  const response = await webDavFetch(connection, folder, {
    method: 'PROPFIND',
    headers: {
      Authorization: webDavCollectionTarget(connection).authorization,
      Depth: '1',
      'Content-Type': 'application/xml; charset=utf-8',
    },
    body: '<d:propfind xmlns:d="DAV:"><d:prop><d:resourcetype/><d:getlastmodified/></d:prop></d:propfind>',
    signal,
  });
  const { status } = response;
  if (status === 207) return { status, text: await readBoundedText(response, LISTING_LIMIT, { signal }) };
  discardBody(response);
  return { status, text: '' };
}

function readListing(text: string) {
  if (declaresEntities(text)) throw new Error(texts().unsupportedList);
  try {
    return parseMultistatus(text);
  } catch (cause) {
    throw new Error(texts().listFormat, { cause });
  }
}

/** The files in the connection's folder, sorted by name. */
export async function listWebDavFiles(connection: WebDavConnection, options: Cancelable = {}) {
  const { url } = webDavCollectionTarget(connection);
  const { status, text } = await askForListing(connection, url, options);
  if (status !== 207) throw new WebDavStatusError(status, texts().listFailed);
  const files = entriesIn(url, readListing(text)).filter(({ collection, href }) => !collection && !href.endsWith('/'));
  const times = new Map(files.map(({ name, modifiedAt }) => [name, modifiedAt]));
  return Array.from(times, ([name, modifiedAt]) => ({ name, modifiedAt })).sort((a, b) => (a.name < b.name ? -1 : 1));
}

export const listWebDavBackups = async (connection: WebDavConnection, options?: Cancelable): Promise<string[]> =>
  (await listWebDavFiles(connection, options)).map(({ name }) => name).filter(isBackupFileName);
