import { googleDriveTexts } from '../../i18n';
import {
  type Cancelable,
  CodedError,
  inBackground,
  isPlainObject,
  loadPhonePlugin,
  type PhonePlugins,
  phonePlatform,
  pickTexts,
  requirePhonePlugin,
  untilAborted,
} from '../../platform';
import { DRIVE_APP_DATA_SCOPE, type GoogleDriveSession, REFRESH_MARGIN_MS } from './accessTokens';

export const ANDROID_AUTH_TIMEOUT_MS = 180_000;
export const ANDROID_REFRESH_MARGIN_MS = REFRESH_MARGIN_MS;
const LONGEST_LIFE_SECONDS = 3600;
const KEPT_BACK_SECONDS = 60;

export class GoogleDriveAndroidAuthError extends CodedError {
  override name = 'GoogleDriveAndroidAuthError';
}

const texts = () => pickTexts(googleDriveTexts);

export const GoogleDriveAuth = (): PhonePlugins['GoogleDriveAuth'] => requirePhonePlugin('GoogleDriveAuth');

export const isGoogleDriveAndroidPluginPresent = (): boolean =>
  phonePlatform() === 'android' && loadPhonePlugin('GoogleDriveAuth') !== null;

export const needsAndroidRefresh = ({ expiresAt }: GoogleDriveSession, now: number): boolean =>
  expiresAt - now < ANDROID_REFRESH_MARGIN_MS;

export const androidAuthErrorCode = (error: unknown): string =>
  isPlainObject(error) && typeof error.code === 'string' ? error.code : 'AUTH_FAILED';

export function androidAuthErrorMessage(error: unknown): string {
  const { android } = texts();
  return new Map(Object.entries(android)).get(androidAuthErrorCode(error)) ?? android.AUTH_FAILED;
}

/** The phone would otherwise serve the same token again. */
export const handBackAndroidToken = (accessToken: string): void =>
  inBackground('Google Drive', () => GoogleDriveAuth().clearToken({ accessToken }));

export function parseAndroidAuthorization(answer: unknown, now: number): GoogleDriveSession {
  const { accessToken, expiresIn, grantedScopes } = isPlainObject(answer) ? answer : {};
  const isSound =
    typeof accessToken === 'string' &&
    /^\S{1,4096}$/.test(accessToken) &&
    typeof expiresIn === 'number' &&
    Number.isSafeInteger(expiresIn) &&
    expiresIn >= KEPT_BACK_SECONDS &&
    Array.isArray(grantedScopes) &&
    grantedScopes.includes(DRIVE_APP_DATA_SCOPE);
  if (!isSound) throw new GoogleDriveAndroidAuthError('AUTH_FAILED', texts().android.AUTH_FAILED);
  return { accessToken, expiresAt: now + (Math.min(expiresIn, LONGEST_LIFE_SECONDS) - KEPT_BACK_SECONDS) * 1000 };
}

interface AndroidAuthOptions extends Cancelable {
  /** Whether the phone may ask the user. */
  interactive: boolean;
  timeoutMs?: number;
}

export async function connectGoogleDriveAndroid({
  interactive,
  signal,
  timeoutMs = ANDROID_AUTH_TIMEOUT_MS,
}: AndroidAuthOptions): Promise<GoogleDriveSession> {
  const cancelled = (why: 'aborted' | 'notCompleted') =>
    new GoogleDriveAndroidAuthError('CANCELLED', texts().errors[why]);
  if (signal?.aborted) throw cancelled('aborted');
  const answering = GoogleDriveAuth().authorize({ interactive });
  const late = new AbortController();
  const timer = setTimeout(() => late.abort(cancelled('notCompleted')), timeoutMs);
  try {
    return parseAndroidAuthorization(await untilAborted(untilAborted(answering, late.signal), signal), Date.now());
  } catch (error) {
    // Also a token that only comes when nobody waits for it any more.
    answering.then(
      (answer) =>
        isPlainObject(answer) && typeof answer.accessToken === 'string' && handBackAndroidToken(answer.accessToken),
      () => {},
    );
    throw signal?.aborted ? cancelled('aborted') : error;
  } finally {
    clearTimeout(timer);
  }
}
