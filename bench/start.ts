import { mkdtemp, rm } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { startHost } from '../host/host';
import { builtPages } from '../host/server/appFiles';
import { startBrowser } from '../host/window/browser';
import { findBrowser } from '../host/window/findBrowser';
import { buildApp } from '../scripts/setup.mjs';
import { type Speed, timesLonger } from './speed';

const ROUNDS = 7;
const ARGS = ['--headless=new', ...(process.getuid?.() === 0 ? ['--no-sandbox'] : [])];
const root = resolve(import.meta.dirname, '..');

/** Milliseconds until the app's window asks for its page. */
async function startApp(data: string): Promise<number> {
  const pages = builtPages([join(root, 'public'), join(root, 'dist')]);
  const begin = performance.now();
  let asked = (_time: number) => {};
  const time = new Promise<number>((done) => {
    asked = done;
  });
  const host = await startHost({
    data,
    downloads: data,
    port: 0,
    pages: {
      ...pages,
      indexHtml(path) {
        asked(performance.now() - begin);
        return pages.indexHtml(path);
      },
    },
  });
  const complaint = await host.openWindow({ browser: null, args: ARGS });
  if (complaint) throw new Error(complaint);
  const taken = await time;
  await host.close();
  return taken;
}

/** The same for a browser that opens a page of one word. */
async function startBrowserAlone(program: string, profile: string): Promise<number> {
  const server = createServer();
  const asked = new Promise<number>((done) => {
    server.on('request', (_request, response) => {
      done(performance.now());
      response.setHeader('Content-Type', 'text/html').end('Halvenmoor');
    });
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const { port } = server.address() as AddressInfo;
  const begin = performance.now();
  const browser = await startBrowser({ program, profile, address: `http://127.0.0.1:${port}/`, args: ARGS });
  const taken = (await asked) - begin;
  browser.pipe.send('Browser.close', {}).catch(() => {});
  await browser.ended;
  server.close();
  server.closeAllConnections();
  return taken;
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const program = await findBrowser();
  if (!program) throw new Error('There is no browser');
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const [data, profile] = [join(folder, 'app'), join(folder, 'alone')];
  // The first start also makes the profile.
  await startApp(data);
  await startBrowserAlone(program, profile);
  const ratio = await timesLonger(
    ROUNDS,
    () => startApp(data),
    () => startBrowserAlone(program, profile),
  );
  await rm(folder, { recursive: true, force: true, maxRetries: 5 });
  return [{ what: 'start of the app until its page, against the browser alone', ratio, atMost: 1.5 }];
}
