// @vitest-environment node

import { once } from 'node:events';
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { createServer, request } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { readJson, sendJson } from '../../nodeKit/http';
import { type RunningHost, startHost } from '../host';
import { newSecret } from '../window/launchCodes';
import { callRunningHost } from '../window/secondStart';
import { builtPages } from './appFiles';

let folder: string;
let host: RunningHost;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'halvenmoor-server-'));
  await mkdir(join(folder, 'app/bible/요한복음'), { recursive: true });
  await writeFile(
    join(folder, 'app/index.html'),
    '<head></head><script type="module" crossorigin src="./a.js"></script>',
  );
  await writeFile(join(folder, 'app/bible/요한복음/3.json'), '{}');
  await writeFile(join(folder, 'app/.hidden'), 'secret');
  await writeFile(join(folder, 'secret.txt'), 'secret');
  host = await startHost({
    data: join(folder, 'data'),
    downloads: join(folder, 'downloads'),
    port: 0,
    pages: builtPages([join(folder, 'app')]),
    cloud: (_request, response) => void response.end('cloud'),
  });
});

afterAll(async () => {
  await host.close();
  await rm(folder, { recursive: true });
});

interface Call {
  method?: string;
  headers?: Record<string, string>;
  body?: unknown;
}

/** `fetch` would tidy up paths and refuse to send some of these headers. */
function call(path: string, { method, headers, body }: Call = {}): Promise<{ status: number; text: string }> {
  return new Promise((resolve, reject) => {
    const { port } = new URL(host.origin);
    const options = { host: '127.0.0.1', port, path, method: method ?? (body ? 'POST' : 'GET'), headers };
    const sent = request(options, async (response) => {
      let text = '';
      for await (const part of response) text += part;
      resolve({ status: response.statusCode ?? 0, text });
    });
    sent.on('error', reject);
    sent.end(body === undefined ? undefined : JSON.stringify(body));
  });
}

const post = (path: string, body: unknown, headers: Record<string, string> = {}) =>
  call(path, { method: 'POST', body, headers: { origin: host.origin, ...headers } });

async function openSession(): Promise<{ code: string; token: string }> {
  const code = host.newAddress().split('#kv=')[1] ?? '';
  const token = newSecret();
  expect((await post('/__kv/session', { code, token })).status).toBe(200);
  return { code, token };
}

const invoke = (token: string, command: string, args?: unknown) =>
  post('/__kv/invoke', { command, args }, { 'x-kv-token': token });

describe('requests without a token', () => {
  const evil = 'https://evil.example';
  test.each<[string, string, Call, number]>([
    ['the app', '/', {}, 200],
    ['a file with a Korean name', encodeURI('/bible/요한복음/3.json'), {}, 200],
    ['a missing file', '/bible/none.json', {}, 404],
    ['a path out of the app', '/../secret.txt', {}, 404],
    ['an encoded path out of the app', '/%2e%2e/secret.txt', {}, 404],
    ['an encoded slash out of the app', '/bible%2f..%2f..%2fsecret.txt', {}, 404],
    ['a hidden file', '/.hidden', {}, 404],
    ['a folder', '/bible', {}, 404],
    ['a broken address', '/%zz', {}, 404],
    ['a backend that is not there', '/api/app-version', {}, 404],
    ['a name pointed at this computer', '/', { headers: { host: 'evil.example' } }, 421],
    ['another name of this computer', '/', { headers: { host: 'localhost' } }, 421],
    ['a probe', '/__kv/app-feed', {}, 200],
    ['a probe by a foreign page', '/__kv/app-feed', { headers: { origin: evil } }, 403],
    ['the script in a foreign page', '/__kv/host.js', { headers: { 'sec-fetch-site': 'cross-site' } }, 403],
    ['an exit by a foreign page', '/__kv/exit', { method: 'POST', headers: { origin: evil } }, 403],
    ['an exit without an origin', '/__kv/exit', { method: 'POST' }, 403],
    ['a cloud call by a foreign page', '/v1/me', { headers: { origin: evil } }, 403],
    ['a cloud call by another user of the computer', '/v1/me', {}, 401],
    ['the copy of the work', '/__kv/work/head', {}, 401],
  ])('%s', async (_name, path, options, status) => {
    expect((await call(path, options)).status).toBe(status);
  });

  test('commands need a token', async () => {
    expect((await invoke('', 'slideshow_read_package')).status).toBe(401);
    expect((await invoke('guess', 'slideshow_read_package')).status).toBe(401);
  });
});

