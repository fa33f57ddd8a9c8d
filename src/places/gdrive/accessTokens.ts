import { isPlainObject } from '../../platform';
import type { CloudAccessToken } from '..';

/** The app's own hidden folder, and nothing else of the user's Drive. */
export const DRIVE_APP_DATA_SCOPE = 'https://www.googleapis.com/auth/drive.appdata';

/** A token is renewed this long before it runs out. */
export const REFRESH_MARGIN_MS = 5 * 60_000;

export type GoogleDriveSession = CloudAccessToken;

/** Of the form that may stand in a header. */
export const isBearerToken = (value: unknown): value is string =>
  typeof value === 'string' && value.length <= 4096 && /^[\w.~+/-]+=*$/.test(value);

/** The session in one of Google's token answers; null when it has none, or the user withheld the folder. */
export function sessionOfTokenAnswer(answer: unknown, now: number): GoogleDriveSession | null {
  const { access_token: accessToken, expires_in: seconds, scope } = isPlainObject(answer) ? answer : {};
  if (typeof accessToken !== 'string' || !accessToken) return null;
  if (typeof seconds !== 'number' || !Number.isSafeInteger(seconds) || seconds <= 0) return null;
  return typeof scope === 'string' && scope.split(/\s+/).includes(DRIVE_APP_DATA_SCOPE)
    ? { accessToken, expiresAt: now + seconds * 1000 }
    : null;
}
