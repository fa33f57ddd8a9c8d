import { webDavErrorTexts } from '../i18n';
import { type Cancelable, CodedError, pickTexts } from '../platform';

/** For every request to a place: a redirect would carry the login elsewhere, and a cached list would be a wrong one. */
export const PRIVATE_REQUEST = {
  credentials: 'omit',
  redirect: 'error',
  cache: 'no-store',
  referrerPolicy: 'no-referrer',
} as const;

export const bearerRequest = (accessToken: string, signal?: AbortSignal) => ({
  ...PRIVATE_REQUEST,
  headers: { Authorization: `Bearer ${accessToken}` },
  signal,
});

/** Lets go of an answer that nobody reads. */
export const discardBody = (response: Response): void => void response.body?.cancel().catch(() => {});

/** Reads no more than `limit` bytes, whatever the server sends. Fails with `RESPONSE_EMPTY` or `RESPONSE_TOO_LARGE`. */
export async function readBoundedResponse(
  response: Response,
  limit: number,
  { signal }: Cancelable = {},
): Promise<Uint8Array<ArrayBuffer>[]> {
  const texts = pickTexts(webDavErrorTexts);
  if (!response.body) throw new CodedError('RESPONSE_EMPTY', texts.emptyResponse);
  const reader = response.body.getReader();
  const chunks: Uint8Array<ArrayBuffer>[] = [];
  const declared = Number(response.headers.get('Content-Length'));
  try {
    for (let size = 0; !(declared > limit) && size <= limit; ) {
      signal?.throwIfAborted();
      const { done, value } = await reader.read();
      if (done) return chunks;
      size += value.length;
      chunks.push(value);
    }
    throw new CodedError('RESPONSE_TOO_LARGE', texts.responseTooLarge);
  } finally {
    reader.cancel().catch(() => {});
    reader.releaseLock();
  }
}

/** With `fatal`, bytes that aren't UTF-8 fail. */
export async function readBoundedText(
  response: Response,
  limit: number,
  { signal, fatal }: Cancelable & { fatal?: boolean } = {},
): Promise<string> {
  const decoder = new TextDecoder('utf-8', { fatal });
  const chunks = await readBoundedResponse(response, limit, { signal });
  return chunks.map((chunk) => decoder.decode(chunk, { stream: true })).join('') + decoder.decode();
}