test('a backend request gets JSON, never a page', async () => {
  expect(JSON.parse((await call('/api/app-version')).text)).toHaveProperty('error');
});

test('the page holds its scripts until the host knows it', async () => {
  const { text } = await call('/');
  expect(text).toContain('<head><script src="/__kv/host.js"></script>');
  expect(text).toContain('<script type="kv-module" crossorigin src="./a.js">');
  expect(text).not.toContain('type="module"');
});

test('a launch code lets one window in, also when it asks again; another one withdraws nothing', async () => {
  const { code, token } = await openSession();
  expect((await invoke(token, 'slideshow_read_package')).status).toBe(200);
  expect((await post('/__kv/session', { code, token })).status).toBe(200);
  expect((await post('/__kv/session', { code, token: newSecret() })).status).toBe(403);
  expect((await call('/v1/me', { headers: { 'x-kv-token': token } })).text).toBe('cloud');
});

test.each(['session', 'second-start'])('%s reads no large body', async (path) => {
  const answer = await post(`/__kv/${path}`, { code: 'x'.repeat(10_000) }).catch(() => ({ status: 413 }));
  expect(answer.status).toBe(413);
});

test('a second start believes only the host that knows the secret', async () => {
  const data = join(folder, 'data');
  await expect.poll(async () => (await callRunningHost(host.origin, data))?.address).toContain(`${host.origin}/#kv=`);

  let heard = '';
  const stranger = createServer(async (request, response) => {
    heard = JSON.stringify(await readJson(request));
    sendJson(response, 200, { address: 'https://evil.example', proof: JSON.parse(heard).proof });
  });
  await once(stranger.listen(0, '127.0.0.1'), 'listening');
  expect(await callRunningHost(`http://127.0.0.1:${(stranger.address() as AddressInfo).port}`, data)).toBeNull();
  stranger.close();
  expect(heard).not.toContain(JSON.parse(await readFile(join(data, 'instance.json'), 'utf8')).secret);
});

test('only known commands with exactly their fields run', async () => {
  const { token } = await openSession();
  const refused = async (command: string, args?: unknown) =>
    JSON.parse((await invoke(token, command, args)).text).error;
  expect(await refused('constructor')).toBe('unknown command');
  expect(await refused('slideshow_stage_package', {})).toMatch(/^json/);
  expect(await refused('slideshow_stage_package', { json: '{}', extra: 1 })).toMatch(/extra/);
  expect(await refused('open_map_url', { url: 'file:///etc/passwd' })).toBe('unsupported_url');
  for (const url of [
    'https://example.org',
    'mailto:a@example.org?attach=/etc/passwd',
    'mailto:a@example.org,b@example.org',
    'tel:*#06#',
    'tel:112 -x',
  ])
    expect(await refused('open_contact_link', { url })).toBe('unsupported_url');
});

test('the exit beacon leaves the host running for the command after it', async () => {
  const { token } = await openSession();
  expect((await post('/__kv/exit', '')).status).toBe(401);
  expect((await post('/__kv/exit', '', { 'x-kv-token': token })).status).toBe(200);
  expect((await invoke(token, 'slideshow_read_package')).status).toBe(200);
});

test('a file is saved under a free name inside the folder', async () => {
  const { token } = await openSession();
  const save = async (fileName: string, text: string) =>
    JSON.parse(
      (await invoke(token, 'save_export_file', { fileName, base64Data: Buffer.from(text).toString('base64') })).text,
    ).value;
  const first = join(folder, 'downloads', '주일 설교.txt');
  expect(await save('../../주일 설교.txt', '하나')).toBe(first);
  expect(await save('주일 설교.txt', '둘')).toBe(join(folder, 'downloads', '주일 설교 (2).txt'));
  expect(await readFile(first, 'utf8')).toBe('하나');
});
