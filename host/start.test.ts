// @vitest-environment node
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { BookLibrary } from './books';
import { startHost } from './host';
import { startProblem } from './startProblem';
import * as secondStart from './window/secondStart';

async function newFolder(): Promise<string> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-start-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  return folder;
}

test('a second start finds the first one while that is still opening', async () => {
  const data = await newFolder();
  const server = createServer();
  let openBooks = (_books: BookLibrary) => {};
  const opening = new Promise<BookLibrary>((resolve) => {
    openBooks = resolve;
  });
  const starting = startHost({ data, downloads: data, port: 0, server, openBooks: () => opening });
  await once(server, 'listening');
  const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  expect((await fetch(`${origin}/__kv/app-feed`)).ok).toBe(true);
  expect((await secondStart.callRunningHost(origin, data))?.address).toContain(origin);
  openBooks({ answer: () => {}, close: async () => {} });
  await (await starting).close();
});

test('a data folder that refuses its first file ends the start with a sentence that names it', async () => {
  const data = await newFolder();
  const path = join(data, 'instance.json.1.tmp');
  const refusal = Object.assign(new Error('EROFS: read-only file system, open'), { code: 'EROFS', path });
  vi.spyOn(secondStart, 'announceInstance').mockRejectedValue(refusal);
  const server = createServer();
  onTestFinished(() => void server.close());
  const problem = await startHost({ data, downloads: data, port: 0, server }).then(() => '', startProblem);
  expect(problem).toContain(`Cannot write to ${data}. `);
});
