import { cloudCheckTexts } from '../i18n';
import { type Cancelable, fillTextPlaceholders, isPlainObject, pickTexts } from '../platform';
import { bearerRequest, discardBody, readBoundedText } from './responses';

export const CLOUD_CHECK_RESPONSE_LIMIT = 128 * 1024;
export const GOOGLE_API_ORIGIN = 'https://www.googleapis.com';

export interface CloudAccessToken {
  accessToken: string;
  /** In milliseconds since 1970. */
  expiresAt: number;
}

interface CloudService<Found> {
  provider: keyof ReturnType<typeof cloudCheckTexts>['wrongShape'];
  url: string;
  /** Posted as JSON. */
  body?: object;
  /** Null for an answer that isn't about the app's folder. */
  read(answer: Record<string, unknown>): Found | null;
}

const failure = (text: string, values: object) => new Error(fillTextPlaceholders(text, { ...values }));

export function assertCloudTokenFresh({ accessToken, expiresAt }: CloudAccessToken, provider: string): void {
  if (!accessToken || !Number.isSafeInteger(expiresAt) || expiresAt <= Date.now())
    throw failure(pickTexts(cloudCheckTexts).expired, { provider });
}

export async function readCloudCheckJson(response: Response, provider: string, { signal }: Cancelable = {}) {
  const texts = pickTexts(cloudCheckTexts);
  const { status } = response;
  if (!response.ok) {
    discardBody(response);
    throw failure(status === 401 || status === 403 ? texts.refused : texts.failed, { provider, status });
  }
  const answer: unknown = await readBoundedText(response, CLOUD_CHECK_RESPONSE_LIMIT, { signal })
    .then(JSON.parse)
    .catch(() => signal?.throwIfAborted());
  if (!isPlainObject(answer)) throw failure(texts.invalid, { provider });
  return answer;
}

/** Proves with one request that a token opens the app's own folder. A network failure passes as it is. */
const checkOf =
  <Found>({ provider, url, body, read }: CloudService<Found>) =>
  async (token: CloudAccessToken, { signal }: Cancelable = {}): Promise<{ accessible: true } & Found> => {
    assertCloudTokenFresh(token, provider);
    const request = bearerRequest(token.accessToken, signal);
    const posted = body && {
      method: 'POST',
      body: JSON.stringify(body),
      headers: { ...request.headers, 'Content-Type': 'application/json' },
    };
    const found = read(await readCloudCheckJson(await fetch(url, { ...request, ...posted }), provider, { signal }));
    if (!found) throw new Error(pickTexts(cloudCheckTexts).wrongShape[provider]);
    return { accessible: true, ...found };
  };

/** @public */
export const verifyOneDriveConnection = checkOf({
  provider: 'OneDrive',
  url: 'https://graph.microsoft.com/v1.0/me/drive/special/approot?$select=id,name,folder',
  read: ({ id, folder }) => (isPlainObject(folder) && typeof id === 'string' && id ? {} : null),
});

/** @public */
export const verifyDropboxConnection = checkOf({
  provider: 'Dropbox',
  url: 'https://api.dropboxapi.com/2/files/list_folder',
  body: { path: '', recursive: false, limit: 1 },
  read: ({ entries, has_more }) =>
    Array.isArray(entries) && typeof has_more === 'boolean' ? { visibleEntryCount: entries.length } : null,
});
