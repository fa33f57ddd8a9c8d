import { createHash, randomBytes } from 'node:crypto';
import { writeFile } from 'node:fs/promises';
import type { IncomingMessage } from 'node:http';
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { keepGoogleClient } from '../cloud/accounts/google';
import { startHttpsServer } from './httpsServer';

const CLIENT = { client_id: '1234-test.apps.googleusercontent.com', client_secret: 'secret-of-the-test-client' };
const SCOPE = 'https://www.googleapis.com/auth/drive.appdata';
const CORS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Headers': 'authorization, content-type',
  'Access-Control-Allow-Methods': 'GET, POST, DELETE',
};

export interface DriveFile {
  id: string;
  name: string;
  mimeType: string;
  size: string;
  createdTime: string;
  modifiedTime: string;
  trashed: boolean;
  appProperties?: object;
  bytes: Buffer;
  account: string;
}

class Refused extends Error {
  constructor(
    readonly status: number,
    readonly body: object,
  ) {
    super(JSON.stringify(body));
  }
}

const driveError = (code: number, reason: string) =>
  new Refused(code, { error: { code, message: reason, errors: [{ reason }] } });
const random = () => randomBytes(18).toString('base64url');

const CLAUSES: [RegExp, (file: DriveFile, value: string) => boolean][] = [
  [/^trashed\s*=\s*(true|false)$/, (file, value) => String(file.trashed) === value],
  [/^name\s*=\s*'([^']*)'$/, (file, value) => file.name === value],
  // For a name, Drive's "contains" matches its beginning only.
  [/^name contains '([^']*)'$/, (file, value) => file.name.startsWith(value)],
  [/^not name contains '([^']*)'$/, (file, value) => !file.name.startsWith(value)],
  [/^'(appDataFolder)' in parents$/, () => true],
];

function filterOf(clause: string): (file: DriveFile) => boolean {
  for (const [form, holds] of CLAUSES) {
    const value = form.exec(clause.trim())?.[1];
    if (value !== undefined) return (file) => holds(file, value);
  }
  throw driveError(400, 'invalid');
}

function allowOnly(query: URLSearchParams, ...names: string[]): void {
  if ([...query.keys()].some((name) => !names.includes(name))) throw driveError(400, 'invalidParameter');
}

/** Drive tells only what it is asked for. */
function fieldsOf({ bytes, account, ...file }: DriveFile, fields?: string | null): object {
  const names = (fields ?? 'id,name,mimeType').split(',');
  if (names.some((name) => !(name in file))) throw driveError(400, 'invalidParameter');
  return Object.fromEntries(Object.entries(file).filter(([name]) => names.includes(name)));
}

/**
 * Stands for Google's sign-in and Drive, which tests can't reach:
 *
 *     const google = await GoogleStandIn.start();
 *     await google.nameClientIn(data);
 *     const app = await openApp({ data, outside: google.outside, openLink: google.consent });
 */
export class GoogleStandIn {
  /** Oldest first; a name may stand twice. */
  readonly files: DriveFile[] = [];
  /** Every token that was handed out. */
  readonly issued: string[] = [];
  /** The Google account that the user picks at the next sign-in. */
  account = '1001';
  tokenSeconds = 3600;
  /** Drive may give fewer files on a page than it is asked for. */
  pageLimit = 1000;
  isFull = false;

  readonly #codes = new Map<string, { asked: URLSearchParams; account: string }>();
  readonly #refreshTokens = new Map<string, string>();
  readonly #accessTokens = new Map<string, { account: string; until: number }>();
  #server: Awaited<ReturnType<typeof startHttpsServer>> | undefined;

