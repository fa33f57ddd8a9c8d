// The sign-in of a plain browser page: Google's own script opens a popup.
import { googleDriveTexts } from '../../i18n';
import { isPlainObject, pickTexts } from '../../platform';
import { DRIVE_APP_DATA_SCOPE, type GoogleDriveSession, sessionOfTokenAnswer } from './accessTokens';

interface TokenClientOptions {
  client_id: string;
  scope: string;
  include_granted_scopes: boolean;
  callback(answer: unknown): void;
  error_callback(): void;
}

declare global {
  interface Window {
    google?: {
      accounts?: {
        oauth2?: {
          initTokenClient(options: TokenClientOptions): { requestAccessToken(options: { prompt: string }): void };
        };
      };
    };
  }
}

const tokenClients = () => window.google?.accounts?.oauth2;

/** True once the script is there. It leaves the page again when the signal is aborted. */
export async function loadGoogleTokenClient(signal: AbortSignal): Promise<boolean> {
  if (tokenClients()) return true;
  const script = Object.assign(document.createElement('script'), {
    src: 'https://accounts.google.com/gsi/client',
    async: true,
  });
  signal.addEventListener('abort', () => script.remove());
  await new Promise((done) => {
    script.onload = done;
    script.onerror = done;
    document.head.append(script);
  });
  return Boolean(tokenClients());
}

/** Must be called within the user's own press, or the browser blocks the popup. */
export async function askGoogleInPopup(clientId: string): Promise<GoogleDriveSession> {
  const answer = await new Promise((resolve, reject) => {
    const options = {
      client_id: clientId,
      scope: DRIVE_APP_DATA_SCOPE,
      include_granted_scopes: false,
      callback: resolve,
      error_callback: reject,
    };
    const client = tokenClients()?.initTokenClient(options);
    if (client) client.requestAccessToken({ prompt: 'select_account' });
    else resolve(null);
  }).catch(() => null);
  const session =
    isPlainObject(answer) &&
    !answer.error &&
    sessionOfTokenAnswer({ ...answer, expires_in: Number(answer.expires_in) }, Date.now());
  if (!session) throw new Error(pickTexts(googleDriveTexts).errors.notCompleted);
  return session;
}
