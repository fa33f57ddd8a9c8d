import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { startHost } from '../host/host';
import { builtPages } from '../host/server/appFiles';
import { findBrowser } from '../host/window/findBrowser';
import { type Speed, timesLonger } from './speed';

/** John 3 in a browser that has read nothing yet, against only fetching and parsing the two files. */
async function readCold(): Promise<number> {
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  await build({
    root: resolve('bench/passagePage'),
    configFile: false,
    logLevel: 'error',
    base: './',
    build: { outDir: join(folder, 'page'), target: 'es2022' },
    worker: { format: 'es' },
  });
  const pages = builtPages([join(folder, 'page'), resolve('public')]);
  const host = await startHost({ data: folder, downloads: folder, port: 0, pages });
  const browser = await chromium.launch({ executablePath: (await findBrowser()) ?? undefined, args: ['--no-sandbox'] });
  async function measure(name: keyof Window['passage']): Promise<number> {
    const context = await browser.newContext();
    const page = await context.newPage();
    await page.goto(host.newAddress());
    await page.waitForFunction(() => window.passage);
    const time = await page.evaluate((measured) => window.passage[measured](), name);
    await context.close();
    return time;
  }
  const ratio = await timesLonger(
    5,
    () => measure('readJohn3'),
    () => measure('parseFiles'),
  );
  await Promise.all([browser.close(), host.close()]);
  await rm(folder, { recursive: true, force: true });
  return ratio;
}

export async function speeds(): Promise<Speed[]> {
  return [
    { what: 'John 3 in two translations, cold, against parsing their files', ratio: await readCold(), atMost: 1.3 },
  ];
}
