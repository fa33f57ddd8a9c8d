import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import react from '@vitejs/plugin-react';
import { type Browser, chromium, type Page } from 'playwright-core';
import { build } from 'vite';
import { startHost } from '../host/host';
import { builtPages } from '../host/server/appFiles';
import { findBrowser } from '../host/window/findBrowser';
import { buildApp } from '../scripts/setup.mjs';
import { goToReader, skipIntroduction } from '../tests/app';
import { type Sight, timePassage, whenPainted } from './kit/press';
import { type Speed, timesLonger } from './speed';

const ROUNDS = 15;
/** Who reads a chapter rests longer. Within this time the app ends the workers that its start needed. */
const REST_MS = 20_000;
const root = resolve(import.meta.dirname, '..');

const launch = async () => chromium.launch({ executablePath: (await findBrowser()) ?? undefined });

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

const openPage = async (browser: Browser) =>
  (await browser.newContext({ locale: 'ko-KR', viewport: { width: 1440, height: 900 } })).newPage();

/** Milliseconds from the request until a browser that hasn't seen the page has painted this. */
async function timeUntil(browser: Browser, address: string, sight: Sight): Promise<number> {
  const page = await openPage(browser);
  await page.addInitScript(skipIntroduction);
  await page.goto(address, { waitUntil: 'commit' });
  const time = await page.evaluate(whenPainted, [sight]);
  await page.context().close();
  return time;
}

/** Kilobytes that the processes of a new browser have for themselves, once the page has come to rest. Linux only. */
async function memoryWith(address: string, use?: (page: Page) => Promise<unknown>): Promise<number> {
  const browser = await launch();
  const page = await openPage(browser);
  await page.addInitScript(skipIntroduction);
  await page.addInitScript(goToReader);
  await page.goto(address);
  await use?.(page);
  await page.waitForTimeout(REST_MS);
  const { processInfo } = await (await browser.newBrowserCDPSession()).send('SystemInfo.getProcessInfo');
  const reports = await Promise.all(processInfo.map(({ id }) => readFile(`/proc/${id}/smaps_rollup`, 'utf8')));
  await browser.close();
  const sizes = [...reports.join().matchAll(/^Pss_(?:Anon|Shmem): +(\d+)/gm)];
  return sizes.reduce((sum, [, kilobytes]) => sum + Number(kilobytes), 0);
}

export async function speeds(): Promise<Speed[]> {
  await buildApp();
  const folder = await mkdtemp(join(tmpdir(), 'halvenmoor-bench-'));
  const browser = await launch();
  const start = (name: string, pages: string[]) =>
    startHost({ data: join(folder, name), downloads: folder, port: 0, pages: builtPages(pages) });
  const startApp = (name: string) => start(name, [join(root, 'public'), join(root, 'dist')]);
  const app = await startApp('app');
  const word = await start('word', [await buildWordPage(folder)]);
  let starts = 0;
  // A program that has a copy of the work would bring it into the new browser, and reload.
  const timeNewApp = async (sight: Sight) => {
    const program = await startApp(`new${starts++}`);
    const time = await timeUntil(browser, program.newAddress(), sight);
    await program.close();
    return time;
  };
  const againstWord = (sight: Sight) =>
    timesLonger(
      ROUNDS,
      () => timeNewApp(sight),
      () => timeUntil(browser, word.newAddress(), { selector: '#root', text: 'Halvenmoor' }),
    );
  try {
    const rows = [
      {
        what: 'until home takes a press, against a page on which React draws one word',
        ratio: await againstWord({ selector: '.hv-home button' }),
        atMost: 6,
      },
    ];
    if (process.platform !== 'linux') return rows;
    const memory = await timesLonger(
      5,
      () => memoryWith(app.newAddress(), (page) => timePassage(page, '요한복음 3')),
      () => memoryWith(word.newAddress()),
    );
    return [...rows, { what: "the browser's memory with John 3 open, against that page", ratio: memory, atMost: 2.6 }];
  } finally {
    await Promise.all([browser.close(), app.close(), word.close()]);
    await rm(folder, { recursive: true, force: true });
  }
}
