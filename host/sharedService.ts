import { mkdir } from 'node:fs/promises';
import { type IncomingMessage, request as requestHttp, type ServerResponse } from 'node:http';
import { request as requestHttps } from 'node:https';
import { join } from 'node:path';
import { Refusal, sendRefusal } from '../cloud/calls';
import type { RequestHandler } from '../nodeKit/http';
import { readJsonFile, writeWholeFile } from '../nodeKit/wholeFile';
import { isPlainObject } from '../src/platform/values';

const CONNECTING_MS = 10_000;
const LOOPBACK = /^(localhost|127\.0\.0\.1|\[::1\])$/;

/** What the app sets. The window's token is for this host alone. */
const SENT_HEADERS = ['authorization', 'content-type', 'accept', 'accept-language', 'idempotency-key', 'if-match'];
const GIVEN_HEADERS = ['content-type', 'retry-after'];

const keptPath = (dataFolder: string) => join(dataFolder, 'service.json');

/** The service's address without the `/v1` of its paths. Passwords and tokens go there, so it must be safe to reach. */
function serviceAddress(text: string): string {
  const url = URL.canParse(text) ? new URL(text) : null;
  const isSafe = url?.protocol === 'https:' || (url?.protocol === 'http:' && LOOPBACK.test(url.hostname));
  if (!url || !isSafe || url.username || url.password || url.search || url.hash)
    throw new Error(
      `--service: 계정 서비스의 주소는 https://nas.example.org:27460처럼 https://로 시작합니다. 이 컴퓨터에 있는 것만 http://127.0.0.1로 시작하고, own은 프로그램 안의 것을 씁니다: ${text} / The address of an account service begins with https://, like https://nas.example.org:27460; only one on this computer with http://127.0.0.1, and own means the one in the program: ${text}`,
    );
  return url.origin + url.pathname.replace(/(\/v1)?\/*$/, '');
}

/** Names the service that several computers share; `own` goes back to the one in this host. Holds for all later starts. */
export async function keepService(dataFolder: string, named: string | undefined): Promise<void> {
  if (named === undefined) return;
  const address = named === 'own' ? null : serviceAddress(named);
  await mkdir(dataFolder, { recursive: true, mode: 0o700 });
  await writeWholeFile(keptPath(dataFolder), JSON.stringify({ address }, null, 2), 0o600);
}

async function keptService(dataFolder: string): Promise<string | null> {
  const kept = await readJsonFile(keptPath(dataFolder));
  return isPlainObject(kept) && typeof kept.address === 'string' ? serviceAddress(kept.address) : null;
}

function unreachable(host: string, error: unknown): Refusal {
  const code = error instanceof Error && 'code' in error ? String(error.code) : '';
  if (/^(CERT_|ERR_TLS_CERT|DEPTH_ZERO|SELF_SIGNED|UNABLE_TO_GET|UNABLE_TO_VERIFY)/.test(code))
    return new Refusal(
      503,
      'NETWORK_UNAVAILABLE',
      `이 컴퓨터가 계정 서비스 ${host}의 인증서를 신뢰하지 않습니다. (${code})`,
      `This computer does not trust the certificate of the account service ${host}. (${code})`,
    );
  return new Refusal(
    503,
    'NETWORK_UNAVAILABLE',
    `계정 서비스 ${host}에 연결할 수 없습니다. 서비스를 실행하는 컴퓨터와 네트워크를 확인해 주세요.`,
    `Could not reach the account service ${host}. Check the computer that runs it, and the network.`,
  );
}

const foreignAnswer = (host: string) =>
  new Refusal(
    502,
    'UNEXPECTED_ANSWER',
    `${host}에서 계정 서비스가 아닌 답이 왔습니다. 서비스 주소를 확인해 주세요.`,
    `The answer of ${host} is not that of an account service. Check its address.`,
  );

/** Only what the service itself says: no page of a router, and no address elsewhere. */
function isServiceAnswer({ statusCode = 0, headers }: IncomingMessage): boolean {
  if (statusCode === 204) return true;
  return (
    (statusCode < 300 || statusCode >= 400) &&
    /^(application\/json|text\/event-stream)\b/.test(headers['content-type'] ?? '')
  );
}

const picked = (headers: IncomingMessage['headers'], names: readonly string[]) =>
  Object.fromEntries(names.flatMap((name) => (headers[name] === undefined ? [] : [[name, headers[name]]])));

function passOn(address: string, request: IncomingMessage, response: ServerResponse): void {
  const url = new URL(address + request.url);
  const send = url.protocol === 'https:' ? requestHttps : requestHttp;
  // A kept connection may close just as a request goes out, whose body can't be sent again.
  const asked = send(url, { method: request.method, headers: picked(request.headers, SENT_HEADERS), agent: false });
  const fail = (refusal: Refusal) => {
    clearTimeout(connecting);
    asked.destroy();
    if (response.headersSent) response.destroy();
    else if (!response.destroyed) sendRefusal({ request, response }, refusal);
  };
  const connecting = setTimeout(() => fail(unreachable(url.host, null)), CONNECTING_MS);
  asked.on('socket', (socket) =>
    socket.once(url.protocol === 'https:' ? 'secureConnect' : 'connect', () => clearTimeout(connecting)),
  );
  asked.on('error', (error) => fail(unreachable(url.host, error)));
  asked.on('response', (answer) => {
    if (!isServiceAnswer(answer)) return fail(foreignAnswer(url.host));
    const headers = { 'Cache-Control': 'no-store', ...picked(answer.headers, GIVEN_HEADERS) };
    response.writeHead(answer.statusCode ?? 502, headers);
    answer.on('error', () => response.destroy());
    answer.pipe(response);
  });
  response.on('close', () => asked.destroy());
  request.pipe(asked);
}

/** Answers for the account service: the shared one where the user named one, else this host's own. */
export const sharedOrOwn =
  (dataFolder: string, own: RequestHandler): RequestHandler =>
  async (request, response) => {
    const address = await keptService(dataFolder);
    return address ? passOn(address, request, response) : own(request, response);
  };
