import { exchangeGoogleDesktopAuthorization, hasVellicordSession, VellicordApiError } from '../../api';
import { googleDriveTexts } from '../../i18n';
import { base64FromBytes, type Cancelable, getCommandHostInvoke, pickTexts, untilAborted } from '../../platform';
import { type GoogleDriveSession, sessionOfTokenAnswer } from './accessTokens';
import { driveError } from './driveFailure';
import { isGoogleDriveRefreshToken } from './refreshRecord';

const ISSUER = 'https://accounts.google.com';

const failure = (why: keyof ReturnType<typeof googleDriveTexts>['errors'], cause?: unknown) =>
  new Error(pickTexts(googleDriveTexts).errors[why], { cause });

const base64Url = (bytes: Uint8Array) =>
  base64FromBytes(bytes).replaceAll('+', '-').replaceAll('/', '_').replace(/=+$/, '');
const randomText = () => base64Url(crypto.getRandomValues(new Uint8Array(32)));

/** The code that Google sent back, when all shows that it answers this very sign-in. */
function readCallback(answer: unknown, state: string): { code: string; redirectUri: string } {
  const [callback = '', redirectUri = ''] = Array.isArray(answer) ? answer.map(String) : [];
  if (!URL.canParse(callback) || !URL.canParse(redirectUri)) throw failure('callback');
  const url = new URL(callback);
  if (url.searchParams.get('error') === 'access_denied') throw failure('denied');
  const isOnly = (name: string, value: string | null) =>
    url.searchParams.getAll(name).length === 1 && url.searchParams.get(name) === value;
  const code = url.searchParams.get('code');
  const isOurs =
    url.origin === new URL(redirectUri).origin &&
    url.pathname === '/oauth2callback' &&
    !(url.hash || url.username || url.password || url.searchParams.has('error')) &&
    isOnly('state', state) &&
    isOnly('code', code) &&
    (!url.searchParams.has('iss') || isOnly('iss', ISSUER));
  if (!isOurs || !code) throw failure('callback');
  return { code, redirectUri };
}

/** The sign-in in the system's browser, with PKCE. The account service trades its code for tokens. */
export async function connectGoogleDriveDesktopGrant(
  clientId: string,
  { signal }: Cancelable = {},
): Promise<{ session: GoogleDriveSession; refreshToken: string | null }> {
  const invoke = getCommandHostInvoke();
  if (!invoke || !clientId.endsWith('.apps.googleusercontent.com')) throw failure('noClient');
  // Said before the user goes through Google's pages for nothing.
  if (!hasVellicordSession()) throw failure('signInFirst');
  const [state, codeVerifier] = [randomText(), randomText()];
  const challenge = base64Url(
    new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(codeVerifier))),
  );
  signal?.throwIfAborted();
  const authorized = invoke('google_drive_authorize', { clientId, state, challenge }).catch((error) => {
    throw failure('notCompleted', error);
  });
  const callback = readCallback(await untilAborted(authorized, signal), state);
  const answer = await exchangeGoogleDesktopAuthorization({ ...callback, codeVerifier }, { signal }).catch((error) => {
    throw error instanceof VellicordApiError && error.status === 401 ? failure('signInFirst', error) : error;
  });
  const session = sessionOfTokenAnswer(answer, Date.now());
  if (!session) throw driveError('notAllowed');
  return { session, refreshToken: isGoogleDriveRefreshToken(answer.refresh_token) ? answer.refresh_token : null };
}

/** @public */
export const connectGoogleDriveDesktop = async (clientId: string, options?: Cancelable): Promise<GoogleDriveSession> =>
  (await connectGoogleDriveDesktopGrant(clientId, options)).session;
