import { randomUuid } from '../../api';
import { isPlainObject, parseJsonLoose } from '../../platform';
import { bearerRequest, readBoundedText } from '..';
import { GOOGLE_API_ORIGIN } from '../cloudChecks';
import { DriveNetworkError, DriveStatusError } from './driveFailure';

export const DRIVE_FILES = '/drive/v3/files';
const REFUSAL_LIMIT = 64 * 1024;

export const isDriveFileId = (id: unknown): id is string => typeof id === 'string' && /^[\w-]{1,200}$/.test(id);

/** The caller judges the answer: what a refusal means differs between a backup and a sync that runs on. */
export async function requestDrive(
  accessToken: string,
  path: string,
  query: Readonly<Record<string, string>>,
  init: RequestInit = {},
  send = fetch,
): Promise<Response> {
  const request = bearerRequest(accessToken, init.signal ?? undefined);
  const headers = { ...init.headers, ...request.headers };
  const address = `${GOOGLE_API_ORIGIN}${path}?${new URLSearchParams(query)}`;
  return send(address, { ...init, ...request, headers }).catch((cause) => {
    init.signal?.throwIfAborted();
    throw new DriveNetworkError({ cause });
  });
}

/** Why Drive refused, in its own word such as "storageQuotaExceeded"; empty where it doesn't say. */
async function driveRefusalReason(response: Response): Promise<string> {
  const answer = parseJsonLoose(await readBoundedText(response, REFUSAL_LIMIT).catch(() => ''));
  const error = isPlainObject(answer) && isPlainObject(answer.error) ? answer.error : {};
  const reason = String(Array.isArray(error.errors) ? error.errors[0]?.reason : '');
  return /^[a-z]{1,64}$/i.test(reason) ? reason : '';
}

export const driveRefusal = async (response: Response): Promise<DriveStatusError> =>
  new DriveStatusError(response.status, await driveRefusalReason(response));

/** Any refusal is a `DriveStatusError`. */
export async function askDrive(...request: Parameters<typeof requestDrive>): Promise<Response> {
  const response = await requestDrive(...request);
  if (!response.ok) throw await driveRefusal(response);
  return response;
}

/** A new file for Google Drive, with its name and folder in the same request. */
export function driveUpload(metadata: Readonly<Record<string, unknown>>, file: Blob) {
  const boundary = `halvenmoor-${randomUuid()}`;
  const part = (type: unknown) => `--${boundary}\r\nContent-Type: ${type}\r\n\r\n`;
  const body = new Blob([
    part('application/json; charset=UTF-8'),
    `${JSON.stringify(metadata)}\r\n`,
    part(metadata.mimeType),
    file,
    `\r\n--${boundary}--\r\n`,
  ]);
  return { method: 'POST', headers: { 'Content-Type': `multipart/related; boundary=${boundary}` }, body };
}
