// @vitest-environment node
import type { RequestListener } from 'node:http';
import { createServer } from 'node:net';
import { buffer } from 'node:stream/consumers';
import { describe, expect, onTestFinished, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { listenOnLoopback, startHttpsServer } from '../../tests/httpsServer';
import { HeldBytes } from './heldBytes';
import { webDavCommands } from './webdav';

const held = new HeldBytes();
const { webdav_request, webdav_sync_request } = webDavCommands(held, {
  connectingMs: 25_000,
  connectedMs: 25_000,
});
const asked = (url: string, more: object = {}) => ({ url, method: 'GET', authorization: 'Basic dTpw', ...more });
const ask = async (url: string, more?: object) => webdav_request(asked(url, more));

async function serve(answer: RequestListener, trusted = true): Promise<string> {
  const server = await startHttpsServer(answer, { trusted });
  onTestFinished(server.close);
  return server.origin;
}

describe.skipIf(lacks('openssl'))('requests to a NAS', () => {
  test('uploads never replace, listings go one level deep, and a redirect is the answer', async () => {
    const seen: unknown[] = [];
    const url = await serve(async (request, response) => {
      const { depth, 'if-none-match': unless } = request.headers;
      seen.push([request.method, depth, unless, (await buffer(request)).length]);
      response.writeHead(301, { Location: '/elsewhere' }).end('moved');
    });
    expect(await ask(url, { method: 'PUT', bodyBase64: Buffer.alloc(700_000).toString('base64') })).toEqual([
      301,
      btoa('moved'),
    ]);
    await ask(url, { method: 'PROPFIND' });
    expect(await webdav_sync_request(asked(url, { method: 'PROPFIND', depth: '0' }))).toEqual({
      status: 301,
      body_base64: btoa('moved'),
    });
    await webdav_sync_request(asked(url, { method: 'PUT', bodyId: held.keep(Buffer.alloc(900)) }));
    await webdav_sync_request(asked(url, { method: 'DELETE' }));
    expect(seen).toEqual([
      ['PUT', undefined, '*', 700_000],
      ['PROPFIND', '1', undefined, 94],
      ['PROPFIND', '0', undefined, 0],
      ['PUT', undefined, '*', 900],
      ['DELETE', undefined, undefined, 0],
    ]);
  });

  test('an unknown certificate passes only when the user said so, and never for the sync', async () => {
    const url = await serve((_, response) => response.end(), false);
    const skip = { skipCertificateVerification: true };
    expect(await ask(url, skip)).toEqual([200, '']);
    await expect(ask(url)).rejects.toThrow('WebDAV certificate rejected');
    await expect(webdav_sync_request(asked(url, skip))).rejects.toThrow('WebDAV certificate rejected');
  });

  test('a closed port, a cut answer and an endless one each fail as what they are', async () => {
    const closed = await startHttpsServer(() => {});
    closed.close();
    await expect(ask(closed.origin)).rejects.toThrow('WebDAV HTTPS connection failed');
    const cut = await serve((_, response) =>
      response.writeHead(200, { 'Content-Length': 9 }).write('half', () => response.socket?.end()),
    );
    await expect(ask(cut)).rejects.toThrow('WebDAV response failed');
    const large = await serve((_, response) => response.end(Buffer.alloc(10 * 1024 * 1024)));
    await expect(webdav_sync_request(asked(large))).rejects.toThrow('too large');
  });

  test('silence ends a request, before the handshake and after it', async () => {
    const mute = createServer((socket) => socket.on('error', () => {}).resume());
    onTestFinished(() => void mute.close());
    const beforeHandshake = asked(`https://127.0.0.1:${await listenOnLoopback(mute)}`);
    await expect(
      webDavCommands(new HeldBytes(), { connectingMs: 50, connectedMs: 60_000 }).webdav_request(beforeHandshake),
    ).rejects.toThrow('WebDAV timeout');
    const afterIt = asked(await serve(() => {}));
    await expect(
      webDavCommands(new HeldBytes(), { connectingMs: 60_000, connectedMs: 50 }).webdav_request(afterIt),
    ).rejects.toThrow('WebDAV timeout');
  });
});

test.each([
  'http://127.0.0.1/',
  'https://u:p@127.0.0.1/',
  'https://169.254.169.254/',
  'https://2852039166/',
  'https://0xa9fea9fe/',
  'https://[::ffff:169.254.169.254]/',
  'https://[fe80::1]/',
  'https://0.0.0.0/',
])('nothing is sent to %s', (url) => expect(ask(url)).rejects.toThrow(/^url: /));
