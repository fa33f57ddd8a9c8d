// @vitest-environment node
// Every address of host and service, with who may call it. A new one has to be added here.
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type OutgoingHttpHeaders, request } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { cloudService, openRoutes } from '../cloud/service';
import { PASSWORD, TestCloud } from '../cloud/testing';
import { hostRoutes } from './server/server';
import { workCopyRoutes } from './workCopy/workCopyRoutes';

vi.mock('../cloud/accounts/hashCost', () => ({ HASH_COST: 1024 }));

/** A page of ours may call these before the host knows it. They give nothing of the user's, or ask for a secret. */
const FOR_OUR_PAGES = [
  'GET /__kv/host.js',
  'POST /__kv/session',
  'GET /__kv/app-feed',
  'GET /__kv/os-ui-languages',
  'POST /__kv/second-start',
];
/** Only a window that the host has let in. */
const FOR_THE_WINDOW = [
  'GET /__kv/work/head',
  'POST /__kv/work/entries',
  'POST /__kv/work/lacking',
  'POST /__kv/work/damaged',
  'POST /__kv/work/piece',
  'POST /__kv/work/read-piece',
  'POST /__kv/work/commit',
  'POST /__kv/work/set-aside',
  'GET /__kv/work/to-join',
  'POST /__kv/work/begin-to-join',
  'POST /__kv/work/joined',
  'GET /__kv/user-data',
  'POST /__kv/exit',
  'POST /__kv/invoke',
  'POST /__kv/bytes',
  'POST /__kv/save-blob',
  'POST /__kv/open-external-url',
];
/** The app, before anybody has signed in. */
const FOR_THE_APP = [
  'POST auth/register',
  'POST auth/verify-email',
  'POST auth/prelogin',
  'POST auth/login',
  'POST auth/refresh',
  'GET announcements',
  'GET program-releases/latest',
  'GET program-releases/updater',
  'GET place/search',
  'GET address/search',
  'GET weather/now',
  'GET service',
];
/** A signed-in account, which neither sees nor changes anything of another one. */
const FOR_ACCOUNTS = [
  'POST auth/zk-upgrade',
  'POST auth/logout',
  'GET vault',
  'PUT vault',
  'POST auth/password/change',
  'GET account/profile',
  'DELETE account/profile',
  'GET account/devices',
  'DELETE account/devices/*',
  'GET support/tickets',
  'POST support/tickets',
  'GET support/tickets/*',
  'POST support/tickets/*/replies',
  'GET usage/history',
  'POST ai/chat',
  'POST ai/sermon',
  'POST ai/research',
  'POST ai/slides',
  'POST ai/image',
  'POST ai/slide-image',
  'POST ai/tts',
  'POST backup/google/desktop-exchange',
  'POST backup/google/desktop-refresh',
  'GET sync/lease',
  'POST sync/lease/acquire',
  'POST sync/lease/heartbeat',
  'POST sync/lease/release',
  'POST sync/lease/publish',
];

