import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import react from '@vitejs/plugin-react';
import { type Browser, chromium } from 'playwright-core';
import { build } from 'vite';
import { startHost } from '../host/host';
import { builtPages } from '../host/server/appFiles';
import { findBrowser } from '../host/window/findBrowser';
import { buildApp } from '../scripts/setup.mjs';
import { type Speed, timesLonger } from './speed';

const ROUNDS = 15;
const root = resolve(import.meta.dirname, '..');

/** The least that a page with React can be: one word. */
async function buildWordPage(folder: string): Promise<string> {
  await writeFile(
    join(folder, 'index.html'),
    '<head></head><div id="root"></div><script type="module" src="./word.js"></script>',
  );
  await writeFile(
    join(folder, 'word.js'),
    `import { createRoot } from '${join(root, 'node_modules/react-dom/client.js')}';
     createRoot(document.getElementById('root')).render('Halvenmoor');`,
  );
  await build({ root: folder, configFile: false, logLevel: 'error', plugins: [react()] });
  return join(folder, 'dist');
}

/** Milliseconds from the request to the first text or picture, in a browser that hasn't seen the page. */
async function paintTime(browser: Browser, address: string): Promise<number> {
  const context = await browser.newContext({ viewport: { width: 1440, height: 900 } });
  const page = await context.newPage();
  await page.goto(address);
  const time = await page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        new PerformanceObserver((list) => {
          const [paint] = list.getEntriesByName('first-contentful-paint');
          if (paint) resolve(paint.startTime);
        }).observe({ type: 'paint', buffered: true });
      }),
  );
  await context.close();
  return time;
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const browser = await chromium.launch({ executablePath: (await findBrowser()) ?? undefined, args: ['--no-sandbox'] });
  const start = (pages: string[]) => startHost({ data: folder, downloads: folder, port: 0, pages: builtPages(pages) });
  const app = await start([join(root, 'public'), join(root, 'dist')]);
  const word = await start([await buildWordPage(folder)]);
  const ratio = await timesLonger(
    ROUNDS,
    () => paintTime(browser, app.newAddress()),
    () => paintTime(browser, word.newAddress()),
  );
  await Promise.all([browser.close(), app.close(), word.close()]);
  await rm(folder, { recursive: true, force: true });
  return [{ what: 'first paint of the app, against a page on which React draws one word', ratio, atMost: 2 }];
}
