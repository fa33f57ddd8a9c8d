// @vitest-environment node
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { downloadAll } from './download';

let server: Server;
let address: string;
beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // "/gone" sends the right text with status 404 and "/changed" the wrong text with status 200, so
  // each is refused for one reason only.
  server = createServer((request, response) => {
    if (request.url === '/gone') response.statusCode = 404;
    response.end(request.url === '/changed' ? 'other text' : 'In the beginning');
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterEach(() => {
  vi.restoreAllMocks();
  server.close();
});

const download = (paths: string[]) => {
  const saved: string[] = [];
  const files = paths.map((path) => ({
    url: address + path,
    accepts: (bytes: Buffer) => bytes.toString() === 'In the beginning',
    save: () => saved.push(path),
  }));
  // With a single try a failure is final at once, and no test waits for a second attempt.
  return downloadAll(files, 1).then((failures) => ({ saved, failures }));
};

it('keeps only what is the expected file, and goes on after one that is not', async () => {
  const { saved, failures } = await download(['/changed', '/gone', '/a', '/b', '/c', '/d', '/e']);
  // A wrong answer leaves the waiting list alone, so the five good files still come through.
  expect(saved).toEqual(['/a', '/b', '/c', '/d', '/e']);
  expect(failures).toEqual([expect.stringContaining('/changed'), expect.stringContaining('status 404')]);
});

it('does not try again while nothing has come through', async () => {
  await new Promise((done) => server.close(done));
  const fetched = vi.spyOn(globalThis, 'fetch');
  expect(await downloadAll([{ url: address, accepts: () => true, save() {} }])).toHaveLength(1);
  // Three tries are the default, but a repeat needs an earlier success, and here there is none.
  expect(fetched).toHaveBeenCalledTimes(1);
});

it('stops early when there is no connection', async () => {
  await new Promise((done) => server.close(done));
  const { saved, failures } = await download(Array.from({ length: 50 }, (_, index) => `/${index}`));
  expect(saved).toEqual([]);
  // Four downloads run at once, and each may have taken a file before the first failure empties
  // the list. The rest of the 50 are never tried.
  expect(failures.length).toBeLessThanOrEqual(4);
  expect(failures[0]).toContain('no connection');
});