let cloud: TestCloud;
let service: string;
beforeAll(async () => {
  cloud = await TestCloud.start();
  const server = createServer(
    cloudService({ data: join(cloud.data, 'shared'), ai: cloud.ai, shared: { openRegistration: true } }),
  );
  await once(server.listen(0, '127.0.0.1'), 'listening');
  server.unref();
  service = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => cloud.close());

function call(origin: string, route: string, headers: OutgoingHttpHeaders, id = 'x') {
  const [method = '', path = ''] = route.split(' ');
  const { port } = new URL(origin);
  const options = { host: '127.0.0.1', port, method, path: path.replace('*', id), headers, agent: false };
  return new Promise<{ status?: number; text: string }>((done, fail) => {
    const sent = request(options, async (answer) => {
      let text = '';
      for await (const part of answer) text += part;
      done({ status: answer.statusCode, text });
    });
    sent.on('error', fail);
    sent.end(/^P/.test(method) ? '{}' : undefined);
  });
}

const inCloud = (route: string) => route.replace(' ', ' /v1/');
const EVIL = 'https://evil.example';

test('the table has every address', async () => {
  const workCopy = workCopyRoutes(join(cloud.data, 'tables'));
  const host = hostRoutes({ workCopy } as unknown as Parameters<typeof hostRoutes>[0]);
  expect(Object.keys(host.open).sort()).toEqual(FOR_OUR_PAGES.toSorted());
  expect(Object.keys(host.withToken).sort()).toEqual(FOR_THE_WINDOW.toSorted());
  const { routes } = await openRoutes({ data: join(cloud.data, 'tables'), ai: cloud.ai });
  expect(Object.keys(routes).sort()).toEqual([...FOR_THE_APP, ...FOR_ACCOUNTS].sort());
});

const IN_HOST = [...FOR_THE_WINDOW, ...[...FOR_THE_APP, ...FOR_ACCOUNTS].map(inCloud)];

test.each([...FOR_OUR_PAGES, ...IN_HOST])("a stranger's page may not call %s of the host", async (route) => {
  const token = { 'x-kv-token': cloud.newToken() };
  for (const from of [{ origin: EVIL }, { origin: cloud.origin, 'sec-fetch-site': 'cross-site' }])
    expect((await call(cloud.origin, route, { ...token, ...from })).status).toBe(403);
  // A foreign name that is pointed at this computer.
  const host = `evil.example:${new URL(cloud.origin).port}`;
  expect((await call(cloud.origin, route, { ...token, host, origin: `http://${host}` })).status).toBe(421);
});

test.each(IN_HOST)('another user of this computer may not call %s of the host', async (route) => {
  for (const guess of [{}, { 'x-kv-token': 'guess' }])
    expect((await call(cloud.origin, route, { origin: cloud.origin, ...guess })).status).toBe(401);
});

test.each([...FOR_THE_APP, ...FOR_ACCOUNTS])('no page may call %s of a shared service', async (route) => {
  for (const origin of [EVIL, service]) expect((await call(service, inCloud(route), { origin })).status).toBe(403);
  const host = `evil.example:${new URL(service).port}`;
  expect((await call(service, inCloud(route), { host })).status).toBe(421);
});

test('an account gets to nothing of another one, and nobody to an account without signing in', async () => {
  const own = { device_id: randomUUID(), platform: 'web', product_id: 'varrowin' };
  await cloud.register('owner@example.org');
  const owner = (await cloud.signIn('owner@example.org', { password: PASSWORD, device: own })).answer.access_token;
  await cloud.call('PUT vault', { token: owner, body: { expected_version: 0, blob: 'sealed keys' } });
  const ticket = { product_id: 'varrowin', subject: 'mine alone', message: 'mine alone' };
  const { answer: sent } = await cloud.call('POST support/tickets', { token: owner, body: ticket });
  const theirs = async () => {
    const read = FOR_ACCOUNTS.filter((route) => /^GET (?!sync)[^*]*$/.test(route));
    return Promise.all(read.map(async (route) => (await cloud.call(route, { token: owner })).answer));
  };
  const before = await theirs();
  expect(JSON.stringify(before)).toMatch(/owner@example.org.*mine alone/s);

  const window = { origin: cloud.origin, 'x-kv-token': cloud.newToken() };
  const { access_token: other } = await cloud.newAccount();
  // What ends the other session or account comes last.
  const ends = (route: string) => Number(/logout|DELETE account\/profile/.test(route));
  for (const route of FOR_ACCOUNTS.toSorted((a, b) => ends(a) - ends(b))) {
    expect((await call(cloud.origin, inCloud(route), window)).status).toBe(401);
    for (const id of [own.device_id, String(sent.id)]) {
      const { text } = await call(cloud.origin, inCloud(route), { ...window, authorization: `Bearer ${other}` }, id);
      expect(text).not.toMatch(/owner@|mine alone|sealed keys/);
    }
  }
  expect(await theirs()).toEqual(before);
});