  static async start(): Promise<GoogleStandIn> {
    const google = new GoogleStandIn();
    google.#server = await startHttpsServer(async (request, response) => {
      try {
        const answer = await google.#answer(request);
        response.writeHead(answer ? 200 : 204, CORS).end(Buffer.isBuffer(answer) ? answer : JSON.stringify(answer));
      } catch (error) {
        const { status, body } = error instanceof Refused ? error : driveError(400, 'badRequest');
        response.writeHead(status, CORS).end(JSON.stringify(body));
      }
    });
    return google;
  }

  /** As "127.0.0.1:port". */
  get outside(): string {
    return `127.0.0.1:${this.#server?.port}`;
  }

  close(): void {
    this.#server?.close();
  }

  /** What `--google-client` does with the file from Google's console. */
  async nameClientIn(dataFolder: string, changes: object = {}): Promise<void> {
    const file = join(dataFolder, 'client_secret.json');
    await writeFile(
      file,
      JSON.stringify({ installed: { ...CLIENT, token_uri: `https://${this.outside}/token`, ...changes } }),
    );
    await keepGoogleClient(dataFolder, file);
  }

  /** The user agrees on Google's page. Answers where the browser is sent back to. */
  agree(link: string): string {
    const { origin, pathname, searchParams: asked } = new URL(link);
    const wanted = { client_id: CLIENT.client_id, response_type: 'code', scope: SCOPE, code_challenge_method: 'S256' };
    const isSound =
      origin + pathname === 'https://accounts.google.com/o/oauth2/v2/auth' &&
      Object.entries(wanted).every(([name, value]) => asked.get(name) === value);
    if (!isSound) throw new Error(`Google would refuse ${link}`);
    const code = `4/${random()}`;
    this.#codes.set(code, { asked, account: this.account });
    return `${asked.get('redirect_uri')}?${new URLSearchParams({ state: asked.get('state') ?? '', code, scope: SCOPE })}`;
  }

  /** In place of the system's browser. */
  readonly consent = async (link: string): Promise<unknown> => (await fetch(this.agree(link))).text();

  /** An access token without a sign-in. */
  newAccessToken(account = this.account): string {
    const token = `ya29.${random()}`;
    this.#accessTokens.set(token, { account, until: Date.now() + this.tokenSeconds * 1000 });
    this.issued.push(token);
    return token;
  }

  /** All access tokens run out now. */
  expire(): void {
    this.#accessTokens.clear();
  }

  /** The user withdraws the app's access in the Google account. */
  revoke(): void {
    this.expire();
    this.#refreshTokens.clear();
  }

  addFile(name: string, bytes: Buffer, more: Partial<DriveFile> = {}): DriveFile {
    const now = new Date().toISOString();
    const facts = {
      size: String(bytes.length),
      createdTime: now,
      modifiedTime: now,
      trashed: false,
      appProperties: undefined,
    };
    const file = {
      id: random(),
      name,
      mimeType: 'application/octet-stream',
      ...facts,
      bytes,
      account: this.account,
      ...more,
    };
    this.files.push(file);
    return file;
  }

  async #answer(request: IncomingMessage): Promise<object | undefined> {
    const { pathname, searchParams: query } = new URL(request.url ?? '', 'https://google');
    const body = await buffer(request);
    const route = `${request.method} ${pathname}`;
    if (request.method === 'OPTIONS') return;
    if (route === 'POST /token') return this.#tokens(new URLSearchParams(body.toString()));
    const { account, until = 0 } =
      this.#accessTokens.get(request.headers.authorization?.replace('Bearer ', '') ?? '') ?? {};
    if (!account || until <= Date.now()) throw driveError(401, 'authError');

    if (route === 'GET /drive/v3/about' && query.get('fields') === 'user(permissionId)')
      return { user: { permissionId: account } };
    if (route === 'GET /drive/v3/files') return this.#list(account, query);
    if (route === 'POST /upload/drive/v3/files' && query.get('uploadType') === 'multipart') {
      allowOnly(query, 'uploadType', 'fields');
      return fieldsOf(this.#upload(account, request.headers['content-type'] ?? '', body), query.get('fields'));
    }
    const file = this.files.find((kept) => kept.account === account && pathname === `/drive/v3/files/${kept.id}`);
    if (!file) throw driveError(404, 'notFound');
    allowOnly(query, 'alt', 'fields');
    if (request.method === 'GET')
      return query.get('alt') === 'media' ? file.bytes : fieldsOf(file, query.get('fields'));
    if (request.method !== 'DELETE') throw driveError(405, 'methodNotAllowed');
    this.files.splice(this.files.indexOf(file), 1);
  }

  #tokens(form: URLSearchParams): object {
    if (Object.entries(CLIENT).some(([name, value]) => form.get(name) !== value))
      throw new Refused(401, { error: 'invalid_client' });
    const invalid = new Refused(400, { error: 'invalid_grant' });
    const access = (account: string) => ({
      access_token: this.newAccessToken(account),
      expires_in: this.tokenSeconds,
      scope: SCOPE,
      token_type: 'Bearer',
    });
    if (form.get('grant_type') === 'refresh_token') {
      const account = this.#refreshTokens.get(form.get('refresh_token') ?? '');
      if (!account) throw invalid;
      return access(account);
    }
    const code = form.get('code') ?? '';
    const granted = this.#codes.get(code);
    this.#codes.delete(code);
    if (form.get('grant_type') !== 'authorization_code' || !granted) throw invalid;
    const { asked, account } = granted;
    const challenge = createHash('sha256')
      .update(form.get('code_verifier') ?? '')
      .digest('base64url');
    if (challenge !== asked.get('code_challenge') || form.get('redirect_uri') !== asked.get('redirect_uri'))
      throw invalid;
    if (asked.get('access_type') !== 'offline' || asked.get('prompt') !== 'consent') return access(account);
    const refresh_token = `1//${random()}`;
    this.#refreshTokens.set(refresh_token, account);
    this.issued.push(refresh_token);
    return { ...access(account), refresh_token };
  }

  #list(account: string, query: URLSearchParams): object {
    allowOnly(query, 'spaces', 'q', 'fields', 'orderBy', 'pageSize', 'pageToken');
    if (query.get('spaces') !== 'appDataFolder') throw driveError(403, 'insufficientScopes');
    const [start, size] = [Number(query.get('pageToken') ?? 0), Number(query.get('pageSize') ?? 100)];
    if (!(start >= 0 && size >= 1 && size <= 1000) || ![null, 'createdTime'].includes(query.get('orderBy')))
      throw driveError(400, 'invalid');
    const filters = query.get('q')?.split(' and ').map(filterOf) ?? [];
    const found = this.files.filter((file) => file.account === account && filters.every((holds) => holds(file)));
    // Without an order nobody may count on the oldest coming first.
    if (!query.has('orderBy')) found.reverse();
    const end = start + Math.min(size, this.pageLimit);
    const fields = query.get('fields') ?? 'nextPageToken,incompleteSearch';
    return {
      files: found.slice(start, end).map((file) => fieldsOf(file, /files\((.*)\)/.exec(fields)?.[1])),
      ...(fields.includes('incompleteSearch') && { incompleteSearch: false }),
      ...(fields.includes('nextPageToken') && end < found.length && { nextPageToken: String(end) }),
    };
  }

  #upload(account: string, contentType: string, body: Buffer): DriveFile {
    const boundary = /^multipart\/related; boundary=(.+)$/.exec(contentType)?.[1];
    const parts = `\r\n${body.toString('latin1')}`.split(`\r\n--${boundary}`).slice(1, -1);
    const [metadata, bytes] = parts.map((part) => Buffer.from(part.slice(part.indexOf('\r\n\r\n') + 4), 'latin1'));
    if (parts.length !== 2 || !metadata || !bytes) throw driveError(400, 'badContent');
    const { name, parents, mimeType = 'application/octet-stream', appProperties } = JSON.parse(metadata.toString());
    if (String(parents) !== 'appDataFolder') throw driveError(403, 'insufficientPermissions');
    if (this.isFull) throw driveError(403, 'storageQuotaExceeded');
    return this.addFile(name, bytes, { account, mimeType, appProperties });
  }
}
