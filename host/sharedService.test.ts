// @vitest-environment node
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { createServer, get, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { AiServerChoice } from '../cloud/ai/aiServer';
import { cloudService } from '../cloud/service';
import { Secrets } from '../nodeKit/secrets';
import { noKeyStore } from '../nodeKit/testing';
import { type RunningHost, startHost } from './host';
import { keepService, sharedOrOwn } from './sharedService';

vi.mock('../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));

const PASSWORD = '태초에 말씀이 계시니라';
let folder: string;
let host: RunningHost;

const serviceIn = (data: string, shared?: { openRegistration: boolean }) =>
  cloudService({ data, ai: new AiServerChoice(data, new Secrets(data, noKeyStore)), shared });

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'halvenmoor-shared-'));
  const data = join(folder, 'host');
  host = await startHost({ data, downloads: folder, port: 0, cloud: sharedOrOwn(data, serviceIn(data)) });
});
afterEach(async () => {
  await host.close();
  await rm(folder, { recursive: true });
});

/** A server that the host passes the app's requests on to. */
async function share(answer: RequestListener): Promise<void> {
  const server = createServer(answer);
  await once(server.listen(0, '127.0.0.1'), 'listening');
  onTestFinished(() => {
    server.close();
    server.closeAllConnections();
  });
  await keepService(join(folder, 'host'), `http://127.0.0.1:${(server.address() as AddressInfo).port}/v1/`);
}

async function call(route: string, body?: object, headers: Record<string, string> = {}, signal?: AbortSignal) {
  const [method, path] = route.split(' ');
  const response = await fetch(`${host.origin}/v1/${path}`, {
    method,
    headers: { origin: host.origin, 'x-kv-token': host.newToken(), 'content-type': 'application/json', ...headers },
    body: body && JSON.stringify(body),
    redirect: 'manual',
    signal,
  });
  const answer = await response.json().catch(() => null);
  return { status: response.status, ...answer };
}

const register = (email: string) =>
  call('POST auth/register', {
    email,
    password: PASSWORD,
    display_name: '김은혜',
    product_id: 'varrowin',
    locale: 'ko',
    referral_code: null,
  });

test('the host passes accounts on to the shared service, and goes back to its own', async () => {
  expect(await call('GET service')).toMatchObject({ shared: false });
  await share(serviceIn(join(folder, 'nas'), { openRegistration: false }));
  expect(await call('GET service')).toMatchObject({ shared: true });
  expect(await register('a@example.org')).toMatchObject({ status: 200 });
  expect(await register('b@example.org')).toMatchObject({ status: 403, code: 'REGISTRATION_CLOSED' });
  const signIn = { email: 'a@example.org', password: PASSWORD, product_id: 'varrowin' };
  const { access_token } = await call('POST auth/login', signIn);
  expect(await call('GET account/profile', undefined, { authorization: `Bearer ${access_token}` })).toMatchObject({
    email: 'a@example.org',
  });
  // Who hasn't signed in can't fill the memory.
  expect(await call('POST auth/login', { ...signIn, password: 'x'.repeat(70_000) })).toMatchObject({ status: 413 });

  await keepService(join(folder, 'host'), 'own');
  expect(await call('POST auth/login', signIn)).toMatchObject({ status: 401 });
});

test('a shared service answers programs of this computer and its proxy, and no web page', async () => {
  const shared = { openRegistration: false, proxyName: 'nas.example.org' };
  const server = createServer(serviceIn(join(folder, 'nas'), shared));
  await once(server.listen(0, '127.0.0.1'), 'listening');
  onTestFinished(() => void server.close());
  const { port } = server.address() as AddressInfo;
  const status = (headers: Record<string, string>, path = '/v1/service') =>
    new Promise((done, fail) => {
      get({ host: '127.0.0.1', port, path, headers, agent: false }, (answer) => done(answer.resume().statusCode)).on(
        'error',
        fail,
      );
    });
  // No browser can open it, and it must not end the service.
  expect(await status({}, '//')).toBe(404);
  expect(await status({})).toBe(200);
  expect(await status({ host: 'nas.example.org' })).toBe(200);
  expect(await status({ origin: 'https://evil.example' })).toBe(403);
  expect(await status({ 'sec-fetch-site': 'cross-site' })).toBe(403);
  expect(await status({ host: `evil.example:${port}` })).toBe(421);
  // As a page of a name that was pointed at this computer sends it.
  expect(await status({ host: `evil.example:${port}`, origin: `http://evil.example:${port}` })).toBe(403);
});

test('only what the app says leaves, and only what a service says comes back', async () => {
  const heard: string[] = [];
  await share((request, response) => {
    heard.push(JSON.stringify(request.headers));
    if (request.url === '/v1/moved') response.writeHead(307, { location: 'https://example.org/' }).end();
    else if (request.url === '/v1/page') response.writeHead(200, { 'content-type': 'text/html' }).end('<p>');
    else
      response
        .writeHead(429, { 'content-type': 'application/json', 'retry-after': '7', 'set-cookie': 'a=b' })
        .end('{}');
  });
  expect(await call('GET busy', undefined, { 'if-match': '"3"', cookie: 'a=b' })).toEqual({ status: 429 });
  expect(heard.join()).toContain('if-match');
  expect(heard.join()).not.toMatch(/x-kv-token|cookie|origin/);
  expect(await call('GET moved')).toMatchObject({ status: 502, code: 'UNEXPECTED_ANSWER' });
  expect(await call('GET page')).toMatchObject({ status: 502, code: 'UNEXPECTED_ANSWER' });
});

test('an answer is streamed, and ends when the page leaves', async () => {
  let ended = () => {};
  const isOver = new Promise<void>((resolve) => {
    ended = resolve;
  });
  await share((_request, response) => {
    response.writeHead(200, { 'content-type': 'text/event-stream' }).write('data: 태초에\n\n');
    response.on('close', ended);
  });
  const page = new AbortController();
  const response = await fetch(`${host.origin}/v1/ai`, {
    headers: { 'x-kv-token': host.newToken() },
    signal: page.signal,
  });
  const first = await response.body?.getReader().read();
  expect(Buffer.from(first?.value ?? []).toString()).toContain('태초에');
  page.abort();
  await isOver;
});

test('a service out of reach is no sign-out, and an unsafe address is refused', async () => {
  const data = join(folder, 'host');
  await keepService(data, 'http://127.0.0.1:1');
  expect(await call('GET service')).toMatchObject({ status: 503, code: 'NETWORK_UNAVAILABLE' });
  for (const address of ['http://nas.local:27460', 'nas.local', 'https://a:b@nas.local', 'ftp://127.0.0.1'])
    await expect(keepService(data, address)).rejects.toThrow('--service');
});
