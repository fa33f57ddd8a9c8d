import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { untilAborted } from '../../src/platform/async';

const AUTHORIZATION_URL = 'https://accounts.google.com/o/oauth2/v2/auth';
const SCOPE = 'https://www.googleapis.com/auth/drive.appdata';
const CALLBACK_PATH = '/oauth2callback';
const WAIT_MS = 5 * 60_000;

const RETURN_PAGE = `<!doctype html><meta charset="utf-8"><title>Halvenmoor</title>
<body style="font:18px/1.6 system-ui,sans-serif;max-width:32em;margin:20vh auto;padding:0 24px">
<p>이 탭을 닫고 Halvenmoor로 돌아가세요.</p><p>Close this tab and go back to Halvenmoor.</p>`;

interface Authorization {
  clientId: string;
  state: string;
  challenge: string;
}

function authorizationUrl({ clientId, state, challenge }: Authorization, redirectUri: string): string {
  const query = new URLSearchParams({
    client_id: clientId,
    redirect_uri: redirectUri,
    response_type: 'code',
    scope: SCOPE,
    state,
    code_challenge: challenge,
    code_challenge_method: 'S256',
    // Without both, Google gives a refresh token at the very first sign-in only.
    access_type: 'offline',
    prompt: 'consent',
  });
  return `${AUTHORIZATION_URL}?${query}`;
}

/** Sends the user to Google in the system's browser, and listens on this computer for the way back. */
export class GoogleSignIn {
  #waiting: AbortController | null = null;

  constructor(readonly openLink: (url: string) => Promise<unknown>) {}

  /** Ends the sign-in that waits; its tab may long be closed. */
  end(): void {
    this.#waiting?.abort(new Error('Google sign-in was not completed'));
  }

  /** The address that Google sent the browser back to, and the one it was told to. */
  async authorize(asked: Authorization): Promise<[callbackUrl: string, redirectUri: string]> {
    this.end();
    const waiting = new AbortController();
    this.#waiting = waiting;
    const timer = setTimeout(() => this.end(), WAIT_MS);
    const server = createServer();
    try {
      await once(server.listen(0, '127.0.0.1'), 'listening');
      const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
      const redirectUri = origin + CALLBACK_PATH;
      const callback = new Promise<string>((resolve, reject) => {
        server.on('request', ({ url = '' }, response) => {
          // Any page in any browser can call this port, and must not end the wait.
          const isOurs =
            url.startsWith(`${CALLBACK_PATH}?`) && new URL(url, origin).searchParams.get('state') === asked.state;
          if (!isOurs) return void response.writeHead(404).end();
          response.writeHead(200, {
            'Content-Type': 'text/html; charset=utf-8',
            'Cache-Control': 'no-store',
            Connection: 'close',
          });
          response.on('close', () => resolve(origin + url)).end(RETURN_PAGE);
        });
        this.openLink(authorizationUrl(asked, redirectUri)).catch(reject);
      });
      return [await untilAborted(callback, waiting.signal), redirectUri];
    } finally {
      clearTimeout(timer);
      server.close();
      server.closeAllConnections();
    }
  }
}
