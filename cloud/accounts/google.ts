import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { textLike } from '../../nodeKit/fields';
import { readKept, writeWholeFile } from '../../nodeKit/wholeFile';
import { isPlainObject, parseJsonLoose } from '../../src/platform/values';
import { Refusal, type Routes, readBody } from '../calls';
import type { Accounts } from './accounts';

const ANSWER_MS = 30_000;

/** The user's own OAuth client, as Google's console writes it. */
interface GoogleClient {
  client_id: string;
  client_secret: string;
  token_uri: string;
}

const keptPath = (dataFolder: string) => join(dataFolder, 'google-client.json');

async function readClient(path: string): Promise<GoogleClient | null> {
  const file = parseJsonLoose(await readKept(path));
  const { client_id, client_secret, token_uri } =
    isPlainObject(file) && isPlainObject(file.installed) ? file.installed : {};
  if (typeof client_id !== 'string' || typeof client_secret !== 'string' || typeof token_uri !== 'string') return null;
  const isSound =
    client_id.endsWith('.apps.googleusercontent.com') &&
    client_secret &&
    URL.canParse(token_uri) &&
    token_uri.startsWith('https://');
  return isSound ? { client_id, client_secret, token_uri } : null;
}

/** What is named at one start serves at all later ones, and at once in a program that runs already. */
export async function keepGoogleClient(dataFolder: string, file: string): Promise<void> {
  const installed = await readClient(file);
  if (!installed)
    throw new Error(
      `Google "데스크톱 앱" OAuth 클라이언트의 JSON 파일이 아닙니다. / Not the JSON file of a Google OAuth client of the kind "Desktop app": ${file}`,
    );
  await mkdir(dataFolder, { recursive: true, mode: 0o700 });
  await writeWholeFile(keptPath(dataFolder), JSON.stringify({ installed }, null, 2), 0o600);
}

export const googleClientId = async (dataFolder: string): Promise<string | null> =>
  (await readClient(keptPath(dataFolder)))?.client_id ?? null;

const notConfigured = () =>
  new Refusal(
    409,
    'GOOGLE_DRIVE_NOT_CONFIGURED',
    'Google 클라이언트가 지정되지 않았습니다. --google-client 옵션으로 한 번 시작해 주세요.',
    'No Google client is named. Start once with --google-client.',
  );
const revoked = () =>
  new Refusal(
    409,
    'GOOGLE_DRIVE_REFRESH_REVOKED',
    'Google Drive 연결이 해제되었습니다. 다시 연결해 주세요.',
    'The Google Drive connection has ended. Connect again.',
  );
const unreachable = () =>
  new Refusal(
    502,
    'GOOGLE_UNREACHABLE',
    'Google에 연결하지 못했습니다. 네트워크를 확인한 뒤 다시 시도해 주세요.',
    'Could not reach Google. Check the network and try again.',
  );
/** Never with Google's own status: the app would take a 401 for the end of its sign-in with us. */
const refusedBy = (why: string) =>
  new Refusal(
    502,
    'GOOGLE_REFUSED',
    `Google이 로그인을 거절했습니다. Google 클라이언트 파일을 확인한 뒤 다시 연결해 주세요. (${why})`,
    `Google refused the sign-in. Check the Google client file and connect again. (${why})`,
  );

/** Tokens only pass through: none is kept or logged. */
async function askForTokens(dataFolder: string, grant: Record<string, string>) {
  const client = await readClient(keptPath(dataFolder));
  if (!client) throw notConfigured();
  const { token_uri, ...identity } = client;
  const response = await fetch(token_uri, {
    method: 'POST',
    body: new URLSearchParams({ ...identity, ...grant }),
    redirect: 'error',
    signal: AbortSignal.timeout(ANSWER_MS),
  }).catch(() => null);
  const answer: unknown = await response?.json().catch(() => null);
  if (!response || response.status >= 500 || !isPlainObject(answer)) throw unreachable();
  const { access_token, expires_in, scope, refresh_token, error } = answer;
  if (response.ok) return { access_token, expires_in, scope, refresh_token };
  if (error === 'invalid_grant' && grant.grant_type === 'refresh_token') throw revoked();
  throw refusedBy(typeof error === 'string' && /^\w{1,40}$/.test(error) ? error : String(response.status));
}

const token = textLike(/^[!-~]{1,4096}$/);
const loopback = textLike(/^http:\/\/127\.0\.0\.1:\d{1,5}\/oauth2callback$/);

export const googleRoutes = (accounts: Accounts, dataFolder: string): Routes => ({
  async 'POST backup/google/desktop-exchange'(call) {
    accounts.signedIn(call);
    const grant = await readBody(call, { code: token, code_verifier: token, redirect_uri: loopback });
    return askForTokens(dataFolder, { grant_type: 'authorization_code', ...grant });
  },
  async 'POST backup/google/desktop-refresh'(call) {
    accounts.signedIn(call);
    const grant = await readBody(call, { refresh_token: token });
    return askForTokens(dataFolder, { grant_type: 'refresh_token', ...grant });
  },
});
