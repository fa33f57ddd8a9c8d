// @vitest-environment node
import { BlockList } from 'node:net';
import { expect, onTestFinished, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { startHttpsServer } from '../../tests/httpsServer';
import { addressGuard } from './addresses';
import { fetchWebPicture } from './webPicture';

const anywhere = addressGuard(new BlockList(), () => new Error());

test.skipIf(lacks('openssl'))('a picture comes also over a redirect, and nothing else comes', async () => {
  const asked: object[] = [];
  const answers: Record<string, [status: number, headers: Record<string, string>, body?: Buffer]> = {
    '/moved': [302, { Location: '/picture' }],
    '/picture': [200, { 'Content-Type': 'image/png; charset=x' }, Buffer.from('picture')],
    '/page': [200, { 'Content-Type': 'text/html' }, Buffer.from('secret')],
    '/gone': [404, { 'Content-Type': 'image/png' }],
    '/endless': [200, { 'Content-Type': 'image/png' }, Buffer.alloc(21 * 1024 * 1024)],
    '/round': [302, { Location: '/round' }],
  };
  const server = await startHttpsServer(({ url = '', headers }, response) => {
    asked.push(headers);
    const [status, given, body] = answers[url] ?? [500, {}];
    response.writeHead(status, given).end(body);
  });
  onTestFinished(server.close);
  const fetched = (path: string) => fetchWebPicture(server.origin + path, anywhere);
  expect(await fetched('/moved')).toBe(`data:image/png;base64,${btoa('picture')}`);
  expect(asked).toEqual(asked.map(() => expect.not.objectContaining({ cookie: expect.anything() })));
  for (const path of ['/page', '/gone', '/endless', '/round']) await expect(fetched(path)).rejects.toThrow();
  const before = asked.length;
  await expect(fetchWebPicture(`${server.origin}/picture`)).rejects.toThrow('not an address of the web');
  await expect(fetchWebPicture(`https://localhost:${server.port}/picture`)).rejects.toThrow(
    'not an address of the web',
  );
  expect(asked).toHaveLength(before);
});

test.each([
  'file:///etc/passwd',
  'http://10.0.0.1/',
  'http://192.168.0.1/',
  'http://172.20.0.1/',
  'http://2130706433/',
  'http://[::1]/',
  'http://[::ffff:10.0.0.1]/',
  'http://[fd00::1]/',
  'http://[2002:7f00:1::]/',
  'http://[64:ff9b::a00:1]/',
])('nothing is asked of %s', (address) =>
  expect(fetchWebPicture(address)).rejects.toThrow('not an address of the web'),
);
